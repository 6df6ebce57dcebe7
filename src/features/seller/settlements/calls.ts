import { sellerRequest } from '@/common/app'
import { listOf, textOf, type Fields } from '@/common/fields'

/** What a store is owed for a span of time, all in the back end's words. */
const readStatement = (row: Fields) => ({
  number: textOf(row.ob_id),
  span: `${textOf(row.ob_start_date_txt)} - ${textOf(row.ob_end_date_txt)}`,
  amount: textOf(row.ob_result_totals),
  state: textOf(row.ob_state_txt),
  paidOn: textOf(row.ob_pay_date_txt),
})

/** For orders of goods, or of redeem codes. */
export const statementsPage = (app: 'seller_bill' | 'seller_vr_bill', page: number) =>
  sellerRequest(`${app}/list`, {}, { method: 'GET', page, pageSize: 20, read: listOf('bill_list', readStatement) })
