import { learn, sellerRequest, unheard } from '@/common/app'
import { listOf, neededFields } from '@/common/fields'
import { toCents } from '@/common/money'
import { isSame } from '@/common/onTopOf'
import { readOneOrder, readParcel, readPrices, readStoreOrder, type OrderPrices } from './records'

export const storeOrders = (page: number, state_type: string) =>
  sellerRequest('seller_order/order_list', { state_type }, { page, read: listOf('order_list', readStoreOrder) })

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

export const orderPrices = (order_id: string) => sellerRequest('seller_order/order_info', { order_id }, { silent: true, read: readPrices })

/** In cents, freight apart. */
function amountsOf({ freight, total }: OrderPrices) {
  const fee = toCents(freight)
  return { freight: fee, goods: toCents(total) - fee }
}

/** Whether they are still those that the seller has seen; nothing while that can't be told. */
export const arePricesSame = (id: string, seen: OrderPrices) => learn(orderPrices(id), (now) => JSON.stringify(now) === JSON.stringify(seen))

/** Whether the change has been made to the prices that the seller had seen. */
export const isPriceChanged = (id: string, seen: OrderPrices, { freight, cuts }: PriceChange) =>
  learn(orderPrices(id), (now) =>
    isSame(amountsOf(now), {
      freight: toCents(freight),
      goods: amountsOf(seen).goods - Object.values(cuts).reduce((sum, one) => sum + toCents(one), 0),
    }),
  )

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
