/*
 * Builds a member's two paged order lists: orders of goods, grouped by the payment number they
 * share, and orders of redeem codes, one row each. Both start from one selection, which takes the
 * member's orders that are not removed, keeps the wanted kind, applies the requested state and
 * sorts. Paging comes after that, so a page counts payment numbers in the first list and single
 * orders in the second.
 */
import { page, list, type Call } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import type { Order } from '../records'
import type { World } from '../world'
import { yuan } from './amounts'
import { boughtRow, goodsOf } from './goods'
import { dueFor } from './payments'
import { isRedeemed } from './orders'
import { orderFilters, orderFlags, redeemFlags, stateText } from './orderStates'

/** A member's orders of goods, or those of redeem codes, the latest first. */
function ownOrders({ world, member, data }: Call, redeemed: boolean): Order[] {
  // A state_type that is missing or has no filter lets every order through.
  const filter = orderFilters[data.state_type ?? ''] ?? (() => true)
  const own = world.orders.filter((order) => order.memberId === member.id && !order.removed && isRedeemed(world, order) === redeemed)
  // Orders placed at the same moment go by the higher id, which keeps the pages stable.
  return own.filter((order) => filter(order, world)).sort((one, other) => other.placedAt - one.placedAt || other.id - one.id)
}

export const lineRows = (world: World, order: Order) =>
  order.lines.map(({ id, variantId, quantity, price }) => ({ rec_id: String(id), ...boughtRow(world, rowOf(world.variants, variantId), quantity, price) }))

export const giftLines = (world: World, { gifts }: Order) =>
  gifts.map(({ variantId, quantity }) => ({ goods_id: String(variantId), goods_name: goodsOf(world, variantId).name, goods_num: String(quantity) }))

export const headRow = (world: World, order: Order) => ({
  order_id: String(order.id),
  order_sn: order.number,
  store_id: String(order.storeId),
  store_name: rowOf(world.stores, order.storeId).name,
})

export function goodsOrderList(call: Call) {
  const { world, data } = call
  const orders = ownOrders(call, false)
  // The set keeps the first appearance of a payment number, so groups stand in the order of their
  // latest order, and orders paid together are never split between pages.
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
          state_desc: stateText(world, order),
          extend_order_goods: lineRows(world, order),
          zengpin_list: giftLines(world, order),
          goods_amount: yuan(order.total),
          shipping_fee: yuan(order.freight),
          ...orderFlags(world, order),
        })),
    }
  })
  return list({ order_group_list: groups }, more)
}

export function redeemOrderList(call: Call) {
  const { world, data } = call
  const { rows, more } = page(ownOrders(call, true), data)
  // Only the first line of an order is spread into its row.
  const orders = rows.map((order) => ({
    ...headRow(world, order),
    ...lineRows(world, order)[0],
    order_state_text: stateText(world, order),
    order_amount: yuan(order.total),
    ...redeemFlags(world, order),
  }))
  return list({ order_list: orders }, more)
}
