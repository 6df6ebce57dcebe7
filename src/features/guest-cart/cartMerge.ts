import { buyerName, getCartCount, memberRequest, quiet, sameMember, showError, unheard, type Manner } from '@/common/app'
import { travels } from '@/common/deed'
import { fieldsOf, numberOf, rowsOf } from '@/common/fields'
import { creditShop } from '@/features/goods/calls'
import { guestsFid } from '@/features/goods/shopLooks'
import { toast } from '@/platform/dialogs'
import { oneTabAtATime, readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { tickAdded } from './cartChoice'
import { formatGuestLines, guestLines, type GuestLine } from './guestCart'

/** By goods id. */
type Quantities = Partial<Record<number, number>>

/** What was sent to a member's cart and hasn't been answered. */
interface HandOver {
  lines: GuestLine[]
  /** What the cart held before; absent when that wasn't to be learnt. */
  before?: Quantities
  at: number
}
const placeOf = (member = buyerName()) => `goods_cart_underway ${member}`

async function heldQuantities(): Promise<Quantities | undefined> {
  const reply = await memberRequest('member_cart/cart_list', {}, {
    ...quiet,
    read: (datas) => rowsOf(fieldsOf(datas).cart_list).flatMap(({ goods }) => rowsOf(goods).map((line) => [numberOf(line.goods_id), numberOf(line.goods_num)])),
  })
  return reply.ok ? (Object.fromEntries(reply.datas) as Quantities) : undefined
}

function finish(place: string, lines: GuestLine[], isDone: boolean): void {
  removeStorage(place)
  if (!isDone) return writeStorage('goods_cart', formatGuestLines([...lines, ...guestLines()]))
  for (const { goodsId } of lines) {
    const fid = guestsFid(goodsId)
    if (fid) void creditShop(goodsId, fid)
  }
}

/** What the back end doesn't take stays the guest's. After a lost reply the cart finds out when it is opened. */
async function send(manner: Manner, isMeant = (_: GuestLine) => true): Promise<boolean> {
  const member = buyerName()
  const before = await heldQuantities()
  const lines = guestLines().filter(isMeant)
  if (!lines.length || member === undefined || member !== buyerName()) return false
  const place = placeOf(member)
  writeStorage(place, { lines, before, at: Date.now() } satisfies HandOver)
  writeStorage('goods_cart', formatGuestLines(guestLines().filter((line) => !isMeant(line))) || undefined)
  tickAdded(...lines.map(({ goodsId }) => goodsId))
  const reply = await memberRequest('member_cart/cart_batchadd', { cartlist: formatGuestLines(lines) }, manner)
  if (reply.outcome !== 'unknown') finish(place, lines, reply.ok)
  if (manner.indicator) showError(reply)
  if (reply.outcome !== 'refused' || lines.length < 2) return reply.ok
  // One that can't be had any more keeps no other out.
  let hasAdded = false
  for (const { goodsId } of lines) if (!readStorage(place)) hasAdded = (await send(quiet, (line) => line.goodsId === goodsId)) || hasAdded
  return hasAdded
}

/** Whether the cart has got what was sent; nothing when it has changed in another way since. */
function hasArrived({ lines, before }: HandOver, now: Quantities): boolean | undefined {
  const hasGained = (times: number) => before && lines.every(({ goodsId, quantity }) => (now[goodsId] ?? 0) === (before[goodsId] ?? 0) + times * quantity)
  return hasGained(1) ? true : hasGained(0) ? false : undefined
}

let last = Promise.resolve()

/** Hands the guest's cart to the member who is signed in, once it is known what has become of an earlier one. */
export function updateCookieCart(): Promise<void> {
  last = last.catch(() => {}).then(async () => {
    if (guestLines().length) await oneTabAtATime('guest cart', async () => readStorage(placeOf()) || send(unheard))
    await getCartCount()
  })
  return last
}

/** From then on the member's cart holds what has been handed over. Another member's was none of his. */
export const whenCartMerged = (): Promise<void> => last.catch(() => {})

type Question = (kinds: number) => Promise<boolean | undefined>

const retry = (isMissing: Question): Promise<boolean | 'travels'> =>
  oneTabAtATime('guest cart', async () => {
    const place = placeOf()
    const open = readStorage<HandOver>(place)
    if (open) {
      const now = await heldQuantities()
      const isDone = now && hasArrived(open, now)
      if (isDone === false && Date.now() - open.at < travels()) return 'travels'
      const isLeft = isDone === undefined ? now && (await isMissing(open.lines.length)) : !isDone
      if (isLeft === undefined) return false
      finish(place, open.lines, !isLeft)
    }
    return guestLines().length > 0 && send(quiet)
  })

/**
 * For the open cart: tries again with what an earlier hand-over has left, once that can't arrive any more. Where the cart
 * doesn't tell what has become of it, `isMissing` asks the member; without an answer it stays as it is. True when the cart
 * may have got something.
 */
export async function retryCookieCart(isMissing: Question): Promise<boolean> {
  const check = sameMember()
  let end = await retry(isMissing)
  if (end !== 'travels') return end
  toast('正在加入您登入前选的商品…')
  while (end === 'travels') {
    await new Promise((resolve) => setTimeout(resolve, 2000))
    check()
    end = await retry(isMissing)
  }
  return true
}
