/*
 * Lists a member's vouchers by state, shows one, and adds new ones by card code or for free.
 * Reading starts from world.vouchers, narrowed to the member's own.
 */
import { list, page, type Call, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { latestFirst } from '../rows/sorting'
import { cardState, claimVoucher, giveVoucher, takeCardCode, voucherDetail, voucherRow } from '../rows/vouchers'

/** The member's vouchers of one state: those of outlets, or those of stores. */
function ownVouchers({ world, member, data }: Call, ofOutlets: boolean) {
  // The state is worked out from the voucher and the end of its template. A missing voucher_state
  // becomes NaN, which equals nothing, so the list is empty.
  const found = world.vouchers.filter((voucher) => {
    const { endsAt, outletId } = rowOf(world.voucherTemplates, voucher.templateId)
    return voucher.memberId === member.id && Boolean(outletId) === ofOutlets && cardState(voucher, endsAt) === Number(data.voucher_state)
  })
  const { rows, more } = page(latestFirst(world, found), data)
  return list({ voucher_list: rows.map((voucher) => voucherRow(world, voucher)) }, more)
}

export default {
  voucher_list: (call) => ownVouchers(call, false),
  chain_voucher_list: (call) => ownVouchers(call, true),
  voucher_info({ world, member, data }) {
    const own = world.vouchers.filter((one) => one.memberId === member.id)
    return { voucher_info: voucherDetail(world, rowOf(own, data.voucher_id, '代金券不存在')) }
  },
  voucher_pwex({ world, member, data }) {
    // The code is taken first, as an argument, so a refused code gives no voucher.
    giveVoucher(world, member, takeCardCode(world, data, 'templateId').templateId!)
  },
  voucher_freeex: claimVoucher,
} satisfies Controller
