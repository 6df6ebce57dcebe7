import { actionPath, buyerSession, getCartCount, showError, zebopt } from '@/common/app'
import { formatGuestLines, guestLines } from '@/features/cart/guestCart'
import { removeStorage, writeStorage } from '@/platform/storage'

/** Entries on their way to the member's cart, as "goods id,quantity|goods id,quantity". */
const underway = 'goods_cart_underway'

const entriesIn = (name: string): string => formatGuestLines(guestLines(name))
const join = (...carts: string[]): string => carts.filter(Boolean).join('|')

async function handOver(key: string): Promise<void> {
  // What an interrupted run left goes along.
  const cartlist = join(entriesIn(underway), entriesIn('goods_cart'))
  if (cartlist) {
    writeStorage(underway, cartlist)
    removeStorage('goods_cart')
    const reply = await zebopt({ url: actionPath('member_cart/cart_batchadd'), method: 'POST', data: { key, cartlist } })
    if (!reply.ok) writeStorage('goods_cart', join(cartlist, entriesIn('goods_cart')))
    removeStorage(underway)
    showError(reply)
  }
  await getCartCount()
}

let last = Promise.resolve()

/** Hands the guest's cart to the member who is signed in. What the back end doesn't take stays the guest's. */
export function updateCookieCart(): Promise<void> {
  const key = buyerSession.key()
  if (key) last = last.then(() => handOver(key))
  return last
}
