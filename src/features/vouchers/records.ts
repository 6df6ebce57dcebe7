/*
 * Reads a back-end row into a voucher's texts; `until` falls back to the raw date where its text
 * is empty.
 */
import { textOf, type Fields } from '@/common/fields'
import { priceText } from '@/common/money'

export type Voucher = ReturnType<typeof readVoucher>

export const readVoucher = (row: Fields) => ({
  id: textOf(row.voucher_t_id),
  value: priceText(textOf(row.voucher_t_price)),
  from: priceText(textOf(row.voucher_t_limit)),
  until: textOf(row.voucher_t_end_date_text) || textOf(row.voucher_t_end_date),
})
