import { learn, quietList, sellerRequest, unheard, type ListManner } from '@/common/app'
import { findRow } from '@/common/allRows'
import { listOf, neededFields } from '@/common/fields'
import { toCents } from '@/common/money'
import { isSame } from '@/common/onTopOf'
import { readOneOrder, readParcel, readStoreOrder, type OrderPrices } from './records'

export const storeOrders = (page: number, state_type: string, manner: ListManner = {}) =>
  sellerRequest('seller_order/order_list', { state_type }, { page, ...manner, read: listOf('order_list', readStoreOrder) })

export const storeOrder = (order_id: string) => sellerRequest('seller_order/order_info', { order_id }, { read: readOneOrder })

/** The back end's own record, to find out what has become of it. */
const orderNow = (order_id: string) => sellerRequest('seller_order/order_info', { order_id }, { silent: true, read: neededFields })

/** The cancelling of goods orders, for `useOrderCancelling`. */
export const goodsCancelling = {
  action: 'seller_order/order_cancel',
  isCancelled: (id: string) =>
    learn(orderNow(id), (now) => {
      if (['if_store_cancel', 'if_store_send', 'if_lock', 'if_deliver', 'shipping_time', 'finnshed_time'].some((flag) => now[flag])) return false
      // A paid one that the store can't send may as well be waiting to be fetched.
      return now.payment_time ? undefined : true
    }),
}

/** What the seller has typed: the freight, and what is taken off each line, by the line's id. */
export interface PriceChange {
  freight: string
  cuts: Record<string, string>
}

export const changePrice = (order_id: string, { freight, cuts }: PriceChange) => {
  const lines = Object.fromEntries(Object.entries(cuts).map(([id, cut]) => [`goods_${id}`, cut]))
  return sellerRequest('seller_order/order_modify_price', { order_id, shipping_fee: freight, ...lines }, unheard)
}

/** What its buyer is to pay by now: only the list tells what each goods of an order costs. Null for one that doesn't wait for its payment. */
export async function priceNow(order: string): Promise<OrderPrices | null | undefined> {
  const row = await findRow((page) => storeOrders(page, 'state_new', quietList), ({ id }) => id === order)
  return row && row.prices
}

/** Whether the prices that the seller had seen have changed as he wanted; nothing while that can't be told. */
export async function isPriceChanged(order: string, seen: OrderPrices, { freight, cuts }: PriceChange): Promise<boolean | undefined> {
  const now = await priceNow(order)
  if (!now) return undefined
  const isWanted = toCents(now.freight) === toCents(freight) && now.lines.every(({ id, amount }, place) => toCents(amount) === toCents(seen.lines[place]?.amount ?? '') - toCents(cuts[id] ?? ''))
  return isWanted || (isSame(now, seen) ? false : undefined)
}

export const parcel = (order_id: string) => sellerRequest('seller_express/get_defaultexpress', { order_id }, { read: readParcel })

/** By which carrier an order goes; without one it needs none. */
interface Shipment {
  carrier: string
  number: string
  sender: string
}

export const sendParcel = (order_id: string, { carrier, number, sender }: Shipment) => {
  const way = carrier ? { shipping_express_id: carrier, shipping_code: number, daddress_id: sender } : {}
  return sellerRequest('seller_order/order_deliver_send', { order_id, ...way }, unheard)
}

export const isSent = (id: string) => learn(orderNow(id), (now) => Boolean(now.shipping_time))
