import { memberRequest, quietList, sellerRequest, sellerSession, unheard, type Reply } from '@/common/app'
import { fieldsOf, type Fields } from '@/common/fields'
import { findRow } from '@/common/allRows'
import { goodsOrders, redeemOrders, type OrderKind } from './kinds'
import { readDelivery, readGoodsOrder, readLatestStep, readRedeemOrder, readStoreDelivery, type Delivery } from './records'

export const goodsOrder = (order_id: string) => memberRequest('member_order/order_info', { order_id }, { method: 'GET', read: readGoodsOrder })
export const redeemOrder = (order_id: string) => memberRequest('member_vr_order/order_info', { order_id }, { method: 'GET', read: readRedeemOrder })

/** What a store knows of a parcel: carriers are asked for buyers only. */
export const storeDelivery = (order_id: string): Promise<Reply<Delivery>> =>
  sellerRequest('seller_order/order_info', { order_id }, { read: readStoreDelivery })

export async function delivery(order_id: string): Promise<Reply<Delivery>> {
  const ofBuyer = await memberRequest('member_order/search_deliver', { order_id }, { read: readDelivery })
  if (ofBuyer.outcome !== 'refused' || !sellerSession.key()) return ofBuyer
  // A seller who isn't the buyer.
  const ofStore = await storeDelivery(order_id)
  return ofStore.ok ? ofStore : ofBuyer
}
export const latestStep = (order_id: string) =>
  memberRequest('member_order/get_current_deliver', { order_id }, { silent: true, read: readLatestStep })

export const resendCodes = (order_id: string, buyer_phone: string) =>
  memberRequest('member_vr_order/resend', { order_id, buyer_phone }, { ...unheard, read: Number })

/** The back end's own record; nothing while it can't be had. A refusal may have any reason. */
export async function orderFields(controller: string, order_id: string): Promise<Fields | undefined> {
  const read = (datas: unknown) => fieldsOf(fieldsOf(datas).order_info)
  const reply = await memberRequest(`${controller}/order_info`, { order_id }, { method: 'GET', silent: true, read })
  return reply.ok && reply.datas.order_id ? reply.datas : undefined
}

/** An order's group in the buyer's list of that state: null when it isn't there, nothing while that can't be told. */
const findGroup = ({ page }: OrderKind, id: string, state = '') =>
  findRow((number) => page(number, state, quietList), ({ orders }) => orders.some((order) => order.id === id))

/** By which an order is paid that waits for payment: its own page isn't told. Null for one that doesn't, nothing while that can't be told. */
export async function payNumberOf(kind: 'member_buy' | 'member_vr_buy', id: string): Promise<string | null | undefined> {
  const group = await findGroup(kind === 'member_buy' ? goodsOrders : redeemOrders, id, 'state_new')
  return group && group.payNumber
}

export async function isRemoved(id: string): Promise<boolean | undefined> {
  const group = await findGroup(goodsOrders, id)
  return group === undefined ? undefined : group === null
}
