/*
 * Finds the exchange level that a sum reaches, and lays out exchange rules for the cart: levels by
 * rule id, and the variants they offer in one shared table that the levels point to by variant id.
 */
import { only, rowOf } from '../../frame/lookup'
import type { ExchangeLevel, ExchangeRule } from '../../records'
import type { World } from '../../world'
import { yuan } from '../amounts'

/**
 * The last match wins, so levels must stand in rising order: with levels from 5000 and 10000, a
 * sum of 7000 gives the first, and 4000 gives undefined.
 */
export const levelFor = ({ levels }: ExchangeRule, sum: number): ExchangeLevel | undefined => levels.findLast(({ from }) => from <= sum)

/**
 * Keys count from 1, not 0.
 */
const byPlace = <Value>(levels: ExchangeLevel[], value: (level: ExchangeLevel) => Value) =>
  Object.fromEntries(levels.map((level, place) => [place + 1, value(level)]))

const levelRow = ({ from, plus, most }: ExchangeLevel) => ({ mincost: yuan(from), plus: yuan(plus), maxcou: most })

/** The rules as the cart needs them. */
export function exchangeDetails(world: World, rules: ExchangeRule[]) {
  // A variant offered by several levels or rules is described once.
  const variantIds = new Set(rules.flatMap(({ levels }) => levels.flatMap(({ items }) => items.map(({ variantId }) => variantId))))
  return {
    cou: Object.fromEntries(
      rules.map(({ id, levels }) => [
        id,
        {
          firstLevel: only(levelRow(levels[0]!), 'mincost', 'plus'),
          levels: byPlace(levels, levelRow),
          levelSkus: byPlace(levels, ({ items }) => Object.fromEntries(items.map(({ variantId, price }) => [variantId, { price: yuan(price) }]))),
        },
      ]),
    ),
    items: Object.fromEntries(
      [...variantIds].map((id) => {
        const { goodsId, price, pictures, stock } = rowOf(world.variants, id)
        return [id, { name: rowOf(world.goods, goodsId).name, price: yuan(price), imgUrl: pictures[0], storage: stock }]
      }),
    ),
  }
}
