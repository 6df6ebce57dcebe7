/*
 * Shows a member's returns, which are what ownRefunds gives for true, and restarts the wait for a
 * lost parcel. Each action begins with that list, so an id outside it is refused.
 */
import { list, page, refuse, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { detailOf, goodsRow, headRow, linesOf, ownRefunds } from '../rows/orders/refunds'

export default {
  get_return_list(call) {
    const { world, data } = call
    const { rows, more } = page(ownRefunds(call, true), data)
    // The goods shown are those of the first line alone. goods_num follows the spreads so that the
    // quantity of the request wins.
    const returns = rows.map((refund) => ({
      ...headRow(world, refund),
      ...goodsRow(world, linesOf(world, refund)[0]!),
      goods_num: String(refund.quantity),
      delay_state: refund.state === 'missing' ? 1 : 0,
      ship_state: refund.state === 'agreed' ? 1 : 0,
    }))
    return list({ return_list: returns }, more)
  },

  get_return_info: (call) => detailOf('return_info', rowOf(ownRefunds(call, true), call.data.return_id, '退货申请不存在')),

  delay_form(call) {
    rowOf(ownRefunds(call, true), call.data.return_id, '退货申请不存在')
    return { return_delay: 20, return_confirm: 30 }
  },

  /** The store looks out for the parcel once more. */
  delay_post(call) {
    const refund = rowOf(ownRefunds(call, true), call.data.return_id, '退货申请不存在')
    if (refund.state !== 'missing') refuse('该退货不能延迟')
    // Leaving "missing" also means that a second call is refused.
    refund.state = 'sent'
  },
} satisfies Controller
