/*
 * Checks what follows from ticks and picks in a cart: the exchange level, the total, the
 * checkout's query and what survives a reload. Carts are built by `cartWith`, which passes a raw
 * reply through `readCart`, so that reading and choosing are tested together. The tests then set
 * `isTicked` and `picked` directly on the lines and the store, and the functions count anew from
 * these at each call.
 */
import { expect, test } from 'vitest'
import { areAllChosen, checkoutQuery, choiceIn, exchangeOffer, keepChoice, totalOf } from './choice'
import { readCart } from './records'

/**
 * Two pieces for 10010 cents, with enough in stock, counting towards rule 3, the only one that
 * `cartWith` describes.
 */
const line = (id: number, more: object = {}) => ({ cart_id: id, goods_id: id, goods_num: '2', goods_storage: '9', goods_total: '100.10', jjgRank: '3', ...more })

function cartWith(lines: object[], levels: Record<string, object> = {}) {
  const datas = {
    cart_list: [{ store_id: 1, store_name: 'A', goods: lines }],
    sum: '1.00',
    jjgDetails: {
      cou: {
        3: {
          firstLevel: { mincost: '100', plus: '9.9' },
          levels,
          levelSkus: { 1: { 88: { price: '9.9' }, 9: { price: '5' }, 77: { price: '1' } }, 2: { 88: { price: '4.35' } } },
        },
      },
      items: { 88: { name: 'Soil', price: '50', storage: '4' }, 9: { name: 'Pot', price: '20', storage: '0' } },
    },
  }
  const cart = readCart(datas)
  return { cart, store: cart.stores[0]!, offer: () => exchangeOffer(cart.stores[0]!.lines, cart.exchangeRules) }
}

/**
 * Level 3 asks for less than level 2 on purpose: 250 would reach it, but level 2 is missed at 300,
 * so the buyer stays at level 1.
 */
const levels = { 1: { mincost: '100', maxcou: 2 }, 2: { mincost: '300', maxcou: 1 }, 3: { mincost: '200' } }
test.each([
  { amount: '99.99', level: undefined },
  { amount: '100.00', level: 1 },
  { amount: '250', level: 1 },
  { amount: '300', level: 3 },
  { amount: '299.99', level: 1 },
])('$amount reaches exchange level $level, and none above a missed one', ({ amount, level }) => {
  expect(cartWith([line(1, { goods_total: amount })], levels).offer()?.id).toBe(level)
})

test('exchange goods that the back end does not describe are left out, the others come by their ids', () => {
  // 77 has a price at level 1 but no entry in `items`, so it is dropped. 9 stays in the offer
  // although its stock is 0.
  expect(cartWith([line(1)], levels).offer()?.goods.map(({ id }) => id)).toEqual([9, 88])
  expect(cartWith([line(1, { jjgRank: 4 })], levels).offer()).toBeUndefined()
  expect(cartWith([line(1, { jjgRank: 0 })], levels).offer()).toBeUndefined()
})

test('total and checkout take what is chosen, can be had, and is added', () => {
  // Only 101 and 105 count in the end: 102 has 1 in stock for 2 wanted, 103 has none, 104 is
  // unticked below, and a null stock is read as unlimited.
  const { cart, store } = cartWith([line(101), line(102, { goods_storage: 1 }), line(103, { goods_storage: '0' }), line(104), line(105, { goods_storage: null })], levels)
  store.lines[3]!.isTicked = false
  expect(areAllChosen(store.lines)).toBe(false)
  store.picked = [88]
  expect(totalOf(cart)).toBe(2 * 10010 + 990)
  expect(checkoutQuery(cart)).toEqual({ cartId: '101|2,105|2', jjg: '3|1|88' })

  // 88 is still in `picked`, but without a chosen line there is no offer, so it neither costs
  // anything nor reaches the checkout.
  store.lines[0]!.isTicked = store.lines[4]!.isTicked = false
  expect(totalOf(cart)).toBe(0)
  expect(checkoutQuery(cart)).toEqual({ cartId: '' })
})

test('a cart that is loaded again keeps what the buyer has unticked, and picked as far as it is still offered', () => {
  const { cart: seen, store } = cartWith([line(101), line(102)], levels)
  store.lines[1]!.isTicked = false
  store.picked = [88]
  // 103 is new, so it comes ticked; only goods that were unticked before stay so.
  const { cart: loaded } = cartWith([line(101), line(102), line(103)], levels)
  expect(totalOf(keepChoice(loaded, choiceIn(seen)))).toBe(2 * 10010 + 990)
  expect([loaded.sum, loaded.stores[0]!.lines.map(({ isTicked }) => isTicked)]).toEqual(['', [true, false, true]])
  // 5000 cents are below the first level's 10000, so nothing is offered any more.
  const { cart: smaller } = cartWith([line(101, { goods_total: '50' })], levels)
  expect(keepChoice(smaller, choiceIn(seen)).stores[0]!.picked).toEqual([])
  // Picks are remembered under the id of the store's first chosen line, here 101. That line is
  // gone, so they are not carried over, although 104 alone would reach level 1.
  const { cart: afterPurchase } = cartWith([line(104)], levels)
  expect(keepChoice(afterPurchase, choiceIn(seen)).stores[0]!.picked).toEqual([])
})
