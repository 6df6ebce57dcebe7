import { fieldsOf, flagOf, idEntriesOf, isGiven, neededFields, numberOf, picturesOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { priceText } from '@/common/money'
import { readCredits } from '@/features/store-front/credits'

/** One goods as its page and the purchase sheet show it: a variant that can be bought. Amounts are texts in yuan. */
export type Goods = ReturnType<typeof readGoods>

type Promotion = NonNullable<ReturnType<typeof readPromotion>>

export interface GroupBuy {
  price: string
  /** The price when bought alone. */
  alonePrice: string
  people: string
  secondsLeft: number
}

export interface Specification {
  id: number
  name: string
  values: SpecificationValue[]
}

interface SpecificationValue {
  id: number
  name: string
  /** This variant has it. */
  current: boolean
}

export type Store = ReturnType<typeof readStore>

export interface Delivery {
  area: string
  stockText: string
  freightText: string
  isPossible: boolean
}

/** What a buyer wrote at one time. */
export interface Remark {
  date: string
  text: string
  thumbnails: string[]
  /** The same pictures, large. */
  pictures: string[]
  /** The seller's answer. */
  answer: string
}

export interface Review extends Remark {
  author: string
  avatar: string
  /** 0 to 5. */
  score: number
  again?: Remark
}

const secondsUntil = (time: unknown): number => (isGiven(time) ? Math.ceil(numberOf(time) - Date.now() / 1000) : 0)

/** "拼团" and the timed kinds are told by a bar with a count-down. */
const labels = new Map<string, { label: string; icon?: string }>([
  ['xianshi', { label: '限时折扣', icon: 'xianshicuxiao' }],
  ['spike', { label: '秒杀', icon: 'miaosha' }],
  ['flash', { label: '闪购', icon: 'weibiaoti-' }],
  ['groupbuy', { label: '团购', icon: 'shijian' }],
  ['sole', { label: '手机专享' }],
  ['member', { label: '会员价' }],
])
export const promotionLabel = (promotion: Promotion | undefined): string => labels.get(promotion?.type ?? '')?.label ?? ''
/** Glyph of a promotion that ends at a time; none for the others. */
export const promotionIcon = (promotion: Promotion | undefined): string | undefined => labels.get(promotion?.type ?? '')?.icon

function readPromotion(info: Fields) {
  const type = textOf(info.promotion_type)
  if (!isGiven(type)) return undefined
  const limit = (value: unknown) => Math.max(0, Math.trunc(numberOf(value)))
  const least = type === 'xianshi' ? limit(info.lower_limit) : 0
  const most = type === 'xianshi' ? 0 : limit(info.upper_limit)
  return {
    /** "xianshi", "spike", "flash", "groupbuy", "sole", "member" or another word of the back end. */
    type,
    price: priceText(textOf(info.promotion_price)),
    title: textOf(info.title),
    reduction: priceText(textOf(info.down_price)),
    /** From so many pieces on the price holds; 0 when it always does. */
    least,
    /** So many may be bought; 0 for any number. */
    most,
    /** "最低2件起，…" or "最多限购5件，…"; empty when any number may be bought. */
    terms: least
      ? `最低${least}件起，${textOf(info.explain)}`
      : most
        ? `最多限购${most}件，${textOf(info.remark)}`
        : '',
    secondsLeft: secondsUntil(info.hdtime),
  }
}

function redeemLimit(info: Fields): number {
  const limit = Math.max(0, Math.trunc(numberOf(info.virtual_limit)))
  const promotionLimit = Math.trunc(numberOf(info.upper_limit))
  return promotionLimit > 0 ? Math.min(limit, promotionLimit) : limit
}

function readSpecifications(info: Fields): Specification[] {
  const chosen = fieldsOf(info.goods_spec)
  const values = fieldsOf(info.spec_value)
  return idEntriesOf(info.spec_name)
    .map(([id, name]) => ({
      id,
      name: textOf(name),
      values: idEntriesOf(values[id]).map(([valueId, value]) => ({ id: valueId, name: textOf(value), current: Boolean(chosen[valueId]) })),
    }))
    .filter((specification) => specification.values.length)
}

/** The values that this variant has. */
export const currentIds = ({ specifications }: Pick<Goods, 'specifications'>) =>
  specifications.flatMap(({ values }) => values.filter((value) => value.current).map(({ id }) => id))

/** Names of the values with these ids, as `"红""大"`. */
export const valueNames = ({ specifications }: Pick<Goods, 'specifications'>, ids: number[]): string =>
  specifications.flatMap(({ values }) => values.filter(({ id }) => ids.includes(id)).map(({ name }) => `"${name}"`)).join('')

/** The variant that has the wanted value and most of the others. */
export function variantWith({ variants }: Pick<Goods, 'variants'>, wanted: number, others: number[]): { id: number; valueIds: number[] } | undefined {
  const fitting = Object.entries(variants)
    .map(([key, id]) => ({ id, valueIds: key.split('|').map(Number) }))
    .filter(({ id, valueIds }) => id && valueIds.includes(wanted))
  const kept = ({ valueIds }: { valueIds: number[] }) => valueIds.filter((id) => others.includes(id)).length
  return fitting.sort((one, other) => kept(other) - kept(one))[0]
}

function readStore(store: Fields) {
  return {
    id: numberOf(store.store_id),
    name: textOf(store.store_name),
    isOwnMall: flagOf(store.is_own_mall),
    /** Member who answers the store's chats; empty where nobody does. */
    contactId: isGiven(store.default_im) ? textOf(store.default_im) : '',
    credits: readCredits(store, ['描述相符', '服务态度', '发货速度']),
  }
}

export const readReview = (row: Fields): Review => ({
  author: textOf(row.geval_frommembername),
  avatar: textOf(row.member_avatar),
  score: numberOf(row.geval_scores),
  date: textOf(row.geval_addtime_date),
  text: textOf(row.geval_content),
  thumbnails: picturesOf(row.geval_image_240),
  pictures: picturesOf(row.geval_image_1024),
  answer: textOf(row.geval_explain),
  again: row.geval_content_again
    ? {
        date: textOf(row.geval_addtime_again_date),
        text: textOf(row.geval_content_again),
        thumbnails: picturesOf(row.geval_image_again_240),
        pictures: picturesOf(row.geval_image_again_1024),
        answer: textOf(row.geval_explain_again),
      }
    : undefined,
})

export function readGoods(datas: unknown) {
  const record = fieldsOf(datas)
  const info = neededFields(record.goods_info)
  const hair = fieldsOf(record.goods_hair_info)
  const promotion = readPromotion(info)
  const groupBuy: GroupBuy | undefined = flagOf(info.pintuan_promotion)
    ? {
        price: priceText(textOf(info.pintuan_price)),
        alonePrice: priceText(textOf(info.pintuan_goods_price)),
        people: textOf(info.pintuan_min_num),
        secondsLeft: numberOf(info.pintuan_end_time),
      }
    : undefined
  return {
    id: numberOf(info.goods_id),
    name: textOf(info.goods_name),
    jingle: textOf(info.goods_jingle),
    price: priceText(textOf(info.goods_price)),
    marketPrice: priceText(textOf(info.goods_marketprice)),
    /** What it costs now, whatever the kind of price. */
    currentPrice: priceText(textOf(info.goods_promotion_price) || promotion?.price || textOf(info.goods_price)),
    stock: Math.trunc(numberOf(info.goods_storage)),
    /** With its unit, where the back end names one. */
    sold: textOf(info.goods_salenum) + textOf(info.goods_unit),
    pictures: picturesOf(record.goods_image),
    video: textOf(record.video_path),
    /** May go into the cart. */
    forCart: flagOf(info.cart),
    /** The member may have a price of their own. */
    hasMemberPrice: flagOf(info.is_member_price),
    promotion,
    groupBuy,
    /** Prices by quantity; they take the place of every other price. */
    batches: flagOf(info.is_batch) ? rowsOf(info.batch_price).map((row) => ({ range: textOf(row.batch), price: priceText(textOf(row.price)) })) : [],
    /** Sold as codes that the store redeems. `limit` is the most for one purchase, 0 for any number. */
    redeem: flagOf(info.is_virtual) ? { validUntil: numberOf(info.virtual_indate), limit: redeemLimit(info) } : undefined,
    /** Sent from this time on. */
    presaleFrom: flagOf(info.is_presell) ? numberOf(info.presell_deliverdate) : undefined,
    needsFCode: flagOf(info.is_fcode),
    atOutlets: flagOf(info.is_chain),
    specifications: readSpecifications(info),
    /** The back end names the values of this variant, if only to say that there are none. */
    hasChoice: Boolean(info.goods_spec),
    /** Variant key to goods id. */
    variants: Object.fromEntries(Object.entries(fieldsOf(record.spec_list)).map(([key, id]) => [key, numberOf(id)])),
    promises: rowsOf(info.contractlist).map((row) => ({ name: textOf(row.cti_name), icon: textOf(row.cti_icon_url_60) })),
    store: readStore(fieldsOf(record.store_info)),
    delivery: {
      area: textOf(hair.area_name),
      stockText: textOf(hair.if_store_cn),
      freightText: textOf(hair.content),
      isPossible: isGiven(hair.if_store),
    },
    fullGifts: rowsOf(fieldsOf(record.mansong_info).rules).map((rule) => ({
      from: priceText(textOf(rule.price)),
      off: numberOf(rule.discount) > 0 ? priceText(textOf(rule.discount)) : '',
      picture: textOf(rule.goods_image_url),
    })),
    gifts: rowsOf(record.gift_array).map((gift) => ({
      goodsId: numberOf(gift.gift_goodsid),
      name: textOf(gift.gift_goodsname),
      quantity: textOf(gift.gift_amount),
    })),
    hasVouchers: isGiven(record.voucher),
    isFavourite: isGiven(record.is_favorate),
    reviewCount: textOf(info.evaluation_count) || '0',
    goodPercent: textOf(fieldsOf(record.goods_evaluate_info).good_percent),
    /** The few reviews that come along. */
    reviews: rowsOf(record.goods_eval_list).map(readReview),
    recommended: rowsOf(record.goods_commend_list).map((row) => ({
      id: numberOf(row.goods_id),
      name: textOf(row.goods_name),
      picture: textOf(row.goods_image_url),
      price: priceText(textOf(row.goods_promotion_price)),
    })),
  }
}
