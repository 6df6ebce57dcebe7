import { fieldsOf, rowsOf, textOf, type Fields } from '@/common/fields'
import type { OrderAction } from '@/features/orders/actions'
import { readOrder, readWholeOrder, type GoodsOrder } from '@/features/orders/records'

const actions: OrderAction[] = [{ flag: 'if_cancel', text: '取消订单' }]

/** An order of redeem codes has one goods, whose fields stand among its own. */
const asGoodsOrder = (row: Fields): Fields => ({ ...row, goods_list: [row], goods_amount: row.order_amount, real_pay_amount: row.order_amount })

/** An order of redeem codes in its store's list. */
export const readCodeOrderRow = (row: Fields) => ({
  ...readOrder(asGoodsOrder(row), actions),
  pieces: `共${textOf(row.goods_count)}种商品`,
  placedAt: textOf(row.add_time_text),
})

interface CodeOrder extends GoodsOrder {
  buyer: string
  validUntil: string
  codes: { masked: string; state: string }[]
}

/** The buyer alone holds the whole code: its last three characters are never shown. */
export const maskedCode = (code: string): string => `${code.slice(0, Math.min(9, Math.max(0, code.length - 3)))}***`

export function readCodeOrder(datas: unknown): CodeOrder | undefined {
  const row = fieldsOf(datas)
  const order = readWholeOrder(asGoodsOrder(row), actions)
  return (
    order && {
      ...order,
      buyer: `${textOf(row.buyer_name)} ${textOf(row.buyer_phone)}`,
      validUntil: textOf(row.vr_indate),
      codes: rowsOf(row.code_list).map((code) => ({ masked: maskedCode(textOf(code.vr_code)), state: textOf(code.vr_code_desc) })),
    }
  )
}

/** Whether a code has been used since then. The back end tells in words, at best with a time: its clock is China's. */
export function isUsedSince(moment: number, words: string): boolean | undefined {
  if (words.includes('未使用')) return false
  const [, day, time] = /(\d{4}-\d\d-\d\d) (\d\d:\d\d(?::\d\d)?)/.exec(words) ?? []
  // It may have been used long ago.
  return (day && time && Date.parse(`${day}T${time}+08:00`) > moment) || undefined
}
