/*
 * Shows a member's orders for codes, cancels them and sends their codes again. Both changing
 * actions begin with ownOrder and check the order as it stands now, not as the page showed it.
 */
import { refuse, type Controller } from '../frame/controller'
import { redeemOrderInfo } from '../rows/orders/orderDetails'
import { redeemOrderList } from '../rows/orders/orderLists'
import { ownOrder } from '../rows/orders/orders'
import { redeemFlags } from '../rows/orders/orderStates'
import { cancelOrder } from '../rows/orders/payments'

export default {
  order_list: redeemOrderList,
  order_info: redeemOrderInfo,
  order_cancel(call) {
    const order = ownOrder(call)
    if (!redeemFlags(call.world, order).if_cancel) refuse('订单状态已变化，不能取消')
    cancelOrder(call.world, order)
    return 1
  },
  resend(call) {
    const { world, data } = call
    const order = ownOrder(call)
    const phone = data.buyer_phone ?? ''
    if (!/^1[3-9]\d{9}$/.test(phone)) refuse('请正确填写手机号码')
    if (order.resends >= 5) refuse('最多可重新发送5次兑换码提示信息')
    // Counts requests, not messages: it rises even when every code is used or refunded and the
    // loop sends nothing.
    order.resends++
    for (const { code, usedAt, refund } of order.codes) if (!usedAt && !refund) world.smsCodes.push({ phone, code, purpose: 'redeem' })
    return 1
  },
} satisfies Controller
