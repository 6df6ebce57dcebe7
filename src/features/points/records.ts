import { fieldsOf, neededFields, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { priceText } from '@/common/money'

/** The back end names the same fields `voucher_t_…` and `rpacket_t_…`. */
export type OfferKind = 'voucher' | 'rpacket'

/** A store's voucher or a red packet of the platform that points buy. Amounts are yuan, in the back end's words. */
export type Offer = ReturnType<typeof readOffer>

/** "12.8" counts as 12; what begins with no digit is no number. */
export const wholeOf = (text: string): number => parseInt(text, 10)

/** How much of it is gone, in percent: "33.33". */
export function goneShare({ given, total }: Pick<Offer, 'given' | 'total'>): string {
  const share = ((Number(given) / Number(total)) * 10000) / 100
  // Of none there is nothing left.
  return Number.isFinite(share) ? share.toFixed(2) : '100.00'
}

export const isGone = ({ given, total }: Pick<Offer, 'given' | 'total'>): boolean => !(wholeOf(given) < wholeOf(total))

export function readOffer(row: Fields, kind: OfferKind) {
  const field = (name: string) => textOf(row[`${kind}_t_${name}`])
  return {
    kind,
    id: field('id'),
    title: field('title'),
    picture: field('customimg') || field('customimg_url'),
    /** Who issues a voucher. */
    store: field('storename'),
    value: field('price'),
    from: field('limit'),
    until: field('end_date') || field('end_date_text'),
    points: field('points'),
    given: field('giveout'),
    total: field('total'),
    /** The lowest member grade that may have it. */
    grade: field('mgradelimit'),
    /** The most for one member. */
    each: field('eachlimit'),
    /** In words, how it is had. */
    way: field('gettype_text'),
  }
}

export const readOffers = (rows: unknown, kind: OfferKind): Offer[] => rowsOf(rows).map((row) => readOffer(row, kind))

export type MemberPoints = NonNullable<ReturnType<typeof readMemberPoints>>

export const readMemberPoints = (value: unknown) => {
  const row = fieldsOf(value)
  if (!Object.keys(row).length) return undefined
  return {
    name: textOf(row.user_name),
    picture: textOf(row.avatar),
    grade: textOf(row.level),
    experience: textOf(row.member_exppoints),
    points: textOf(row.member_points),
  }
}

/** What keeps a member from having it; empty when nothing does. What isn't known yet is left to the back end. */
export function refusalOf(offer: Offer, member?: Pick<MemberPoints, 'points' | 'grade'>): string {
  const name = offer.kind === 'voucher' ? '代金券' : '红包'
  if (isGone(offer)) return `${name}已兑换完`
  if (member && wholeOf(offer.points) > wholeOf(member.points)) return `您的积分不足，暂时不能兑换该${name}`
  if (member && wholeOf(offer.grade) > wholeOf(member.grade)) return `您的会员级别不够，暂时不能兑换该${name}`
  return ''
}

/** The question before it is had. `claims` for a page that gives red packets away, most of them free. */
export function questionOf({ kind, value, from, until, points, each, store }: Offer, claims = false) {
  const [short, long] = kind === 'voucher' ? ['优惠券', `店铺(${store})${value}元店铺代金券`] : ['红包券', `${value}元平台红包`]
  const price = !claims || wholeOf(points) > 0 ? `，这将花费您${points}积分` : ''
  const quota = wholeOf(each) > 0 ? `${each}张` : '不限量'
  return {
    title: claims ? '领取红包' : '兑换代金券',
    text: `您将${claims ? '领取' : '兑换'}${value}元${short}一张${price}`,
    terms: `${long}，消费满${from}元减${value}元，有效期至${until},每个ID限领取:${quota}`,
    confirmText: claims ? '领取' : '兑换',
  }
}

/** What stands on a tile. */
export type Gift = ReturnType<typeof readGift>

export const readGift = (row: Fields) => ({
  id: textOf(row.pgoods_id),
  name: textOf(row.pgoods_name),
  picture: textOf(row.pgoods_image),
  points: textOf(row.pgoods_points),
  /** What it costs elsewhere. */
  price: priceText(textOf(row.pgoods_price)),
})

export function readGiftDetail(datas: unknown) {
  const { pgoods_info, pointcart_count } = fieldsOf(datas)
  const row = neededFields(pgoods_info)
  return {
    ...readGift(row),
    picture: textOf(row.pgoods_image_max),
    stock: textOf(row.pgoods_storage),
    /** HTML. */
    description: textOf(row.pgoods_body),
    number: textOf(row.pgoods_serial),
    addedAt: textOf(row.pgoods_add_time),
    views: textOf(row.pgoods_view),
    /** How many gifts the exchange cart holds. */
    inCart: numberOf(pointcart_count),
  }
}

/** Somebody has taken a gift. */
export const readGiftTaken = (row: Fields) => ({
  name: textOf(row.member_name),
  picture: textOf(row.member_avatar),
  time: textOf(row.point_addtime),
  quantity: textOf(row.point_goodsnum),
})
