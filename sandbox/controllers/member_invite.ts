/*
 * Shows a member's standing as a promoter, takes applications and lists the members they brought
 * in. An application is stored as waiting, and the state found by promoterOf decides both what
 * index reveals and whether join_step accepts another.
 */
import { promoterGroup } from '../data/promoters'
import { list, page, refuse, type Controller } from '../frame/controller'
import type { Promoter } from '../records'
import { membersBelow, promoterOf } from '../rows/promoters'
import { latestFirst } from '../rows/sorting'

/** The numbers by which the client knows them; 0 for who isn't a promoter. */
const states: Record<Promoter['state'], number> = { waiting: 1, approved: 2, refused: 3, dismissed: 4 }

export default {
  index({ world, member }) {
    const promoter = promoterOf(world, member)
    // A dismissed promoter still sees the group, while a waiting or refused one gets neither
    // jfx_show nor group_info.
    const isKnown = promoter?.state === 'approved' || promoter?.state === 'dismissed'
    return {
      invite_info: {
        id: member.id,
        user_name: member.name,
        avatar: member.avatar,
        member_mobile: member.phone,
        member_mobile_bind: member.phone ? 'checked' : null,
        jfx_state: String(promoter ? states[promoter.state] : 0),
        jfx_show: Number(isKnown),
        id_card_bind: Number(world.profiles.some(({ memberId, identity }) => memberId === member.id && identity === 'verified')),
        invite_one: membersBelow(world, member, 1).length,
        group_info: isKnown ? { group_name: promoter.group, is_shop: String(Number(promoter.hasShop)) } : undefined,
      },
    }
  },

  join_step({ world, member, data }) {
    const known = promoterOf(world, member)
    // Only a refused applicant may apply again; waiting, approved and dismissed ones are turned
    // away.
    if (known && known.state !== 'refused') refuse('您已提交过申请，请勿重复提交')
    if (!member.phone) refuse('请先绑定手机号码操作')
    const { bill_user_name: holder, bill_type_number: account, bill_type_code, bill_bank_name = '' } = data
    if (!holder || !account) refuse('请填写完整的收款信息')
    // Anything but "alipay" is taken as a bank account. For Alipay the bank name sent by the
    // client is ignored in favour of a fixed one.
    const type = bill_type_code === 'alipay' ? 'alipay' : 'bank'
    const promoter: Promoter = { memberId: member.id, state: 'waiting', payee: { type, holder, account, bank: type === 'bank' ? bill_bank_name : '支付宝' }, ...promoterGroup }
    // The new application takes the place of the refused one, so the member keeps one record. For
    // a first application known is undefined and the filter removes nothing.
    world.promoters = [...world.promoters.filter((one) => one !== known), promoter]
  },

  new_member({ world, member, data }) {
    // The state field of the request is the level below the member, the same number that index
    // sets to 1 for invite_one.
    const { rows, more } = page(latestFirst(world, membersBelow(world, member, Number(data.state))), data)
    return list({ list: rows.map(({ id, name }) => ({ member_id: id, member_name: name })) }, more)
  },
} satisfies Controller
