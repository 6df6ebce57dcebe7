import { learn, sellerRequest, unheard } from '@/common/app'
import { listOf, neededFields, rowsOf, textOf, type Fields } from '@/common/fields'
import { readCodeOrder, readCodeOrderRow } from './records'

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

const codesIn = (order: Fields) => rowsOf(order.code_list)

/** So many orders of each state are searched for a code. */
const searched = 30
/** Which codes an order has never changes: each is read once. */
const codesOf = new Map<string, string[]>()
const nowhere = new Set<string>()

async function holderOf(code: string): Promise<string | undefined> {
  const holder = () => [...codesOf].find(([, codes]) => codes.includes(code))?.[0]
  for (const state_type of ['state_pay', 'state_success']) {
    if (holder() || nowhere.has(code)) break
    const list = await sellerRequest('seller_vr_order/order_list', { state_type }, { page: 1, pageSize: searched, silent: true, read: listOf('order_list', ({ order_id }) => textOf(order_id)) })
    if (!list.ok) return undefined
    const unread = list.datas.filter((id) => !codesOf.has(id)).slice(0, searched)
    for (const id of unread) codesOf.set(id, [])
    await Promise.all(unread.map((id) => learn(orderRecord(id), (order) => codesOf.set(id, codesIn(order).map(({ vr_code }) => textOf(vr_code))))))
  }
  if (!holder()) nowhere.add(code)
  return holder()
}

/** After a lost reply: the code's order, and what the back end says of the code. */
export async function lookUpCode(code: string): Promise<{ order: CheckedCode; words: string } | undefined> {
  const holder = await holderOf(code)
  return holder === undefined ? undefined : learn(orderRecord(holder), (order) => {
    const { vr_code_desc } = codesIn(order).find(({ vr_code }) => textOf(vr_code) === code) ?? {}
    return { order: readChecked(code, order), words: textOf(vr_code_desc) }
  })
}
