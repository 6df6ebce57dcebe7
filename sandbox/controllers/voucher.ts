/*
 * Lists what `freeVouchers` finds for the store in `store_id`, each shaped by
 * `voucherTemplateRow`.
 */
import type { Controller } from '../frame/controller'
import { freeVouchers, voucherTemplateRow } from '../rows/vouchers'

export default {
  voucher_tpl_list: ({ world, data }) => ({
    voucher_list: freeVouchers(world, Number(data.store_id)).map(voucherTemplateRow),
  }),
} satisfies Controller
