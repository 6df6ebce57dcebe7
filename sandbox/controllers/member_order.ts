/*
 * Shows a member's orders with their delivery and lets them cancel, confirm receipt or remove one.
 * Each change first fetches the order through ownOrder, then asks orderFlags whether the action is
 * still open, since the client's page may show an older state.
 */
import { refuse, type Controller } from '../frame/controller'
import { timeText } from '../rows/dates'
import { deliverySteps, goodsOrderInfo, shippingOf } from '../rows/orders/orderDetails'
import { goodsOrderList } from '../rows/orders/orderLists'
import { finishOrder, ownOrder } from '../rows/orders/orders'
import { orderFlags } from '../rows/orders/orderStates'
import { cancelOrder } from '../rows/orders/payments'

export default {
  order_list: goodsOrderList,
  order_info: goodsOrderInfo,
  search_deliver(call) {
    const { order, shipping } = shippingOf(call)
    return {
      express_name: shipping.company,
      shipping_code: shipping.number,
      deliver_info: deliverySteps(order).map(({ at, text }) => `${timeText(at)} ${text}`),
    }
  },
  get_current_deliver(call) {
    // The first step is taken as the current one, so this relies on deliverySteps giving the
    // latest first. With no steps the answer is an empty object.
    const [latest] = deliverySteps(shippingOf(call).order)
    return latest ? { deliver_info: { context: latest.text, time: timeText(latest.at) } } : {}
  },
  order_cancel(call) {
    const order = ownOrder(call)
    if (!orderFlags(call.world, order).if_cancel) refuse('订单状态已变化，不能取消')
    cancelOrder(call.world, order)
    return 1
  },
  order_receive(call) {
    const order = ownOrder(call)
    if (!orderFlags(call.world, order).if_receive) refuse('订单状态已变化，不能确认收货')
    finishOrder(call.world, order)
    return 1
  },
  order_delete(call) {
    const order = ownOrder(call)
    if (!orderFlags(call.world, order).if_delete) refuse('订单未完成，不能移除')
    // The order is only marked and stays in world.orders, so code that lists a member's orders has
    // to skip removed ones itself.
    order.removed = true
    return 1
  },
} satisfies Controller
