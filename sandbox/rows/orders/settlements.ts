import { day, dice, now } from '../../data/random'
import { list, page, type Call } from '../../frame/controller'
import { yuan } from '../amounts'
import { dateText } from '../dates'
import { isRedeemed } from './orders'

const weeks = 30
/** Orders that are older than these weeks are no longer kept; their statements are. */
const keptWeeks = 6

/** What a store was owed for each week, the latest first: for its orders of goods, or of redeem codes. */
export function settlements({ world, seller, data }: Call, redeemed: boolean) {
  const done = world.orders.filter((order) => order.storeId === seller.storeId && order.state === 'received' && isRedeemed(world, order) === redeemed)
  const refunded = (orderId: number) => world.refunds.reduce((sum, refund) => sum + (refund.orderId === orderId && refund.state === 'paid' ? refund.amount : 0), 0)
  // The latest week ends with today, so that whoever tries an order finds it settled.
  const tomorrow = (Math.floor(now() / day) + 1) * day
  const statements = Array.from({ length: weeks }, (_, place) => {
    const end = tomorrow - place * 7 * day
    const start = end - 7 * day
    const kept = done.filter(({ finishedAt = 0 }) => finishedAt >= start && finishedAt < end).reduce((sum, { id, total }) => sum + total - refunded(id), 0)
    const earlier = dice(seller.storeId * 1000 + place * 2 + Number(redeemed)).between(40, 900) * 1280
    return {
      ob_id: String((redeemed ? 70000 : 50000) + seller.storeId * 100 + weeks - place),
      ob_start_date_txt: dateText(start),
      ob_end_date_txt: dateText(end - day),
      ob_result_totals: yuan(place < keptWeeks ? kept : earlier),
      ob_state_txt: ['已出账', '商家已确认', '平台已审核'][place] ?? '结算完成',
      ob_pay_date_txt: place < 3 ? '' : dateText(end + 10 * day),
    }
  })
  const { rows, more } = page(statements, data)
  return list({ bill_list: rows }, more)
}
