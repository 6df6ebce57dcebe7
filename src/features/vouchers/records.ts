import { numberOf, textOf, type Fields } from '@/common/fields'
import { priceText } from '@/common/money'

export interface Voucher {
  id: string
  value: string
  from: string
  until: string
  /** The most that one member may have; 0 for any number. */
  each: number
}

export const readVoucher = (row: Fields): Voucher => ({
  id: textOf(row.voucher_t_id),
  value: priceText(textOf(row.voucher_t_price)),
  from: priceText(textOf(row.voucher_t_limit)),
  until: textOf(row.voucher_t_end_date_text) || textOf(row.voucher_t_end_date),
  each: numberOf(row.voucher_t_eachlimit),
})
