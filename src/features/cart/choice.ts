import { toCents } from '@/common/money'
import type { Choice } from '@/features/guest-cart/cartChoice'
import type { Cart, CartLine, CartStore, ExchangeGoods, ExchangeLevel, ExchangeRule } from './records'

/** What the buyer has chosen in the cart, and what follows from it. */

/** Less is there than the buyer wants. */
export const isShort = ({ stock, quantity }: CartLine): boolean => stock < 1 || quantity > stock

export const isChosen = (line: CartLine): boolean => line.isTicked && !isShort(line)

export const linesOf = (stores: CartStore[]): CartLine[] => stores.flatMap(({ lines }) => lines)

/** Everything that can be had is chosen. */
export function areAllChosen(lines: CartLine[]): boolean {
  const available = lines.filter((line) => !isShort(line))
  return available.length > 0 && available.every(isChosen)
}

const sumOf = (lines: CartLine[]) => lines.reduce((sum, { total }) => sum + total, 0)

interface ExchangeOffer extends ExchangeLevel {
  ruleId: number
  goods: ExchangeGoods[]
}

/** The highest level that the amount reaches, with none beneath it missed. */
function reachedLevel({ first, levels }: ExchangeRule, amount: number): ExchangeLevel | undefined {
  if (toCents(first.from) > amount) return undefined
  const missed = levels.findIndex(({ from }) => toCents(from) > amount)
  return levels[(missed < 0 ? levels.length : missed) - 1] ?? first
}

/** What may be added at a lower price to the chosen lines of a store. Lines of several rules count together, for the last one. */
export function exchangeOffer(lines: CartLine[], rules: Cart['exchangeRules']): ExchangeOffer | undefined {
  const counted = lines.filter((line) => line.ruleId > 0 && isChosen(line))
  const ruleId = counted.at(-1)?.ruleId ?? 0
  const rule = rules.get(ruleId)
  const level = rule && reachedLevel(rule, sumOf(counted))
  return level && { ...level, ruleId, goods: rule.goods.get(level.id) ?? [] }
}

/** What was picked and is still offered. */
export function keepOffered(store: CartStore, rules: Cart['exchangeRules']): void {
  const offer = exchangeOffer(store.lines, rules)
  const ids = pickedGoods(store, offer).filter(({ stock }) => stock > 0).map(({ id }) => id)
  store.picked = ids.slice(0, offer?.most || undefined)
}

export const choiceIn = ({ stores }: Cart): Choice => ({
  unticked: linesOf(stores).filter((line) => !line.isTicked).map(({ goodsId }) => goodsId),
  picked: Object.fromEntries(stores.filter(({ picked }) => picked.length).map(({ lines, picked }) => [lines.find(isChosen)?.id, [...picked]])),
})

/** What the buyer had chosen goes over to the cart that was loaded since. */
export function keepChoice(loaded: Cart, { unticked, picked }: Choice): Cart {
  for (const line of linesOf(loaded.stores)) line.isTicked = !unticked.includes(line.goodsId)
  for (const store of loaded.stores) {
    store.picked = store.lines.flatMap(({ id }) => picked[id] ?? [])
    keepOffered(store, loaded.exchangeRules)
    // The back end's total knows nothing of the choice.
    if (store.picked.length || store.lines.some((line) => !line.isTicked)) loaded.sum = ''
  }
  return loaded
}

export const pickedGoods = ({ picked }: CartStore, offer: ExchangeOffer | undefined): ExchangeGoods[] =>
  offer?.goods.filter(({ id }) => picked.includes(id)) ?? []

/** In cents, with what is added at a lower price. */
export function totalOf({ stores, exchangeRules }: Cart): number {
  return stores.reduce((total, store) => {
    const picked = pickedGoods(store, exchangeOffer(store.lines, exchangeRules))
    return total + sumOf(store.lines.filter(isChosen)) + picked.reduce((sum, { price }) => sum + toCents(price), 0)
  }, 0)
}

/** The choice as the checkout takes it: `cartId` "101|2,105|1" and, when something is added, `jjg` "3|2|88". */
export function checkoutQuery({ stores, exchangeRules }: Cart): { cartId: string; jjg?: string } {
  const lines = linesOf(stores).filter(isChosen).map(({ id, quantity }) => `${id}|${quantity}`)
  const added = stores.flatMap((store) => {
    const offer = exchangeOffer(store.lines, exchangeRules)
    return offer ? pickedGoods(store, offer).map(({ id }) => `${offer.ruleId}|${offer.id}|${id}`) : []
  })
  return { cartId: lines.join(','), jjg: added.join(',') || undefined }
}
