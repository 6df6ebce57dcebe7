import { now } from '../../data/random'
import { refuse } from '../../frame/controller'
import { rowOf } from '../../frame/lookup'
import type { Goods, GoodsVariant, GroupBuy, Offer } from '../../records'
import type { World } from '../../world'
import { share, yuan } from '../amounts'

/** The price cut that runs now. */
export const offerOf = (goods: Goods): Offer | undefined => (goods.offer && goods.offer.endsAt > now() ? goods.offer : undefined)

/** The "拼团" that runs now. */
export const runningGroupBuy = ({ groupBuy }: Goods): GroupBuy | undefined => (groupBuy && groupBuy.endsAt > now() ? groupBuy : undefined)

/** What one piece costs when so many are bought at once, outside a "拼团". */
export function priceOf(goods: Goods, variant: GoodsVariant, quantity = 1): number {
  const offer = offerOf(goods)
  if (offer && quantity >= offer.atLeast) return share(variant.price, offer.percent)
  const batch = goods.batches?.findLast((one) => quantity >= one.from)
  return share(variant.price, batch?.percent ?? 100)
}

/** So many of a variant can be bought at once. */
export function checkQuantity(goods: Goods, variant: GoodsVariant, quantity: number): void {
  const most = offerOf(goods)?.atMost
  if (!(quantity >= 1)) refuse('参数错误')
  if (quantity > variant.stock) refuse(`${goods.name} 库存不足`)
  if (most && quantity > most) refuse(`${goods.name} 最多限购${most}件`)
}

/** The goods that a variant belongs to. */
export const goodsOf = (world: World, variantId: number): Goods => rowOf(world.goods, rowOf(world.variants, variantId).goodsId)

/** The chosen values in words: "10公分 常规土球". */
export const specificationText = (goods: Goods, variant: GoodsVariant): string =>
  goods.specifications.flatMap(({ values }) => values.filter(({ id }) => variant.valueIds.includes(id)).map(({ name }) => name)).join(' ')

/** A row of the goods lists. */
export function goodsRow(world: World, variant: GoodsVariant) {
  const goods = rowOf(world.goods, variant.goodsId)
  const store = rowOf(world.stores, goods.storeId)
  const offer = offerOf(goods)
  return {
    goods_id: variant.id,
    goods_name: goods.name,
    goods_jingle: goods.jingle,
    goods_price: yuan(offer ? share(variant.price, offer.percent) : variant.price),
    goods_image_url: variant.pictures[0] ?? '',
    goods_salenum: variant.sold,
    is_own_mall: Number(store.ownMall),
    store_id: store.id,
    store_name: store.name,
    sole_flag: offer?.type === 'sole' ? 'yes' : null,
    group_flag: offer?.type === 'groupbuy' ? 'yes' : null,
    xianshi_flag: offer?.type === 'xianshi' ? 'yes' : null,
    is_virtual: Number(Boolean(goods.redeem)),
    is_presell: Number(Boolean(goods.sentFrom)),
    is_fcode: Number(Boolean(goods.buyCodes)),
    have_gift: Number(Boolean(goods.gifts)),
  }
}

/** What cart, checkout and orders say of something bought; `price` is for one piece. */
export function boughtRow(world: World, variant: GoodsVariant, quantity: number, price: number) {
  const goods = rowOf(world.goods, variant.goodsId)
  return {
    goods_id: String(variant.id),
    goods_name: goods.name,
    goods_image_url: variant.pictures[0],
    goods_spec: specificationText(goods, variant),
    goods_price: yuan(price),
    goods_num: String(quantity),
  }
}

export const giftRows = (world: World, { gifts = [] }: Goods) =>
  gifts.map(({ variantId, quantity }) => ({
    gift_goodsid: variantId,
    gift_goodsname: goodsOf(world, variantId).name,
    gift_amount: quantity,
  }))

/** The variant that stands for its goods in a list: the first that can be bought. */
export function shownVariant(world: World, goods: Goods): GoodsVariant {
  const own = world.variants.filter((variant) => variant.goodsId === goods.id)
  return own.find((variant) => variant.stock > 0) ?? own[0]!
}
