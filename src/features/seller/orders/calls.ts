import { mapReply, sellerRequest, unheard } from '@/common/app'
import { fieldsOf, neededFields, rowsOf, textOf, type Fields } from '@/common/fields'
import { toCents } from '@/common/money'
import { readOneOrder, readParcel, readStoreOrder } from './records'

export const storeOrders = (page: number, state_type: string) =>
  sellerRequest('seller_order/order_list', { state_type }, { page, read: (datas) => rowsOf(fieldsOf(datas).order_list).map(readStoreOrder) })

export const storeOrder = (order_id: string) => sellerRequest('seller_order/order_info', { order_id }, { read: readOneOrder })

/** The back end's own record, to find out what has become of it. */
const orderNow = (order_id: string) => sellerRequest('seller_order/order_info', { order_id }, { silent: true, read: neededFields })

/** The cancelling of goods orders, for `useOrderCancelling`. */
export const goodsCancelling = {
  action: 'seller_order/order_cancel',
  async isCancelled(id: string): Promise<boolean | undefined> {
    const reply = await orderNow(id)
    if (!reply.ok) return undefined
    const now = reply.datas
    if (['if_store_cancel', 'if_store_send', 'if_lock', 'if_deliver', 'shipping_time', 'finnshed_time'].some((flag) => now[flag])) return false
    // A paid one that the store can't send may as well be waiting to be fetched.
    return now.payment_time ? undefined : true
  },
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

/** An order's amounts in cents, freight apart. */
const amountsOf = ({ real_pay_amount, shipping_fee }: Fields) => {
  const freight = toCents(textOf(shipping_fee))
  return { freight, goods: toCents(textOf(real_pay_amount)) - freight }
}
const amountsNow = async (id: string) => mapReply(await orderNow(id), amountsOf)
type Amounts = ReturnType<typeof amountsOf>

/** The order's amounts once the price has been changed. */
export const amountsAfter = async (id: string, { freight, cuts }: PriceChange) =>
  mapReply(await amountsNow(id), ({ goods }) => ({
    freight: toCents(freight),
    goods: goods - Object.values(cuts).reduce((sum, one) => sum + toCents(one), 0),
  }))

export async function hasAmounts(id: string, wanted: Amounts): Promise<boolean | undefined> {
  const now = await amountsNow(id)
  return now.ok ? now.datas.freight === wanted.freight && now.datas.goods === wanted.goods : undefined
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

export async function isSent(id: string): Promise<boolean | undefined> {
  const now = await orderNow(id)
  return now.ok ? Boolean(now.datas.shipping_time) : undefined
}
