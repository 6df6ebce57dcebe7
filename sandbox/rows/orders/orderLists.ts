/*
 * Selects the orders that a buyer or a store sees, pages the buyer's lists, and supplies the rows
 * that the detail pages build on too. Orders are narrowed by member or by store first; then both
 * go through the same split into goods and redeem codes, the state filter and the sort. An order
 * that its buyer removed leaves his lists but stays in the store's. Flags pass through one
 * function that writes set ones as 'yes' and drops the rest.
 */
import { page, list, type Call } from '../../frame/controller'
import { only, rowOf } from '../../frame/lookup'
import type { Order } from '../../records'
import type { World } from '../../world'
import { yuan } from '../amounts'
import { boughtRow, goodsOf } from '../goods/goods'
import { latestFirst } from '../sorting'
import { dueFor } from './payments'
import { isRedeemed } from './orders'
import { orderFilters, orderFlags, redeemFlags, stateText } from './orderStates'

/** Those of goods, or those of redeem codes, in the state that the request names, the latest first. */
function listed({ world, data }: Call, orders: Order[], redeemed: boolean): Order[] {
  // No state_type, or one without a filter, means orders in every state.
  const filter = orderFilters[data.state_type ?? ''] ?? (() => true)
  const found = orders.filter((order) => isRedeemed(world, order) === redeemed && filter(order, world))
  // Sorting in place is harmless here: filter has made a new array, so world.orders keeps its
  // order. At equal times the higher id comes first.
  return found.sort((one, other) => other.placedAt - one.placedAt || other.id - one.id)
}

/** What a member has ordered. */
const ownOrders = (call: Call, redeemed: boolean): Order[] =>
  listed(call, call.world.orders.filter(({ memberId, removed }) => memberId === call.member.id && !removed), redeemed)

/** What was ordered at the seller's store. */
export const storeOrders = (call: Call, redeemed: boolean): Order[] =>
  latestFirst(call.world, listed(call, call.world.orders.filter(({ storeId }) => storeId === call.seller.storeId), redeemed).reverse())

/** What a store reads of the goods that were bought; each of its pages knows their picture by another name. */
export const soldLines = (world: World, order: Order, picture: string) =>
  lineRows(world, order).map((line) => ({ ...only(line, 'goods_id', 'goods_name', 'goods_price', 'goods_num'), goods_spec: line.goods_spec || null, [picture]: line.goods_image_url }))

/**
 * Of a gift only the name is told, without id and quantity.
 */
export const soldGifts = (world: World, order: Order) => giftLines(world, order).map((gift) => only(gift, 'goods_name'))

/** What a buyer's lists tell of the goods. */
const boughtLines = (world: World, order: Order) =>
  lineRows(world, order).map((line) => ({ ...only(line, 'goods_name', 'goods_image_url', 'goods_price', 'goods_num'), goods_spec: line.goods_spec || null }))

/** The flags that are set, by whatever value says so, without those that are told elsewhere. */
export const allowed = (flags: Record<string, boolean>, ...elsewhere: string[]) =>
  Object.fromEntries(Object.entries(flags).flatMap(([name, isSet]) => (isSet && !elsewhere.includes(name) ? [[name, 'yes']] : [])))

/**
 * Quantity and price are those kept in the order line, while the variant is looked up as it is
 * now.
 */
export const lineRows = (world: World, order: Order) =>
  order.lines.map(({ id, variantId, quantity, price }) => ({ rec_id: String(id), ...boughtRow(world, rowOf(world.variants, variantId), quantity, price) }))

/**
 * Quantities are already those of the whole order, as placeOrder multiplies them: 2 bought with 1
 * gift each are stored as 2, so they must not be multiplied again.
 */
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
  // Pages count payments, not orders: three orders of which two were paid together make two
  // groups.
  const { rows, more } = page([...new Set(orders.map(({ payNumber }) => payNumber))], data)
  const groups = rows.map((payNumber) => {
    // The amount due is asked for the payment number as a whole, while order_list holds only the
    // orders that passed the state filter. Nothing due becomes null.
    const due = dueFor(world, payNumber)
    return {
      pay_sn: payNumber,
      pay_amount: due ? yuan(due) : null,
      order_list: orders
        .filter((order) => order.payNumber === payNumber)
        .map((order) => ({
          ...headRow(world, order),
          state_desc: stateText(world, order),
          extend_order_goods: boughtLines(world, order),
          zengpin_list: soldGifts(world, order),
          goods_amount: yuan(order.total),
          shipping_fee: yuan(order.freight),
          ...allowed(orderFlags(world, order), 'if_refund_cancel'),
        })),
    }
  })
  return list({ order_group_list: groups }, more)
}

export function redeemOrderList(call: Call) {
  const { world, data } = call
  // There is no grouping here: each order is a row of its own, even where a payment number is
  // shared.
  const { rows, more } = page(ownOrders(call, true), data)
  // The row shows just the first line of the order.
  const orders = rows.map((order) => ({
    ...headRow(world, order),
    ...boughtLines(world, order)[0],
    order_state_text: stateText(world, order),
    order_amount: yuan(order.total),
    ...allowed(redeemFlags(world, order), 'if_refund'),
  }))
  return list({ order_list: orders }, more)
}
