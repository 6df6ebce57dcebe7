/*
 * Files refund requests for one order line, a whole order or the unused codes of an order, and
 * shows the requests made so far. Each form and its post share a helper, lineOf or wholeOrder, so
 * a post repeats the checks of its form. The three kinds of request all end in fileRefund, with
 * amounts in cents.
 */
import { paidFor } from '../data/orders'
import { refundReasons } from '../data/refunds'
import { list, page, refuse, type Call, type Controller } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import { yuan } from '../rows/amounts'
import { giftLines } from '../rows/orders/orderLists'
import { ownOrder } from '../rows/orders/orders'
import { canRefundWhole, redeemFlags } from '../rows/orders/orderStates'
import { canRefundLine, detailOf, fileRefund, goodsFields, goodsRow, headRow, linesOf, ownRefunds } from '../rows/orders/refunds'

/** The store and the order line that a form is about. */
function lineOf(call: Call) {
  const order = ownOrder(call)
  const line = rowOf(order.lines, call.data.order_goods_id, '订单商品不存在')
  // Tested before the general rule, so that a line with a pending request gets its own message.
  if (line.refund === 'asked') refuse('该商品正在退款/退货中')
  if (!canRefundLine(order, line)) refuse('该商品不能申请退款/退货')
  return { order, line, paid: paidFor(order, line) }
}

function wholeOrder(call: Call) {
  const order = ownOrder(call)
  if (!canRefundWhole(order)) refuse('该订单不能申请退款')
  return order
}

const storeRow = ({ world }: Call, storeId: number) => ({ store_id: String(storeId), store_name: rowOf(world.stores, storeId).name })

export default {
  refund_form(call) {
    const { order, line, paid } = lineOf(call)
    return {
      order: storeRow(call, order.storeId),
      goods: { ...goodsFields(call.world, line), goods_pay_price: yuan(paid) },
      reason_list: refundReasons.map((reason_info, place) => ({ reason_id: String(place + 1), reason_info })),
    }
  },

  refund_post(call) {
    const { data } = call
    const { order, line, paid } = lineOf(call)
    // The exponent spares a multiplication of fractions: "1.005" is read as 1.005e2, which is
    // 100.5 and rounds to 101, whereas 1.005 * 100 falls just short of 100.5 and would round to
    // 100. Empty or missing text gives NaN.
    const amount = Math.round(Number(`${data.refund_amount}e2`))
    // Put as a negated range so that NaN, which fails every comparison, is refused too.
    if (!(amount > 0 && amount <= paid)) refuse('退款金额不能超过可退金额')
    const isReturn = data.refund_type === '2'
    // Only a return takes its quantity from the form, cut to whole pieces: "2.7" counts as 2,
    // "0.5" as 0 and is refused. Any other request covers the full quantity of the line.
    const quantity = isReturn ? Math.floor(Number(data.goods_num)) : line.quantity
    if (!(quantity > 0 && quantity <= line.quantity)) refuse('退货数量不能超过可退数量')
    // Reason ids count from 1, as refund_form hands them out, so "1" picks the first entry. "0" or
    // an unknown id finds undefined and is refused.
    const reason = refundReasons[Number(data.reason_id) - 1] ?? refuse('请选择退款原因')
    fileRefund(call, order, { isReturn, lineIds: [line.id], quantity, amount, reason })
  },

  refund_all_form(call) {
    const { world } = call
    const order = wholeOrder(call)
    return {
      order: { ...storeRow(call, order.storeId), allow_refund_amount: yuan(order.total) },
      goods_list: order.lines.map((line) => goodsFields(world, line)),
      gift_list: giftLines(world, order),
    }
  },

  refund_all_post(call) {
    const order = wholeOrder(call)
    const quantity = order.lines.reduce((sum, line) => sum + line.quantity, 0)
    const lineIds = order.lines.map(({ id }) => id)
    fileRefund(call, order, { isReturn: false, lineIds, quantity, amount: order.total, reason: '取消订单，全部退款' })
  },

  /** The codes that nobody has used. */
  vr_refund(call) {
    const order = ownOrder(call)
    if (!redeemFlags(call.world, order).if_refund) refuse('该订单不能申请退款')
    const quantity = order.codes.filter(({ usedAt }) => !usedAt).length
    // Every code bears an equal share of the total, rounded down to a whole cent: 1000 cents over
    // 3 codes with 2 unused gives 666.
    const amount = Math.floor((order.total * quantity) / order.codes.length)
    fileRefund(call, order, { isReturn: false, lineIds: [], quantity, amount, reason: '兑换码退款' })
  },

  upload_pic: ({ member, files }) => (member && files.refund_pic ? only(files.refund_pic, 'file_name', 'pic') : { err: '上传失败' }),

  get_refund_list(call) {
    const { world, data } = call
    const { rows, more } = page(ownRefunds(call, false), data)
    return list(
      { refund_list: rows.map((refund) => ({ ...headRow(world, refund), goods_list: linesOf(world, refund).map((line) => goodsRow(world, line)) })) },
      more,
    )
  },

  get_refund_info: (call) => detailOf('refund', rowOf(ownRefunds(call, false), call.data.refund_id, '退款申请不存在')),
} satisfies Controller
