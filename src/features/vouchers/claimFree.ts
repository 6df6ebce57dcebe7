import { buyerName, findOut, memberRequest, type Reply, unheard } from '@/common/app'
import { outletVouchersPage, storeVouchersPage } from './calls'
import type { Card } from './cards'
import type { Voucher } from './records'

/** What the member held before a claim whose end nobody knows. */
const unanswered = new Map<string, Card[]>()

/**
 * Gets the member one of a store's or an outlet's free vouchers. Some can be had again and again, so whoever tries once
 * more after a lost reply gets another only when he has none from the first try.
 */
export async function claimFree({ id, value }: Voucher, ofOutlet = false): Promise<Reply> {
  const claim = `${buyerName()} ${id}`
  const askHeld = () => (ofOutlet ? outletVouchersPage : storeVouchersPage)(1, '1', 100)
  const held = await askHeld()
  if (!held.ok) return held
  const before = unanswered.get(claim) ?? held.datas
  const hasNew = (cards: Card[]) => cards.some((card) => card.value === value && before.every((old) => old.id !== card.id))

  let reply: Reply = held
  if (!hasNew(held.datas)) {
    unanswered.set(claim, before)
    const action = ofOutlet ? 'chain/get_voucher' : 'member_voucher/voucher_freeex'
    reply = await findOut(memberRequest(action, { tid: id }, unheard), async () => {
      const now = await askHeld()
      return now.ok && hasNew(now.datas)
    })
  }
  if (reply.outcome !== 'unknown') unanswered.delete(claim)
  return reply
}
