import { formatCents, toCents } from '@/common/money'
import type { RefundForm } from './records'

/** What is due for so many pieces: all that was paid, unless only some of them go back. */
export function amountFor({ amount, lines: [line] }: Pick<RefundForm, 'amount' | 'lines'>, quantity = ''): string {
  const share = Number(quantity) / Number(line?.quantity)
  return share > 0 && share < 1 ? formatCents(Math.floor((toCents(amount) * Number(quantity)) / Number(line!.quantity))) : amount
}

interface Wish {
  /** Both as they are sent; left out where the buyer has no say. */
  amount?: string
  quantity?: string
  message: string
}

/** The first thing that keeps a form from being sent, in words for the buyer. */
export function faultOf({ amount, quantity, message }: Wish, form: RefundForm): string | undefined {
  if (amount !== undefined) {
    const sum = toCents(amount)
    if (!(sum > 0 && sum <= toCents(form.amount))) return '退款金额不能为空，或不能超过可退金额'
  }
  if (quantity !== undefined) {
    const pieces = Number(quantity)
    if (!(pieces > 0 && pieces <= Number(form.lines[0]?.quantity))) return '退款数量不能为空，或不能超过可退数量'
  }
  return message ? undefined : '请填写退款说明'
}
