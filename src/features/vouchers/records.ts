import { textOf, type Fields } from '@/common/fields'

export interface Voucher {
  id: string
  value: string
  from: string
  until: string
}

export const readVoucher = (row: Fields): Voucher => ({
  id: textOf(row.voucher_t_id),
  value: textOf(row.voucher_t_price),
  from: textOf(row.voucher_t_limit),
  until: textOf(row.voucher_t_end_date),
})
