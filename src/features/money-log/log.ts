import { memberRequest, type ListManner, type Reply } from '@/common/app'
import { fieldsOf, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'

/** One line of a log, whatever it is a log of. Amounts and times are in the back end's words. */
export interface LogRow {
  id: string
  title?: string
  text?: string
  /** With its sign; empty where `changes` say it. */
  amount: string
  isGain: boolean
  /** What has become of several sums, each with its name. */
  changes?: { label: string; amount: string; isGain: boolean }[]
  time: string
  /** The page that shows more of it. */
  to?: string
  /** Number of a recharge that waits to be paid. */
  unpaid?: string
}

/** Most logs don't say what tells their rows apart. */
export type ReadRow = (row: Fields) => Omit<LogRow, 'id'> & { id?: string }

/** What came has a plus, however the back end writes it. */
export function signed(value: unknown): Pick<LogRow, 'amount' | 'isGain'> {
  const amount = textOf(value)
  const isGain = numberOf(amount.replaceAll(',', '')) > 0
  return { amount: isGain ? `+${amount.replace(/^\+/, '')}` : amount, isGain }
}

/** The rows of a page, out of the reply's field `name`. */
export const readLog = (datas: unknown, name: string, page: number, readRow: ReadRow): LogRow[] =>
  rowsOf(fieldsOf(datas)[name]).map((row, place) => ({ id: `${page}-${place}`, ...readRow(row) }))

export interface MoneyLog {
  title: string
  page: (page: number, manner?: ListManner) => Promise<Reply<LogRow[]>>
}

/** A member's log out of the reply's field `name`. */
export const moneyLog = (title: string, action: string, name: string, readRow: ReadRow): MoneyLog => ({
  title,
  page: (page, manner) =>
    memberRequest(action, {}, {
      method: 'GET',
      page,
      ...manner,
      read: (datas) => readLog(datas, name, page, readRow),
    }),
})
