import { buyerName, memberRequest, unheard } from '@/common/app'
import { moneyRecord } from '@/common/moneyRecord'
import type { MoneyLog } from '@/features/money-log/log'
import { logs } from './purses'

/** Field names of the back end. */
interface CashOutForm {
  amount: string
  bankname: string
  bankno: string
  bankuser: string
  password: string
}

/** Under way while nobody knows what became of a cash-out. */
const openCashOut = () => moneyRecord('cash-out', buyerName() ?? '')

/** An answer may still come. */
let isSending = false

/** Undefined while an earlier one has no known end: the member has to look at the log first. */
export async function sendCashOut(form: CashOutForm) {
  const record = openCashOut()
  if (!(await record.begin())) return undefined
  isSending = true
  const reply = await memberRequest('member_fund/pd_out', { ...form }, unheard)
  isSending = false
  if (reply.outcome !== 'unknown') record.forget()
  return reply
}

export const cashOutLog: MoneyLog = {
  ...logs.cashOuts,
  async page(page) {
    const isTooEarly = isSending
    const reply = await logs.cashOuts.page(page)
    const record = openCashOut()
    // Who sees the log knows how things stand, unless the back end is still at it.
    if (reply.ok && !isTooEarly && !isSending && record.state() && (await record.begin('failed'))) record.forget()
    return reply
  },
}
