import type { Fields } from '../../frame/controller'
import type { Goods, GoodsClass } from '../../records'
import type { World } from '../../world'
import { goodsRow, shownVariant } from './goods'

/** A class with all classes below it. */
export function classesBelow(world: World, id: number): Set<number> {
  const ids = new Set([id])
  // Parents stand before their children.
  for (const one of world.goodsClasses) if (ids.has(one.parentId)) ids.add(one.id)
  return ids
}

/** The class and the classes above it. */
export function classesAbove(world: World, id: number): GoodsClass[] {
  const found = world.goodsClasses.find((one) => one.id === id)
  return found ? [found, ...classesAbove(world, found.parentId)] : []
}
export const classNames = (world: World, id: number): string[] => classesAbove(world, id).map(({ name }) => name)

/** Goods that every word of the keyword fits; those named so first. Without any, those of a class that the keyword names. */
export function searchGoods(world: World, goods: Goods[], keyword: string): Goods[] {
  const words = keyword.trim().split(/\s+/)
  const exact = goods.filter((one) => {
    const brand = world.brands.find(({ id }) => id === one.brandId)?.name
    const text = [one.name, one.jingle, brand, ...classNames(world, one.classId)].join(' ')
    return words.every((word) => text.includes(word))
  })
  const isNamedSo = (one: Goods) => words.every((word) => one.name.includes(word))
  exact.sort((a, b) => Number(isNamedSo(b)) - Number(isNamedSo(a)))
  return exact.length ? exact : goods.filter((one) => classNames(world, one.classId).some((name) => keyword.includes(name)))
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
    .filter((one) => !one.away)
    .map((one) => ({ goods: one, row: goodsRow(world, shownVariant(world, one)) }))
    .filter(({ row }) => Number(row.goods_price) >= Number(price_from ?? 0) && Number(row.goods_price) <= Number(price_to ?? Infinity))
  if (by) found.sort((a, b) => (weights[by](a) - weights[by](b)) * (ascending ? 1 : -1))
  return found.map(({ row }) => row)
}
