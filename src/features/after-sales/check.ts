import { toCents } from '@/common/money'
import type { RefundForm } from './records'

/** The number that a whole text is: "12.50", but neither "1,000" nor "12元". */
const plainNumber = (text: string): number => (/^(\d+\.?\d*|\.\d+)$/.test(text.trim()) ? Number(text) : 0)

interface Wish {
  /** Both as typed; left out where the buyer has no say. */
  amount?: string
  quantity?: string
  message: string
}

/** The first thing that keeps a form from being sent, in words for the buyer. */
export function faultOf({ amount, quantity, message }: Wish, form: RefundForm): string | undefined {
  if (amount !== undefined) {
    const sum = plainNumber(amount)
    if (!sum || sum > toCents(form.amount) / 100) return '退款金额不能为空，或不能超过可退金额'
  }
  if (quantity !== undefined) {
    const pieces = Math.floor(plainNumber(quantity))
    if (!pieces || pieces > Math.floor(Number(form.lines[0]?.quantity))) return '退款数量不能为空，或不能超过可退数量'
  }
  return message ? undefined : '请填写退款说明'
}
