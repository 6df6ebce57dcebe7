import { asFailure, learn, mapReply, sellerRequest, unheard, type Reply } from '@/common/app'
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
type Amounts = ReturnType<typeof amountsOf>

/** The order's amounts once the price has been changed; refused when they aren't those that the seller has seen. */
export async function amountsAfter(id: string, seen: OrderPrices, { freight, cuts }: PriceChange): Promise<Reply<Amounts>> {
  const now = await orderPrices(id)
  if (now.ok && JSON.stringify(now.datas) !== JSON.stringify(seen)) return asFailure(now, 'refused', '订单金额已变化，请核对后再修改')
  return mapReply(now, (prices) => ({
    freight: toCents(freight),
    goods: amountsOf(prices).goods - Object.values(cuts).reduce((sum, one) => sum + toCents(one), 0),
  }))
}

export const hasAmounts = (id: string, wanted: Amounts) => learn(orderPrices(id), (now) => isSame(amountsOf(now), wanted))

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
