import { buyerSession, getCartCount, memberRequest, quiet, showError, unheard, type Manner } from '@/common/app'
import { formatGuestLines, guestLines } from './guestCart'
import { removeStorage, writeStorage } from '@/platform/storage'

/** Entries on their way to the member's cart, as "goods id,quantity|goods id,quantity". */
const underway = 'goods_cart_underway'

const entriesIn = (name: string): string => formatGuestLines(guestLines(name))
const join = (...carts: string[]): string => carts.filter(Boolean).join('|')

/** What an interrupted run left goes along. */
const waiting = (): string => join(entriesIn(underway), entriesIn('goods_cart'))

/** After a lost reply nothing is left to do for the member: the cart sees to it when it is opened. */
async function send(key: string, cartlist: string, manner: Manner = unheard): Promise<boolean> {
  writeStorage(underway, cartlist)
  removeStorage('goods_cart')
  const reply = await memberRequest('member_cart/cart_batchadd', { key, cartlist }, manner)
  if (!reply.ok) writeStorage('goods_cart', join(cartlist, entriesIn('goods_cart')))
  removeStorage(underway)
  if (manner.indicator) showError(reply)
  return reply.ok
}

async function handOver(key: string): Promise<void> {
  const cartlist = waiting()
  if (cartlist) await send(key, cartlist)
  await getCartCount()
}

let last = Promise.resolve()

/** Hands the guest's cart to the member who is signed in. What the back end doesn't take stays the guest's. */
export function updateCookieCart(): Promise<void> {
  const key = buyerSession.key()
  if (key) last = last.then(() => handOver(key))
  return last
}

/** From then on the member's cart holds what has been handed over. */
export const whenCartMerged = (): Promise<void> => last

/**
 * Tries again with what an earlier hand-over has left. That one may have arrived without an answer: what the
 * member's cart holds in the same quantity isn't sent twice. True when something has been added.
 */
export async function retryCookieCart(quantityOf: (goodsId: number) => number): Promise<boolean> {
  const key = buyerSession.key()
  const left = [...guestLines(underway), ...guestLines('goods_cart')]
  if (!key || !left.length) return false
  const missing = left.filter(({ goodsId, quantity }) => quantityOf(goodsId) < quantity)
  if (missing.length) return send(key, formatGuestLines(missing), quiet)
  removeStorage(underway)
  removeStorage('goods_cart')
  return false
}
