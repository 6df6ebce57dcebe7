/*
 * Shows what points can buy and exchanges them for vouchers and red packets. Both exchanges take
 * one path: find the template, count what the member already got from it, let `pay` check the
 * limits and book the points, and only then hand the item over. The gift functions read the shared
 * `giftCart` and add up what its lines cost in points.
 */
import type { Gift, GiftLine } from '../data/gifts'
import { now } from '../data/random'
import { exchangeSort } from '../data/wallet'
import { pictureAddress } from '../frame/addresses'
import { refuse, type Call } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import type { Member, RedPacketTemplate, VoucherTemplate } from '../records'
import type { World } from '../world'
import { yuan } from './amounts'
import { dateText } from './dates'
import { balanceOf, book } from './ledger'
import { giveVoucher } from './vouchers'

/** Every member's; the sandbox has no higher ones. */
const memberGrade = 1

export const memberPoints = (world: World, member: Member) => ({
  user_name: member.name,
  avatar: member.avatar,
  level: memberGrade,
  member_exppoints: '860',
  member_points: String(balanceOf(world, member, 'points')),
})

/**
 * `exchangeVoucher` looks its template up in this list, so a voucher without a points price, or
 * one that has ended, isn't found there.
 */
export const vouchersForPoints = (world: World): VoucherTemplate[] => world.voucherTemplates.filter(({ points, endsAt }) => points && endsAt > now())
export const redPacketsForPoints = (world: World): RedPacketTemplate[] => world.redPacketTemplates.filter(({ points }) => points)

/**
 * `value` counts hundredths: 500 becomes the number 5 here.
 */
const redPacketTerms = (template: RedPacketTemplate) => ({
  rpacket_t_id: template.id,
  rpacket_t_price: template.value / 100,
  rpacket_t_limit: yuan(template.from),
  rpacket_t_giveout: template.given,
  rpacket_t_total: template.total,
  rpacket_t_eachlimit: template.each,
})

/** In the lists of what points buy. */
export const redPacketOfferRow = (template: RedPacketTemplate) => ({
  ...redPacketTerms(template),
  rpacket_t_points: template.points,
  rpacket_t_end_date: dateText(template.endsAt),
  rpacket_t_mgradelimit: template.grade ?? 0,
  rpacket_t_customimg_url: pictureAddress('rose', template.id),
})

/** On the page of its own, which isn't told the price. */
export const redPacketPageRow = (template: RedPacketTemplate) => ({
  ...redPacketTerms(template),
  rpacket_t_title: template.title,
  rpacket_t_end_date_text: dateText(template.endsAt),
  rpacket_t_gettype_text: template.points ? '积分兑换' : '免费领取',
})

/** Takes the points for a voucher or red packet, unless this member can't have it. */
function pay({ world, member }: Call, name: string, { points, given, total, each, grade = 0, value }: VoucherTemplate | RedPacketTemplate, owned: number): string {
  // The checks stand before the booking, so a refused exchange costs no points.
  if (given >= total) refuse(`${name}已兑换完`)
  // An `each` of 0 sets no limit per member.
  if (each && owned >= each) refuse(`每个ID限领取${each}张，您已领取过`)
  if (grade > memberGrade) refuse('您的会员级别不够')
  // The amount is negative because points leave the balance.
  book(world, member, 'points', -points, `兑换${yuan(value)}元${name}`, { sort: exchangeSort })
  return points ? '兑换成功' : '领取成功'
}

export function exchangeVoucher(call: Call): string {
  const { world, member, data } = call
  const template = rowOf(vouchersForPoints(world), data.id, '代金券不存在')
  const owned = world.vouchers.filter((one) => one.memberId === member.id && one.templateId === template.id).length
  const text = pay(call, '代金券', template, owned)
  giveVoucher(world, member, template.id)
  return text
}

export function exchangeRedPacket(call: Call): string {
  const { world, member, data } = call
  // Searches all templates, also those without a points price; `pay` ends such a claim with 领取成功.
  const template = rowOf(world.redPacketTemplates, data.id, '红包不存在')
  const owned = world.redPackets.filter((one) => one.memberId === member.id && one.offerId === template.id).length
  const text = pay(call, '红包', template, owned)
  // Keeps the count that `pay` compares with `total` next time.
  template.given++
  const { value, from, endsAt } = template
  // The packet carries its own value, threshold and end, so later changes to the template don't
  // reach it.
  world.redPackets.push({ id: nextId(world.redPackets), memberId: member.id, offerId: template.id, value, from, endsAt })
  return text
}

export const giftRow = ({ id, name, picture, points, price }: Gift) => ({
  pgoods_id: id,
  pgoods_name: name,
  pgoods_image: picture,
  pgoods_points: points,
  pgoods_price: yuan(price),
})

export const giftLinesOf = (world: World, member: Member | undefined): GiftLine[] => world.giftCart.filter(({ memberId }) => memberId === member?.id)

/**
 * A gift of 500 points taken 3 times comes to 1500.
 */
export const pointsOfLine = (world: World, { giftId, quantity }: GiftLine): number => rowOf(world.gifts, giftId).points * quantity

/**
 * An empty cart costs 0.
 */
export const pointsOfCart = (world: World, member: Member): number =>
  giftLinesOf(world, member).reduce((sum, line) => sum + pointsOfLine(world, line), 0)
