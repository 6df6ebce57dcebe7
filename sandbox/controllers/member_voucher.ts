import { now } from '../data/random'
import { list, page, refuse, type Call, type Controller } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import type { Member } from '../records'
import { cardState, takeCardCode, voucherRow } from '../rows/vouchers'
import type { World } from '../world'

/** The member's vouchers of one state, the latest first: those of outlets, or those of stores. */
function ownVouchers({ world, member, data }: Call, ofOutlets: boolean) {
  const found = world.vouchers.filter((voucher) => {
    const { endsAt, outletId } = rowOf(world.voucherTemplates, voucher.templateId)
    return voucher.memberId === member.id && Boolean(outletId) === ofOutlets && cardState(voucher, endsAt) === Number(data.voucher_state)
  })
  const { rows, more } = page(found.toReversed(), data)
  return list({ voucher_list: rows.map((voucher) => voucherRow(world, voucher)) }, more)
}

function give(world: World, member: Member, templateId: number): void {
  rowOf(world.voucherTemplates, templateId).given++
  world.vouchers.push({ id: nextId(world.vouchers), memberId: member.id, templateId })
}

export default {
  voucher_list: (call) => ownVouchers(call, false),
  chain_voucher_list: (call) => ownVouchers(call, true),
  voucher_info({ world, member, data }) {
    const own = world.vouchers.filter((one) => one.memberId === member.id)
    return { voucher_info: voucherRow(world, rowOf(own, data.voucher_id, '代金券不存在')) }
  },
  voucher_pwex({ world, member, data }) {
    give(world, member, takeCardCode(world, data, 'templateId').templateId!)
    return 1
  },
  voucher_freeex({ world, data, member }) {
    const template = rowOf(world.voucherTemplates, data.tid, '代金券不存在')
    if (template.points || template.byCode || template.endsAt < now()) refuse('代金券不可领取')
    if (template.given >= template.total) refuse('代金券已领完')
    const owned = world.vouchers.filter((one) => one.memberId === member.id && one.templateId === template.id)
    if (template.each && owned.length >= template.each) refuse('该代金券您已领取过')
    give(world, member, template.id)
    return 1
  },
} satisfies Controller
