import { page, list, type Call } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import type { Order } from '../records'
import type { World } from '../world'
import { yuan } from './amounts'
import { boughtRow, goodsOf } from './goods'
import { dueFor } from './payments'

type Filter = (order: Order) => boolean

const waitsAtOutlet: Filter = ({ payWay, state }) => payWay === 'chain' && (state === 'new' || state === 'paid')
const filters: Record<string, Filter> = {
  state_new: ({ state, payWay }) => state === 'new' && payWay === 'online',
  state_pay: ({ state }) => state === 'paid',
  state_send: ({ state }) => state === 'sent',
  state_notakes: waitsAtOutlet,
  state_noeval: ({ state, reviewed }) => state === 'received' && !reviewed,
  state_success: ({ state }) => state === 'received',
  state_cancel: ({ state }) => state === 'cancelled',
}

const isRedeemed = (world: World, { lines }: Order) =>
  lines.some(({ variantId }) => goodsOf(world, variantId).redeem)

/** A member's orders of goods, or those of redeem codes, the latest first. */
function ownOrders({ world, member, data }: Call, redeemed: boolean): Order[] {
  const filter = filters[data.state_type ?? ''] ?? (() => true)
  const own = world.orders.filter((order) => order.memberId === member.id && isRedeemed(world, order) === redeemed)
  return own.filter(filter).sort((one, other) => other.placedAt - one.placedAt || other.id - one.id)
}

function stateText(order: Order, redeemed: boolean): string {
  if (waitsAtOutlet(order)) return '待自提'
  const isSentUnpaid = order.state === 'new' && order.payWay !== 'online'
  const texts = { new: '待付款', paid: redeemed ? '待使用' : '待发货', sent: '待收货', received: '交易完成', cancelled: '已取消' }
  return texts[isSentUnpaid ? 'paid' : order.state]
}

const lineRows = (world: World, order: Order) =>
  order.lines.map(({ variantId, quantity, price }) => boughtRow(world, rowOf(world.variants, variantId), quantity, price))

const headRow = (world: World, order: Order) => ({
  order_id: String(order.id),
  order_sn: order.number,
  store_id: String(order.storeId),
  store_name: rowOf(world.stores, order.storeId).name,
})

export function goodsOrderList(call: Call) {
  const { world, data } = call
  const orders = ownOrders(call, false)
  const { rows, more } = page([...new Set(orders.map(({ payNumber }) => payNumber))], data)
  const groups = rows.map((payNumber) => {
    const due = dueFor(world, payNumber)
    return {
      pay_sn: payNumber,
      pay_amount: due ? yuan(due) : null,
      order_list: orders
        .filter((order) => order.payNumber === payNumber)
        .map((order) => ({
          ...headRow(world, order),
          state_desc: stateText(order, false),
          extend_order_goods: lineRows(world, order),
          zengpin_list: [],
          goods_amount: yuan(order.total),
          shipping_fee: yuan(order.freight),
        })),
    }
  })
  return list({ order_group_list: groups }, more)
}

export function redeemOrderList(call: Call) {
  const { world, data } = call
  const { rows, more } = page(ownOrders(call, true), data)
  const orders = rows.map((order) => ({
    ...headRow(world, order),
    ...lineRows(world, order)[0],
    order_state_text: stateText(order, true),
    order_amount: yuan(order.total),
    if_pay: dueFor(world, order.payNumber) > 0,
  }))
  return list({ order_list: orders }, more)
}
