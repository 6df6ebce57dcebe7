/*
 * Reads a promoter's commission: two paged logs, the quote for a cash-out, the request that sends
 * one, and the details of a single one. Both logs come from `commissionLog`, which fixes the
 * action and the field of the rows and leaves only the shape of a row to its caller.
 */
import { mapReply, memberRequest, quietList, unheard, type ListManner } from '@/common/app'
import { fieldsOf, isGiven, neededFields, textOf } from '@/common/fields'
import { looseEqual } from '@/common/looseEqual'
import { readLog, signed, type ReadRow } from '@/features/money-log/log'
import type { CashOut } from '@/features/wallet/records'
import { route } from '@/platform/pages'

/** A log of commission; each of its pages says how much there is. */
const commissionLog = (title: string, action: string, name: string, readRow: ReadRow) => ({
  title,
  // `manner` is spread after `method` and `page`, so a key of the same name in it would win, while
  // `read` comes last and can't be replaced.
  page: (page: number, manner?: ListManner) =>
    memberRequest(action, {}, {
      method: 'GET',
      page,
      ...manner,
      // One reply serves both the two totals and the rows; `name` is the field that holds the
      // rows, "list" for one log and "cash_list" for the other.
      read(datas) {
        const { freeze_trad, available_trad } = fieldsOf(datas)
        return { frozen: textOf(freeze_trad), available: textOf(available_trad), rows: readLog(datas, name, page, readRow) }
      },
    }),
})
export type CommissionLog = ReturnType<typeof commissionLog>

/**
 * An entry has two figures, the balance and the frozen part, so the single `amount` stays empty
 * and both go into `changes`.
 */
export const changes = commissionLog('佣金明细', 'member_distri/commission', 'list', (row) => ({
  text: textOf(row.lg_desc),
  time: textOf(row.lg_add_time_txt),
  amount: '',
  isGain: false,
  changes: [{ label: '余额:', ...signed(row.lg_av_amount) }, { label: '冻结:', ...signed(row.lg_freeze_amount) }],
}))

/**
 * Here `isGain` follows the payment state, true when it matches 1, and not the sign of the amount.
 */
export const cashOuts = commissionLog('提现记录', 'member_distri/jfx_cash', 'cash_list', (row) => ({
  id: textOf(row.tradc_id),
  title: `提现状态:${textOf(row.tradc_payment_state_txt)}`,
  text: `提现单号：${textOf(row.tradc_sn)}`,
  amount: textOf(row.tradc_amount),
  isGain: looseEqual(row.tradc_payment_state, 1),
  time: textOf(row.tradc_add_time_txt),
  to: route('/pages/invite/cashInfo', { id: textOf(row.tradc_id) }),
}))
export const cashOutRows = async (page: number) => mapReply(await cashOuts.page(page, quietList), ({ rows }) => rows)

/** What can be taken, and where it goes. */
export const quote = () =>
  memberRequest('member_distri/cash_apply_amout', {}, {
    method: 'GET',
    read(datas) {
      const row = neededFields(datas)
      return {
        available: textOf(row.tradc_amount),
        holder: textOf(row.tradc_bank_user),
        bank: textOf(row.tradc_bank_name),
        account: textOf(row.tradc_bank_no),
      }
    },
  })

export const sendCashOut = ({ amount, password }: { amount: string; password: string }) =>
  memberRequest('member_distri/cash_apply', { cash_amount: amount, pay_pwd: password }, unheard)

export const cashOutOf = (id: string) =>
  memberRequest('member_distri/cash_info', { tradc_id: id }, {
    // The raw payment time decides whether there is one to show, but its `_text` twin is what is
    // shown; `paidAt` is empty until then.
    read(datas): CashOut {
      const row = neededFields(datas)
      return {
        id: textOf(row.tradc_id),
        number: textOf(row.tradc_sn),
        amount: textOf(row.tradc_amount),
        bank: textOf(row.tradc_bank_name),
        account: textOf(row.tradc_bank_no),
        holder: textOf(row.tradc_bank_user),
        time: textOf(row.tradc_add_time_txt),
        state: textOf(row.tradc_payment_state_txt),
        paidAt: isGiven(row.tradc_payment_time) ? textOf(row.tradc_payment_time_text) : '',
      }
    },
  })
