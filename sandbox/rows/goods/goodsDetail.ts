/*
 * Builds the record of a goods page from one variant, its goods and its store. goodsDetail looks
 * up the rows and spreads the results of small helpers for offer, batch prices, "拼团" and
 * specifications into goods_info. Each of these helpers answers with a short form when its subject
 * is missing, so one field tells whether the rest is there. Prices are reckoned in cents and
 * turned into yuan on the way out.
 */
import { now } from '../../data/random'
import { only, rowOf } from '../../frame/lookup'
import type { Goods, GoodsVariant, Member, Store } from '../../records'
import type { World } from '../../world'
import { share, yuan } from '../amounts'
import { giftRows, goodsRow, offerOf, priceOf, runningGroupBuy, shownVariant } from './goods'
import { areaText } from '../regions'
import { evaluateInfo, reviewRow, reviewsOf } from './reviews'
import { storeInfo } from '../stores'
import { freeVouchers } from '../vouchers'

/**
 * Gives the text "1" or "0". Even an empty list counts as "1"; undefined, null and 0 give "0".
 */
const flag = (value: unknown) => String(Number(Boolean(value)))

function offerFields(goods: Goods, variant: GoodsVariant) {
  const offer = offerOf(goods)
  if (!offer) return { promotion_type: '' }
  // For 10000 cents at 80 percent the price is 8000 and down_price 2000. It is given even when the
  // offer needs several pieces, whereas goods_promotion_price comes from priceOf for one piece and
  // then leaves the offer out.
  const price = share(variant.price, offer.percent)
  return {
    promotion_type: offer.type,
    promotion_price: yuan(price),
    title: offer.title,
    down_price: yuan(variant.price - price),
    lower_limit: offer.atLeast,
    explain: offer.atLeast ? '优惠数量有限' : '',
    upper_limit: offer.atMost,
    remark: offer.atMost ? '先到先得' : '',
    hdtime: offer.endsAt,
  }
}

function batchFields({ batches }: Goods, variant: GoodsVariant) {
  if (!batches) return { is_batch: 0 }
  return {
    is_batch: 1,
    batch_price: batches.map(({ from, percent }, place) => {
      // Relies on batches standing in rising order of `from`, as priceOf does with findLast. Steps
      // from 1, 10 and 50 read "1-9件", "10-49件" and "≥50件", since the last has no next.
      const next = batches[place + 1]
      return { batch: next ? `${from}-${next.from - 1}件` : `≥${from}件`, price: yuan(share(variant.price, percent)) }
    }),
  }
}

function groupBuyFields(goods: Goods, variant: GoodsVariant) {
  const groupBuy = runningGroupBuy(goods)
  if (!groupBuy) return { pintuan_promotion: '0' }
  // The "拼团" price starts from the variant's usual price, so a price cut that runs as well doesn't
  // lower it further. pintuan_end_time is the seconds left, while hdtime of an offer is a point in
  // time.
  return {
    pintuan_promotion: '1',
    pintuan_price: yuan(share(variant.price, groupBuy.percent)),
    pintuan_goods_price: yuan(variant.price),
    pintuan_min_num: groupBuy.people,
    pintuan_end_time: groupBuy.endsAt - now(),
  }
}

function specificationFields({ specifications }: Goods, variant: GoodsVariant) {
  if (!specifications.length) return { spec_name: null, spec_value: null, goods_spec: null }
  // The values of all specifications go into one list, so their ids must be unique across the
  // goods: goods_spec picks by id alone those that belong to this variant.
  const values = specifications.flatMap((one) => one.values)
  return {
    spec_name: Object.fromEntries(specifications.map(({ id, name }) => [id, name])),
    spec_value: Object.fromEntries(specifications.map((one) => [one.id, Object.fromEntries(one.values.map(({ id, name }) => [id, name]))])),
    goods_spec: Object.fromEntries(values.filter(({ id }) => variant.valueIds.includes(id)).map(({ id, name }) => [id, name])),
  }
}

/**
 * Sorted as numbers and on a copy: the ids 12 and 5 give "5|12" in whatever order they are stored,
 * and the variant's own list stays as it was.
 */
const variantKey = ({ valueIds }: GoodsVariant) => [...valueIds].sort((one, other) => one - other).join('|')

/** Stock and freight of a variant in a region; nobody delivers to the highlands. */
export function deliveryTo(world: World, variant: GoodsVariant, store: Store, areaId: number) {
  // A prefix test on the decimal digits, so 54 and 540100 both match; the 0 that goodsDetail
  // passes doesn't.
  const tooFar = String(areaId).startsWith('54')
  const free = store.freeFrom ? `，满${yuan(store.freeFrom)}元包邮` : ''
  return {
    area_name: areaText(world, areaId) || '全国',
    if_store: variant.stock > 0 && !tooFar,
    if_store_cn: tooFar ? '该地区暂不配送' : variant.stock > 0 ? '有货' : '无货',
    content: tooFar ? '' : store.freight ? `运费：￥${yuan(store.freight)}${free}` : '免运费',
  }
}

/**
 * An empty object adds no field when spread, so a rule without a gift has no picture.
 */
const giftPicture = (world: World, variantId: number | undefined) =>
  variantId ? { goods_image_url: rowOf(world.variants, variantId).pictures[0] } : {}

/** The whole record of a goods page. */
export function goodsDetail(world: World, variant: GoodsVariant, visitor: Member | undefined) {
  const goods = rowOf(world.goods, variant.goodsId)
  const store = rowOf(world.stores, goods.storeId)
  const own = world.variants.filter((one) => one.goodsId === goods.id)
  const reviews = reviewsOf(world, goods.id)
  const others = world.goods.filter((one) => one.storeId === store.id && one.id !== goods.id && !one.away)
  return {
    goods_info: {
      goods_id: variant.id,
      goods_name: goods.name,
      goods_jingle: goods.jingle,
      goods_price: yuan(variant.price),
      goods_marketprice: yuan(variant.marketPrice),
      goods_promotion_price: yuan(priceOf(goods, variant)),
      goods_salenum: variant.sold,
      goods_unit: '件',
      goods_storage: String(variant.stock),
      evaluation_count: reviews.length,
      cart: flag(!goods.redeem && !goods.buyCodes && !goods.sentFrom),
      is_virtual: flag(goods.redeem),
      virtual_indate: goods.redeem?.validUntil,
      virtual_limit: goods.redeem?.limit,
      is_presell: flag(goods.sentFrom),
      presell_deliverdate: goods.sentFrom,
      is_fcode: flag(goods.buyCodes),
      is_chain: flag(goods.outletIds),
      is_member_price: '0',
      contractlist: world.commitments
        .filter(({ id }) => goods.commitmentIds.includes(id))
        .map(({ name, picture }) => ({ cti_name: name, cti_icon_url_60: picture })),
      ...offerFields(goods, variant),
      ...batchFields(goods, variant),
      ...groupBuyFields(goods, variant),
      ...specificationFields(goods, variant),
    },
    goods_image: variant.pictures.join(','),
    video_path: goods.video,
    spec_list: Object.fromEntries(own.map((one) => [variantKey(one), one.id])),
    store_info: only(storeInfo(store), 'store_id', 'store_name', 'is_own_mall', 'default_im', 'store_credit'),
    goods_hair_info: deliveryTo(world, variant, store, 0),
    mansong_info: store.fullGifts.length
      ? { rules: store.fullGifts.map(({ from, off, giftVariantId }) => ({ price: from / 100, discount: off / 100, ...giftPicture(world, giftVariantId) })) }
      : null,
    gift_array: giftRows(world, goods),
    voucher: freeVouchers(world, store.id).length > 0,
    goods_evaluate_info: evaluateInfo(reviews),
    goods_eval_list: reviews.slice(0, 2).map((review) => reviewRow(world, review)),
    goods_commend_list: others.slice(0, 8).map((one) => {
      // goodsRow has already taken a running offer off goods_price, so it can serve as the
      // promotion price here.
      const row = goodsRow(world, shownVariant(world, one))
      return { ...only(row, 'goods_id', 'goods_image_url', 'goods_name'), goods_promotion_price: row.goods_price }
    }),
    is_favorate: world.favourites.some((one) => one.memberId === visitor?.id && one.goodsId === goods.id) ? 'yes' : null,
  }
}
