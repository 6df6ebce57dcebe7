import { rowOf } from '../frame/lookup'
import type { VoucherTemplate } from '../records'
import type { World } from '../world'
import { yuan } from './amounts'
import { dateText } from './dates'

export const voucherTemplateRow = (world: World, template: VoucherTemplate) => ({
  voucher_t_id: template.id,
  voucher_t_price: template.value / 100,
  voucher_t_limit: yuan(template.from),
  voucher_t_end_date: dateText(template.endsAt),
  voucher_t_end_date_text: dateText(template.endsAt),
  voucher_t_points: template.points,
  voucher_t_total: template.total,
  voucher_t_giveout: template.given,
  voucher_t_eachlimit: template.each,
  voucher_t_storename: rowOf(world.stores, template.storeId).name,
})
