import { foundDone, learn, mapReply, sellerRequest, unheard, type Reply } from '@/common/app'
import { fieldsOf, listOf, neededFields, rowsOf, textOf, type Fields } from '@/common/fields'
import { findRow } from '@/common/allRows'
import { readCodeOrder, readCodeOrderRow, timeIn } from './records'

export const codeOrders = (page: number, state_type: string) =>
  sellerRequest('seller_vr_order/order_list', { state_type }, { page, read: listOf('order_list', readCodeOrderRow) })

export const codeOrder = (order_id: string) =>
  sellerRequest('seller_vr_order/order_info', { order_id }, { method: 'GET', read: readCodeOrder })

/** The back end's own record, to find out what has become of it. */
const orderRecord = (order_id: string) => sellerRequest('seller_vr_order/order_info', { order_id }, { method: 'GET', silent: true, read: neededFields })

/** The cancelling of orders of redeem codes, for `useOrderCancelling`. */
export const codesCancelling = {
  action: 'seller_vr_order/order_cancel',
  isCancelled: (order_id: string) => learn(orderRecord(order_id), (order) => !order.if_cancel && !order.payment_time),
}

/** An order whose code has just been used. */
export type CheckedCode = ReturnType<typeof readChecked>

const readChecked = (code: string, { order_sn, buyer_msg, order_message, goods_name, img_240, goods_image_url, goods_spec }: Fields) => ({
  code,
  number: textOf(order_sn),
  message: textOf(buyer_msg) || textOf(order_message),
  goods: { name: textOf(goods_name), picture: textOf(img_240) || textOf(goods_image_url), specification: textOf(goods_spec) },
})

/** Uses the code: afterwards its buyer has had what he paid for. */
export const checkCode = (code: string) =>
  sellerRequest('seller_vr_order/exchange', { vr_code: code }, { ...unheard, read: (datas) => readChecked(code, neededFields(datas)) })

const codeIn = (order: Fields, code: string) => rowsOf(order.code_list).find(({ vr_code }) => textOf(vr_code) === code)

/** So many pages of each state are searched for a code. */
const searched = 3
const holders = new Map<string, string>()

async function codeRecords(page: number, state_type: string): Promise<Reply<Fields[]>> {
  if (page > searched) return mapReply(foundDone, () => [])
  const list = await sellerRequest('seller_vr_order/order_list', { state_type }, { page, silent: true, read: (datas) => rowsOf(fieldsOf(datas).order_list) })
  if (!list.ok) return list
  const orders = await Promise.all(list.datas.map(({ order_id }) => orderRecord(textOf(order_id))))
  return mapReply(list, () => orders.flatMap((reply) => (reply.ok ? [reply.datas] : [])))
}

async function orderWith(code: string): Promise<Fields | undefined> {
  const known = holders.get(code)
  if (known) return learn(orderRecord(known), (order) => order)
  for (const state of ['state_pay', 'state_success']) {
    const order = await findRow((page) => codeRecords(page, state), (record) => codeIn(record, code))
    if (order) holders.set(code, textOf(order.order_id))
    if (order !== null) return order
  }
  return undefined
}

/** After a lost reply: the code's order, and when it was used, which the back end tells in words only. */
export async function lookUpCode(code: string): Promise<{ order: CheckedCode; usedAt?: number } | undefined> {
  const order = await orderWith(code)
  return order && { order: readChecked(code, order), usedAt: timeIn(textOf(codeIn(order, code)?.vr_code_desc)) }
}
