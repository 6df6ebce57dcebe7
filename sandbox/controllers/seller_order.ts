/*
 * Lets a seller list the store's orders, read one, and cancel, reprice or ship it. Every change
 * finds its order through `storeOrder` and then asks `storeFlags` whether the step is still open;
 * the client gets those flags as 'yes' or ''. The change itself is left to `cancelOrder`,
 * `changePrice` or `sendOrder`, after the checks have passed, so a refused call leaves the order
 * as it was.
 */
import { paidFor } from '../data/orders'
import { list, page, refuse, type Controller } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import type { Order } from '../records'
import { centsOf, yuan } from '../rows/amounts'
import { orderRecord } from '../rows/orders/orderDetails'
import { soldGifts, soldLines, storeOrders } from '../rows/orders/orderLists'
import { sendOrder, storeOrder } from '../rows/orders/orders'
import { stateText, storeFlags } from '../rows/orders/orderStates'
import { cancelOrder, changePrice } from '../rows/orders/payments'
import type { World } from '../world'

/** What is set may have any value but none. */
const flags = (world: World, order: Order) => Object.fromEntries(Object.entries(storeFlags(world, order)).map(([name, isSet]) => [name, isSet ? 'yes' : '']))

/**
 * `order_info` picks these keys from `orderRecord`, so their spelling has to match that record,
 * 'finnshed_time' included.
 */
const toldOfOrder = [
  'order_id', 'order_sn', 'state_desc', 'order_tips', 'reciver_name', 'reciver_phone', 'reciver_addr', 'order_message', 'invoice', 'payment_name',
  'shipping_fee', 'real_pay_amount', 'add_time', 'payment_time', 'shipping_time', 'finnshed_time',
]

export default {
  order_list(call) {
    const { world, data } = call
    const { rows, more } = page(storeOrders(call, false), data)
    const orders = rows.map((order) => ({
      order_id: String(order.id),
      order_sn: order.number,
      state_desc: stateText(world, order),
      buyer_name: rowOf(world.members, order.memberId).name,
      goods_list: soldLines(world, order, 'image_240_url').map((line, place) => {
        // Pairs a row with its order line by position, so `soldLines` must give its rows in the
        // order of `order.lines`; otherwise ids and paid prices would land on the wrong goods.
        const own = order.lines[place]!
        return { ...line, rec_id: String(own.id), goods_pay_price: yuan(paidFor(order, own)) }
      }),
      zengpin_list: soldGifts(world, order),
      goods_count: order.lines.length,
      goods_amount: yuan(order.total),
      shipping_fee: yuan(order.freight),
      ...flags(world, order),
    }))
    return list({ order_list: orders }, more)
  },
  order_info(call) {
    const { world } = call
    const order = storeOrder(call)
    return {
      ...only(orderRecord(world, order), ...toldOfOrder),
      goods_list: soldLines(world, order, 'image_url'),
      zengpin_list: soldGifts(world, order),
      ...only(flags(world, order), 'if_deliver', 'if_lock', 'if_store_cancel', 'if_store_send'),
    }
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
    // The fee is text here, so '0' passes and makes shipping free; a missing or empty fee is
    // refused.
    if (!data.shipping_fee) refuse('请填写运费')
    changePrice(world, order, centsOf(data.shipping_fee), new Map(order.lines.map(({ id }) => [id, centsOf(data[`goods_${id}`])])))
    return 1
  },
  order_deliver_send(call) {
    const { world, data } = call
    const order = storeOrder(call)
    if (!storeFlags(world, order).if_store_send) refuse('订单状态已变化，不能发货')
    const { shipping_express_id: carrier, shipping_code: number = '' } = data
    // A carrier makes both the parcel number and a sender's address necessary. Without a carrier
    // neither is asked for, and `sendOrder` gets `undefined` in place of the parcel.
    if (carrier && !number) refuse('请填写物流单号')
    if (carrier && !data.daddress_id) refuse('请先设置发货地址')
    sendOrder(order, carrier ? { company: rowOf(world.carriers, carrier).name, number } : undefined)
    return 1
  },
} satisfies Controller
