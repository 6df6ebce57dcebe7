import { paidFor } from '../data/orders'
import { list, page, refuse, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { centsOf, yuan } from '../rows/amounts'
import { orderRecord } from '../rows/orders/orderDetails'
import { giftLines, headRow, lineRows, storeOrders } from '../rows/orders/orderLists'
import { sendOrder, storeOrder } from '../rows/orders/orders'
import { stateText, storeFlags } from '../rows/orders/orderStates'
import { cancelOrder, changePrice } from '../rows/orders/payments'

export default {
  order_list(call) {
    const { world, data } = call
    const { rows, more } = page(storeOrders(call, false), data)
    const orders = rows.map((order) => ({
      ...headRow(world, order),
      state_desc: stateText(world, order),
      buyer_name: rowOf(world.members, order.memberId).name,
      goods_list: lineRows(world, order).map(({ goods_image_url, ...line }, place) => ({
        ...line,
        image_240_url: goods_image_url,
        goods_pay_price: yuan(paidFor(order, order.lines[place]!)),
      })),
      zengpin_list: giftLines(world, order),
      goods_count: order.lines.length,
      goods_amount: yuan(order.total),
      shipping_fee: yuan(order.freight),
      ...storeFlags(world, order),
    }))
    return list({ order_list: orders }, more)
  },
  order_info(call) {
    const order = storeOrder(call)
    const record = orderRecord(call.world, order)
    const goods_list = record.goods_list.map((line, place) => ({ ...line, goods_pay_price: yuan(paidFor(order, order.lines[place]!)) }))
    return { ...record, goods_list, ...storeFlags(call.world, order) }
  },
  order_cancel(call) {
    const order = storeOrder(call)
    if (!call.data.reason) refuse('请选择取消原因')
    if (!storeFlags(call.world, order).if_store_cancel) refuse('订单状态已变化，不能取消')
    cancelOrder(call.world, order)
    return 1
  },
  order_modify_price(call) {
    const { world, data } = call
    const order = storeOrder(call)
    if (!storeFlags(world, order).if_modify_price) refuse('订单状态已变化，不能修改价格')
    if (!data.shipping_fee) refuse('请填写运费')
    changePrice(world, order, centsOf(data.shipping_fee), new Map(order.lines.map(({ id }) => [id, centsOf(data[`goods_${id}`])])))
    return 1
  },
  order_deliver_send(call) {
    const { world, data } = call
    const order = storeOrder(call)
    if (!storeFlags(world, order).if_store_send) refuse('订单状态已变化，不能发货')
    const { shipping_express_id: carrier, shipping_code: number = '' } = data
    if (carrier && !number) refuse('请填写物流单号')
    if (carrier && !data.daddress_id) refuse('请先设置发货地址')
    sendOrder(order, carrier ? { company: rowOf(world.carriers, carrier).name, number } : undefined)
    return 1
  },
} satisfies Controller
