import type { GoodsVariant, Order } from '../records'
import { day, hour } from './random'

export const refundReasons = ['商品与描述不符', '质量问题', '运输途中损坏', '少发、漏发', '未按约定时间发货', '不想要了']

/**
 * A refund goes from "asked" over "agreed" to "paid". A return waits for its goods in between: "agreed", "sent",
 * "arrived" (or "missing", until the buyer asks for patience), "paid".
 */
export type RefundState = 'asked' | 'refused' | 'agreed' | 'sent' | 'missing' | 'arrived' | 'paid'

/** What a buyer wants money back for: lines of an order, or its redeem codes. */
export interface Refund {
  id: number
  number: string
  orderId: number
  /** The goods come back too. */
  isReturn: boolean
  /** None for redeem codes. */
  lineIds: number[]
  quantity: number
  amount: number
  reason: string
  message: string
  pictures: string[]
  at: number
  state: RefundState
  /** The store's words. */
  answer: string
}

const returnStates: RefundState[] = ['agreed', 'missing', 'sent', 'asked']

/** What became of the first buyer's old orders: returns in every state, most of them asked for as plain refunds before. */
export function refunds(orders: Order[], variants: GoodsVariant[]): Refund[] {
  const rows: Refund[] = []
  const old = orders.filter(({ state, codes, id, memberId }) => memberId === 1 && id > 14 && state === 'received' && !codes.length)
  const add = (order: Order, more: Pick<Refund, 'isReturn' | 'at' | 'state' | 'answer' | 'pictures'>) => {
    const { id, quantity, price } = order.lines[0]!
    rows.push({
      id: rows.length + 1,
      number: `3000${String(rows.length + 1).padStart(8, '0')}`,
      orderId: order.id,
      lineIds: [id],
      quantity,
      amount: price * quantity,
      reason: refundReasons[rows.length % 3]!,
      message: more.isReturn ? '商家让我退货退款，已经重新包好。' : '到货时坏了，请退款。',
      ...more,
      pictures: more.pictures.slice(0, 3),
    })
  }
  for (const [place, order] of old.entries()) {
    const at = order.placedAt + 5 * day
    const { pictures } = variants.find(({ id }) => id === order.lines[0]!.variantId)!
    if (place < 12) add(order, { isReturn: false, at, state: 'refused', answer: '请申请退货，收到后马上退款。', pictures })
    const state = returnStates[place] ?? 'paid'
    add(order, { isReturn: true, at: at + 5 * hour, state, answer: state === 'asked' ? '' : '同意退货，请保留原包装。', pictures })
    Object.assign(order.lines[0]!, state === 'paid' ? { refund: 'done', refunded: rows.at(-1)!.amount } : { refund: 'asked' })
  }
  return rows
}
