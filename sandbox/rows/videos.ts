import { rowOf } from '../frame/lookup'
import type { GoodsVariant, Member, Store } from '../records'
import type { World } from '../world'
import { goodsRow, shownVariant } from './goods/goods'
import { goodsOfStore } from './stores'

/** The store as the video pages name it. */
export const videoStore = (world: World, store: Store, visitor?: Member) => ({
  store_id: store.id,
  store_logo: store.logo,
  store_name: store.name,
  member_id: store.contactId,
  is_favorate: world.favouriteStores.some((one) => one.memberId === visitor?.id && one.storeId === store.id) ? 'checked' : '',
})

/** `price` is what the answer calls it. */
export function videoGoods(world: World, variant: GoodsVariant, price: 'price' | 'goods_price') {
  const { goods_id, goods_image_url, goods_name, goods_price, goods_salenum } = goodsRow(world, variant)
  return { id: goods_id, commonid: variant.goodsId, image_url: goods_image_url, name: goods_name, [price]: goods_price, sale_count: goods_salenum }
}

/** What a store recommends with a video: the goods in it first. */
export function recommended(world: World, store: Store, variantId: number, price: 'price' | 'goods_price') {
  const { goodsId } = rowOf(world.variants, variantId)
  const others = goodsOfStore(world, store).filter(({ id }) => id !== goodsId)
  return [rowOf(world.variants, variantId), ...others.map((goods) => shownVariant(world, goods))].slice(0, 6).map((variant) => videoGoods(world, variant, price))
}
