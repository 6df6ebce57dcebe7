import { now } from '../data/random'
import { refuse, type Controller } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'

export default {
  voucher_freeex({ world, data, member }) {
    const template = rowOf(world.voucherTemplates, data.tid, '代金券不存在')
    if (template.points || template.endsAt < now()) refuse('代金券不可领取')
    if (template.given >= template.total) refuse('代金券已领完')
    const owned = world.vouchers.filter((one) => one.memberId === member.id && one.templateId === template.id)
    if (template.each && owned.length >= template.each) refuse('该代金券您已领取过')
    template.given++
    world.vouchers.push({ id: nextId(world.vouchers), memberId: member.id, templateId: template.id })
    return 1
  },
} satisfies Controller
