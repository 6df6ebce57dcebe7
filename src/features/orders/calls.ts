import { memberRequest } from '@/common/app'
import { fieldsOf, type Fields } from '@/common/fields'
import { readDelivery, readGoodsOrder, readLatestStep, readRedeemOrder } from './records'

const quiet = { method: 'GET', indicator: false } as const

export const goodsOrder = (order_id: string) => memberRequest('member_order/order_info', { order_id }, { ...quiet, read: readGoodsOrder })
export const redeemOrder = (order_id: string) => memberRequest('member_vr_order/order_info', { order_id }, { ...quiet, read: readRedeemOrder })

export const delivery = (order_id: string) => memberRequest('member_order/search_deliver', { order_id }, { indicator: false, read: readDelivery })
export const latestStep = (order_id: string) =>
  memberRequest('member_order/get_current_deliver', { order_id }, { visible: false, read: readLatestStep })

export const resendCodes = (order_id: string, buyer_phone: string) =>
  memberRequest('member_vr_order/resend', { order_id, buyer_phone }, { read: Number })

/**
 * Whether a form about an order has arrived: the order then no longer offers it. Nothing while that can't be told;
 * a refusal may have any reason.
 */
export async function hasArrived(controller: 'member_order' | 'member_vr_order', order_id: string, offersForm: (order: Fields) => unknown): Promise<boolean | undefined> {
  const read = (datas: unknown) => fieldsOf(fieldsOf(datas).order_info)
  const reply = await memberRequest(`${controller}/order_info`, { order_id }, { method: 'GET', visible: false, read })
  return reply.ok && reply.datas.order_id ? !offersForm(reply.datas) : undefined
}
