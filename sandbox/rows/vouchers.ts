/*
 * Shapes vouchers and red packets for lists and detail pages, and handles claiming them and
 * redeeming codes. A voucher holds little more than its owner and its template, so value, limit
 * and end are looked up in the template each time; a red packet carries its own terms. Both go
 * through `termFields` and `detailFields` and get their prefix from `prefixed`. `claimVoucher`
 * checks first and then calls `giveVoucher`, which changes the world, as `takeCardCode` does when
 * it uses up a code.
 */
import { day, now } from '../data/random'
import { pictureAddress } from '../frame/addresses'
import { refuse, type Call, type Fields } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import { checkCaptcha } from '../frame/proofs'
import type { Goods, Member, Purpose, RedPacket, Voucher, VoucherTemplate } from '../records'
import type { World } from '../world'
import { yuan } from './amounts'
import { dateText } from './dates'
import { goodsRow, shownVariant } from './goods/goods'
import { classesBelow } from './goods/goodsSearch'

/** What can be claimed. */
export const voucherTemplateRow = (template: VoucherTemplate) => ({
  voucher_t_id: template.id,
  voucher_t_price: template.value / 100,
  voucher_t_limit: yuan(template.from),
  voucher_t_end_date: dateText(template.endsAt),
  voucher_t_end_date_text: dateText(template.endsAt),
})

/** What points buy. */
export const voucherOfferRow = (world: World, template: VoucherTemplate) => ({
  voucher_t_id: template.id,
  voucher_t_price: template.value / 100,
  voucher_t_limit: yuan(template.from),
  voucher_t_end_date: dateText(template.endsAt),
  voucher_t_points: template.points,
  voucher_t_total: template.total,
  voucher_t_giveout: template.given,
  voucher_t_eachlimit: template.each,
  voucher_t_mgradelimit: template.grade ?? 0,
  voucher_t_storename: rowOf(world.stores, template.storeId).name,
  voucher_t_customimg: rowOf(world.stores, template.storeId).logo,
})

/** What a store gives away to whoever asks. */
export const freeVouchers = (world: World, storeId: number): VoucherTemplate[] =>
  world.voucherTemplates.filter((one) => one.storeId === storeId && !one.points && !one.byCode && !one.outletId && one.endsAt > now())

/** Whether a voucher or red packet counts for these goods. */
export const counts = (world: World, { classIds, goodsIds }: Purpose, goods: Goods): boolean =>
  (!classIds || classIds.some((id) => classesBelow(world, id).has(goods.classId))) && (!goodsIds || goodsIds.includes(goods.id))

/** 1 usable, 2 used, 3 expired. */
export const cardState = ({ usedAt }: { usedAt?: number }, endsAt: number): 1 | 2 | 3 => (usedAt ? 2 : endsAt < now() ? 3 : 1)

/**
 * Keyed by what `cardState` returns; a new state needs a text here.
 */
const stateTexts = { 1: '未使用', 2: '已使用', 3: '已过期' }

/**
 * What a voucher template and a red packet have in common, so that one set of methods serves both.
 */
type Terms = Purpose & { value: number; from: number; endsAt: number }

/**
 * `everything` is the text for a card without restrictions. If both lists are set, the classes
 * decide the text, as they do in `detailFields`. The start is not stored but set 60 days before
 * the end, and a `from` of 0 leaves the limit undefined.
 */
const termFields = ({ value, from, endsAt, classIds, goodsIds }: Terms, everything: string) => ({
  price: yuan(value),
  limit: from ? yuan(from) : undefined,
  start_date_text: dateText(endsAt - 60 * day),
  end_date_text: dateText(endsAt),
  usetype_text: classIds ? '仅限指定分类商品' : goodsIds ? '仅限指定商品' : everything,
})

/** What only the page of a card tells. */
const detailFields = (world: World, card: { usedAt?: number }, { classIds, goodsIds, endsAt }: Terms) => ({
  state_text: stateTexts[cardState(card, endsAt)],
  usetype: classIds ? 2 : goodsIds ? 3 : 1,
  useinfo: classIds
    ? classIds.map((id) => ({ gc_id: id, gc_name: rowOf(world.goodsClasses, id).name }))
    : (goodsIds ?? []).map((id) => {
        // Goods have no row of their own: the variant that stands for them supplies name, picture
        // and price.
        const { goods_id, goods_name, goods_image_url, goods_price } = goodsRow(world, shownVariant(world, rowOf(world.goods, id)))
        return { goods_id, goods_name, goods_image_url, goods_promotion_price: goods_price }
      }),
})

/**
 * With "voucher", `{ id: 7 }` becomes `{ voucher_id: 7 }`. Only the outer names change; nested
 * objects keep theirs.
 */
const prefixed = (prefix: string, fields: object) =>
  Object.fromEntries(Object.entries(fields).map(([name, value]) => [`${prefix}_${name}`, value as unknown]))

/**
 * Since the terms come from the template, a change there shows in every voucher already given from
 * it.
 */
const voucherTerms = (world: World, { templateId }: Voucher) => {
  const template = rowOf(world.voucherTemplates, templateId)
  const store = rowOf(world.stores, template.storeId)
  return { template, store, fields: termFields(template, `${store.name}全店通用`) }
}

export function voucherRow(world: World, voucher: Voucher) {
  const { template, store, fields } = voucherTerms(world, voucher)
  // The picture's name starts with `voucher_t`, so it is added outside `prefixed`.
  return { ...prefixed('voucher', { id: voucher.id, state: cardState(voucher, template.endsAt), ...fields }), voucher_t_customimg: store.logo }
}

export function voucherDetail(world: World, voucher: Voucher) {
  const { template, fields } = voucherTerms(world, voucher)
  // The voucher tells whether it was used, the template when it ends. The code is 18 digits long:
  // a 7, then the id filled up with zeros to 17.
  return prefixed('voucher', { code: `7${String(voucher.id).padStart(17, '0')}`, ...fields, ...detailFields(world, voucher, template) })
}

const everything = '全平台通用'

export const redPacketRow = (packet: RedPacket) =>
  prefixed('rpacket', {
    id: packet.id,
    state: cardState(packet, packet.endsAt),
    ...termFields(packet, everything),
    customimg_url: pictureAddress('rose', packet.id),
  })

/**
 * The packet is passed twice because it is both the card and its own terms. Its code begins with
 * 3, so it differs from that of a voucher with the same id.
 */
export const redPacketDetail = (world: World, packet: RedPacket) =>
  prefixed('rpacket', { code: `3${String(packet.id).padStart(17, '0')}`, ...termFields(packet, everything), ...detailFields(world, packet, packet) })

/** How many usable store vouchers and red packets the member holds, as the asset summary says it. */
export const cardSums = (world: World, { id }: Member) => ({
  voucher: world.vouchers.filter((one) => {
    // Vouchers of an outlet are not counted here, even when they are usable.
    const { endsAt, outletId } = rowOf(world.voucherTemplates, one.templateId)
    return one.memberId === id && !outletId && cardState(one, endsAt) === 1
  }).length,
  redpacket: world.redPackets.filter((one) => one.memberId === id && cardState(one, one.endsAt) === 1).length,
})

/**
 * Checks nothing: limits, dates and stock are up to the caller. The count and the new voucher
 * belong together, as `claimVoucher` compares `given` with `total`.
 */
export function giveVoucher(world: World, member: Member, templateId: number): void {
  rowOf(world.voucherTemplates, templateId).given++
  world.vouchers.push({ id: nextId(world.vouchers), memberId: member.id, templateId })
}

/** A free voucher of a store, or of an outlet. */
export function claimVoucher({ world, data, member }: Call) {
  const template = rowOf(world.voucherTemplates, data.tid, '代金券不存在')
  // The checks have no else, so they rely on `refuse` throwing. Vouchers for points or by code are
  // turned away even if their id is sent directly.
  if (template.points || template.byCode || template.endsAt < now()) refuse('代金券不可领取')
  if (template.given >= template.total) refuse('代金券已领完')
  const owned = world.vouchers.filter((one) => one.memberId === member.id && one.templateId === template.id)
  // An `each` of 0 means no limit per member; with 1, the second claim is refused. Used and
  // expired vouchers count as well.
  if (template.each && owned.length >= template.each) refuse('该代金券您已领取过')
  giveVoucher(world, member, template.id)
}

/** A code serves once, and only along with the text of the captcha. */
export function takeCardCode(world: World, data: Fields, kind: 'templateId' | 'redPacket') {
  checkCaptcha(world, data.codekey, data.captcha)
  // The card must also be of the kind asked for, so a code for a red packet is not used up where a
  // voucher is expected.
  const place = world.cardCodes.findIndex((card) => card.code === data.pwd_code && card[kind])
  if (place < 0) refuse('卡密无效或已被领取')
  // Taking the card out of the list is what makes the code serve once. The caller has to hand out
  // what it stands for, as the code is gone by then.
  return world.cardCodes.splice(place, 1)[0]!
}
