import { setTabBadge } from '@/platform/pages'
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { fieldsOf } from '../fields'
import { actionPath } from './actionPath'
import { zebopt1 } from './request'
import { buyerSession } from './session'

/** The home tab: the cart opens from its floating button. */
const cartTab = 0

/** Shows the stored number. */
export function showCartCount(): void {
  const count = Number(readStorage('cart_count') ?? 0)
  setTabBadge(cartTab, count > 0 ? String(Math.min(count, 99)) : '')
}

let latestCount = 0

/** Brings the number of cart lines and the badge up to date. A guest's number is what storage holds. */
export async function getCartCount(): Promise<void> {
  const run = ++latestCount
  // The caller may store a new number, or leave the page, right after this call.
  setTimeout(showCartCount, 100)
  const key = buyerSession.key()
  if (!key) return
  const { datas } = await zebopt1({ url: actionPath('member_cart/cart_count'), method: 'POST', data: { key }, visible: false })
  const { cart_count } = fieldsOf(datas)
  if (cart_count === undefined || run !== latestCount || key !== buyerSession.key()) return
  writeStorage('cart_count', cart_count)
  showCartCount()
}

/** Brings the number of unread messages up to date; it is stored only while there are some. */
export async function getChatCount(): Promise<void> {
  const key = buyerSession.key()
  if (!key) return removeStorage('chat_count')
  const reply = await zebopt1({ url: actionPath('member_chat/get_msg_count'), data: { key }, visible: false })
  if (!reply.ok || key !== buyerSession.key()) return
  if (Number(reply.datas) > 0) writeStorage('chat_count', reply.datas)
  else removeStorage('chat_count')
}
