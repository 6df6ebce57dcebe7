/*
 * Sends a cash-out and tells from the log's first page whether it was filed: `filedCashOuts` goes
 * before the sending, and its ids then go to `isCashOutFiled`.
 */
import { mapReply, memberRequest, unheard } from '@/common/app'
import { toCents } from '@/common/money'
import { logs } from './purses'

/** Field names of the back end. */
interface CashOutForm {
  amount: string
  bankname: string
  bankno: string
  bankuser: string
  password: string
}

export const sendCashOut = (form: CashOutForm) => memberRequest('member_fund/pd_out', { ...form }, unheard)

/** The latest that are filed already. */
export const filedCashOuts = async () => mapReply(await logs.cashOuts.page(1), (rows) => rows.map(({ id }) => id))

/**
 * An equal amount counts only under a new id, so an earlier cash-out of the same sum isn't taken
 * for this one.
 */
export async function isCashOutFiled(amount: string, earlier: string[]): Promise<boolean | undefined> {
  const now = await logs.cashOuts.page(1)
  return now.ok ? now.datas.some((row) => !earlier.includes(row.id) && toCents(row.amount) === toCents(amount)) : undefined
}
