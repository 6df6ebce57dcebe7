import type { Fields } from '../frame/controller'
import type { Goods } from '../records'
import type { World } from '../world'
import { goodsRow, shownVariant } from './goods'

/** A class with all classes below it. */
export function classesBelow(world: World, id: number): Set<number> {
  const ids = new Set([id])
  // Parents stand before their children.
  for (const one of world.goodsClasses) if (ids.has(one.parentId)) ids.add(one.id)
  return ids
}

/** The class and the classes above it, in words. */
function classNames(world: World, id: number): string[] {
  const found = world.goodsClasses.find((one) => one.id === id)
  return found ? [found.name, ...classNames(world, found.parentId)] : []
}

/** Every word of the keyword must fit the goods, its class or its brand. */
export function fitsKeyword(world: World, goods: Goods, keyword: string): boolean {
  const names = classNames(world, goods.classId)
  const text = [goods.name, goods.jingle, world.brands.find((brand) => brand.id === goods.brandId)?.name, ...names].join(' ')
  return keyword.split(/\s+/).every((word) => text.includes(word) || names.some((name) => word.includes(name)))
}

const weights = {
  sold: ({ row }: Found) => row.goods_salenum,
  price: ({ row }: Found) => Number(row.goods_price),
  popular: ({ goods }: Found) => goods.popularity,
  new: ({ goods }: Found) => goods.addedAt,
}
interface Found {
  goods: Goods
  row: ReturnType<typeof goodsRow>
}
export type GoodsOrder = keyof typeof weights

/** The rows of a goods list: what is on sale within the prices asked for, in the order asked for. */
export function goodsRows(world: World, goods: Goods[], { price_from, price_to }: Fields, by?: GoodsOrder, ascending = false) {
  const found = goods
    .filter((one) => !one.removed)
    .map((one) => ({ goods: one, row: goodsRow(world, shownVariant(world, one)) }))
    .filter(({ row }) => Number(row.goods_price) >= Number(price_from ?? 0) && Number(row.goods_price) <= Number(price_to ?? Infinity))
  if (by) found.sort((a, b) => (weights[by](a) - weights[by](b)) * (ascending ? 1 : -1))
  return found.map(({ row }) => row)
}
