import { buyerSession, mapReply, memberRequest, sellerRequest, sellerSession, type Reply } from '@/common/app'
import { fieldsOf, type Fields } from '@/common/fields'
import { goodsOrders, redeemOrders } from './kinds'
import { readDelivery, readGoodsOrder, readLatestStep, readRedeemOrder, readStoreDelivery, type Delivery } from './records'

export const goodsOrder = (order_id: string) => memberRequest('member_order/order_info', { order_id }, { method: 'GET', read: readGoodsOrder })
export const redeemOrder = (order_id: string) => memberRequest('member_vr_order/order_info', { order_id }, { method: 'GET', read: readRedeemOrder })

/** Carriers are asked for buyers only. A seller who isn't the buyer sees what his store knows. */
export async function delivery(order_id: string): Promise<Reply<Delivery>> {
  const ofBuyer = buyerSession.key() ? await memberRequest('member_order/search_deliver', { order_id }, { read: readDelivery }) : undefined
  if (ofBuyer && (ofBuyer.outcome !== 'refused' || !sellerSession.key())) return ofBuyer
  const ofStore = await sellerRequest('seller_order/order_info', { order_id }, { read: readStoreDelivery })
  // Who is both and has no such order at all hears it as a buyer.
  return ofStore.ok ? ofStore : (ofBuyer ?? ofStore)
}
export const latestStep = (order_id: string) =>
  memberRequest('member_order/get_current_deliver', { order_id }, { silent: true, read: readLatestStep })

export const resendCodes = (order_id: string, buyer_phone: string) =>
  memberRequest('member_vr_order/resend', { order_id, buyer_phone }, { indicator: true, read: Number })

/** The back end's own record; nothing while it can't be had. A refusal may have any reason. */
export async function orderFields(controller: string, order_id: string): Promise<Fields | undefined> {
  const read = (datas: unknown) => fieldsOf(fieldsOf(datas).order_info)
  const reply = await memberRequest(`${controller}/order_info`, { order_id }, { method: 'GET', silent: true, read })
  return reply.ok && reply.datas.order_id ? reply.datas : undefined
}

/** By which an order is paid that waits for payment: its own page isn't told. */
export async function payNumberOf(kind: 'member_buy' | 'member_vr_buy', id: string): Promise<Reply<string | undefined>> {
  const { page } = kind === 'member_buy' ? goodsOrders : redeemOrders
  for (let next = 1; ; next++) {
    const reply = await page(next, 'state_new')
    const group = reply.ok ? reply.datas.find(({ orders }) => orders.some((order) => order.id === id)) : undefined
    if (group || !reply.ok || !reply.hasmore || !reply.datas.length) return mapReply(reply, () => group?.payNumber)
  }
}
