import type { Controller } from '../frame/controller'
import { voucherTemplateRow } from '../rows/vouchers'

export default {
  voucher_tpl_list: ({ world, data }) => ({
    voucher_list: world.voucherTemplates
      .filter((one) => one.storeId === Number(data.store_id) && !one.byCode && !one.outletId && (data.gettype !== 'free' || !one.points))
      .map((one) => voucherTemplateRow(world, one)),
  }),
} satisfies Controller
