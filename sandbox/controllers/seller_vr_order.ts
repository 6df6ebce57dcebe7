/*
 * Handles the store's orders that are redeemed by code: listing them, showing one, cancelling, and
 * taking in a buyer's code. Detail and cancelling start from an order id and go through `ofCodes`,
 * which keeps other orders out. `exchange` starts from the code instead and works back to its
 * order, and it makes its checks before `redeem` changes anything.
 */
import { now } from '../data/random'
import { list, page, refuse, type Call, type Controller } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import type { Order } from '../records'
import { yuan } from '../rows/amounts'
import { timeText } from '../rows/dates'
import { goodsOf } from '../rows/goods/goods'
import { orderRecord, redeemRecord } from '../rows/orders/orderDetails'
import { soldLines, storeOrders } from '../rows/orders/orderLists'
import { isRedeemed, storeOrder } from '../rows/orders/orders'
import { stateText, storeFlags } from '../rows/orders/orderStates'
import { cancelOrder } from '../rows/orders/payments'
import { redeem } from '../rows/sellerSteps'

/**
 * Asked both for the flag the client sees and for the check in `order_cancel`, so the two follow
 * one rule.
 */
const canCancel = ({ world }: Call, order: Order) => storeFlags(world, order).if_store_cancel
const flags = (call: Call, order: Order) => ({ if_cancel: canCancel(call, order) ? 'yes' : '' })

/**
 * Takes the first line to stand for the whole order. An order without lines would give
 * `undefined`, which `order_list` and `exchange` rule out with `!`.
 */
const goodsIn = ({ world }: Call, order: Order) => soldLines(world, order, 'goods_image_url')[0]

const toldOfOrder = [
  'order_id', 'order_sn', 'state_desc', 'buyer_phone', 'vr_indate', 'add_time', 'payment_time', 'shipping_time', 'finnshed_time',
]

/**
 * An order of the store that is not redeemed by code is refused as if it did not exist.
 */
function ofCodes(call: Call): Order {
  const order = storeOrder(call)
  return isRedeemed(call.world, order) ? order : refuse('订单不存在')
}

export default {
  order_list(call) {
    const { world, data } = call
    const { rows, more } = page(storeOrders(call, true), data)
    const orders = rows.map((order) => ({
      order_id: String(order.id),
      order_sn: order.number,
      ...only(goodsIn(call, order)!, 'goods_name', 'goods_spec', 'goods_price', 'goods_num', 'goods_image_url'),
      state_desc: stateText(world, order),
      goods_count: order.lines.length,
      order_amount: yuan(order.total),
      shipping_fee: yuan(order.freight),
      add_time_text: timeText(order.placedAt),
      ...flags(call, order),
    }))
    return list({ order_list: orders }, more)
  },
  async order_info(call) {
    const { world } = call
    const order = ofCodes(call)
    const record = await redeemRecord(world, order)
    // Order ids decide how much a code's description tells: an odd id keeps it whole, an even one
    // keeps the part before the first '，'. Order 5 thus shows the full text and order 4 the short
    // one, and the client meets both forms.
    return {
      ...only(record, ...toldOfOrder),
      ...goodsIn(call, order),
      // Not all words say when.
      code_list: record.code_list.map(({ vr_code, vr_code_desc }) => ({ vr_code, vr_code_desc: order.id % 2 ? vr_code_desc : vr_code_desc.split('，')[0] })),
      order_tips: order.state === 'paid' ? '买家到店出示兑换码后，请在“兑码验证”中核销' : '',
      buyer_name: rowOf(world.members, order.memberId).name,
      ...only(orderRecord(world, order), 'order_message', 'invoice', 'payment_name'),
      order_amount: yuan(order.total),
      ...flags(call, order),
    }
  },
  order_cancel(call) {
    const order = ofCodes(call)
    if (!call.data.reason) refuse('请选择取消原因')
    if (!canCancel(call, order)) refuse('订单状态已变化，不能取消')
    cancelOrder(call.world, order)
    return 1
  },
  exchange(call) {
    const { world, data, seller } = call
    const isMeant = ({ code }: Order['codes'][number]) => code === data.vr_code
    // Looks just among the seller's own orders, so a code from another store is answered like one
    // that does not exist. The same test then picks the code within the order found, which is why
    // the `!` below holds.
    const order = world.orders.find(({ storeId, codes }) => storeId === seller.storeId && codes.some(isMeant)) ?? refuse('兑换码不存在')
    const code = order.codes.find(isMeant)!
    // Use is tested before refund, so a code with both marks is reported as used.
    if (code.usedAt) refuse('该兑换码已使用')
    if (code.refund) refuse('该兑换码已申请退款，不能使用')
    const [line] = order.lines
    // The time limit comes from the goods on the order's first line and so is shared by its codes.
    // A code is still good at the very second of `validUntil`. The goods must have `redeem` set,
    // as the `!` takes it for granted.
    if (goodsOf(world, line!.variantId).redeem!.validUntil < now()) refuse('该兑换码已过期')
    redeem(world, order, code)
    // The picture is split off because the answer carries it under another key, `img_240`.
    const { goods_image_url, ...names } = only(goodsIn(call, order)!, 'goods_image_url', 'goods_name', 'goods_spec')
    return { img_240: goods_image_url, ...names, order_sn: order.number, buyer_msg: order.message }
  },
} satisfies Controller
