import { now } from '../data/random'
import { refuse } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import type { Goods, Member, ShopGoods } from '../records'
import type { World } from '../world'
import { goodsRow, shownVariant } from './goods/goods'

/** The member whose micro-shop this is, as long as he may keep one. */
export function shopOwner(world: World, memberId: string | undefined): Member {
  const promoter = world.promoters.find((one) => one.memberId === Number(memberId))
  if (promoter?.state !== 'approved' || !promoter.hasShop) refuse('小店不存在')
  return rowOf(world.members, promoter.memberId)
}

/** What stands in a micro-shop and can be bought, the latest first. */
export const goodsOfShop = (world: World, { id: owner }: Member): ShopGoods[] =>
  world.shopGoods
    .filter(({ memberId, goodsId, removed }) => memberId === owner && !removed && !rowOf(world.goods, goodsId).away)
    .sort((one, other) => other.addedAt - one.addedAt || other.id - one.id)

/** A row of the lists of a micro-shop's goods. */
export function shopGoodsRow(world: World, { id, memberId, goodsId, isRecommended }: ShopGoods) {
  const row = goodsRow(world, shownVariant(world, rowOf(world.goods, goodsId)))
  return { ...row, sale_count: row.goods_salenum, jfx_id: id, member_id: memberId, jfx_goods_up: Number(isRecommended) }
}

/** What was there before comes back with its old links. */
export function addToShop(world: World, { id: memberId }: Member, { id: goodsId }: Goods): void {
  const known = world.shopGoods.find((one) => one.memberId === memberId && one.goodsId === goodsId)
  if (known && !known.removed) refuse('该商品已在小店中')
  if (known) Object.assign(known, { removed: false, isRecommended: false, addedAt: now() })
  else world.shopGoods.push({ id: nextId(world.shopGoods), memberId, goodsId, isRecommended: false, addedAt: now() })
}
