import { learn, quiet, sellerRequest, unheard } from '@/common/app'
import { listOf, neededFields, rowsOf, textOf, type Fields } from '@/common/fields'
import { readCodeOrder, readCodeOrderRow } from './records'

export const codeOrders = (page: number, state_type: string) =>
  sellerRequest('seller_vr_order/order_list', { state_type }, { page, read: listOf('order_list', readCodeOrderRow) })

export const codeOrder = (order_id: string) =>
  sellerRequest('seller_vr_order/order_info', { order_id }, { method: 'GET', read: readCodeOrder })

/** The back end's own record, to find out what has become of it. */
const orderRecord = (order_id: string) => sellerRequest('seller_vr_order/order_info', { order_id }, { method: 'GET', ...quiet, read: neededFields })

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

const codesIn = (order: Fields) => rowsOf(order.code_list)

/** So many orders of each state are searched for a code. */
const searched = 30
/** The orders that have been read: which codes one has never changes. */
const read = new Set<string>()
/** By their codes. */
const holders = new Map<string, string>()

async function readCodes(id: string): Promise<void> {
  if (read.has(id)) return
  const order = await orderRecord(id)
  if (order.ok || order.outcome === 'refused') read.add(id)
  if (order.ok) for (const { vr_code } of codesIn(order.datas)) holders.set(textOf(vr_code), id)
}

async function holderOf(code: string): Promise<string | undefined> {
  for (const state_type of ['state_pay', 'state_success']) {
    if (holders.has(code)) break
    const list = await sellerRequest('seller_vr_order/order_list', { state_type }, { page: 1, pageSize: searched, ...quiet, read: listOf('order_list', ({ order_id }) => textOf(order_id)) })
    if (list.ok) await Promise.all(list.datas.slice(0, searched).map(readCodes))
  }
  return holders.get(code)
}

/** After a lost reply: the code's order, and what the back end says of the code. */
export async function lookUpCode(code: string): Promise<{ order: CheckedCode; words: string } | undefined> {
  const holder = await holderOf(code)
  return holder === undefined ? undefined : learn(orderRecord(holder), (order) => {
    const { vr_code_desc } = codesIn(order).find(({ vr_code }) => textOf(vr_code) === code) ?? {}
    return { order: readChecked(code, order), words: textOf(vr_code_desc) }
  })
}
