// @vitest-environment node
import { expect, test } from 'vitest'
import { paidFor } from '../data/orders'
import type { Call } from '../frame/controller'
import { createWorld } from '../world'
import { searchGoods } from './goods/goodsSearch'
import { balanceOf, book } from './ledger'
import { storeOrders } from './orders/orderLists'
import { finishOrder, placeOrder } from './orders/orders'
import { beginPayment, changePrice, dueFor } from './orders/payments'
import { lineOf } from './orders/purchase'
import { addGoods, changeGoods, goodsWords } from './goods/storeGoods'

/**
 * The cast lets this object pass for a whole Call. It carries only these four fields, so an action
 * that reads any other gets undefined.
 */
const callOf = (world: ReturnType<typeof createWorld>, data: Call['data'] = {}) => ({ world, data, seller: world.sellers[0]!, member: world.members[0]! }) as unknown as Call

test('a store lists its orders of all buyers by state, and none of another store', () => {
  const world = createWorld()
  const all = storeOrders(callOf(world), false)
  expect(all.length).toBeGreaterThan(30)
  expect(new Set(all.map(({ storeId }) => storeId))).toEqual(new Set([1]))
  expect(new Set(all.map(({ memberId }) => memberId)).size).toBeGreaterThan(10)
  // Each pair holds a state as the request names it and as an order stores it. The length is
  // compared too, because `every` is true for an empty list and would hide a filter that finds
  // nothing.
  for (const [state_type, state] of [['state_new', 'new'], ['state_pay', 'paid'], ['state_send', 'sent'], ['state_success', 'received'], ['state_cancel', 'cancelled']]) {
    const found = storeOrders(callOf(world, { state_type }), false)
    expect([state, found.length > 0, found.every((order) => order.state === state)]).toEqual([state, true, true])
  }
})

test('a lower price is what the buyer pays; what balances paid beyond it comes back', () => {
  const world = createWorld()
  const [buyer] = world.members
  const order = world.orders.find(({ memberId, state, payWay, lines }) => memberId === 1 && state === 'new' && payWay === 'online' && lines[0]!.variantId === 1401)!
  const [line] = order.lines
  const deposit = balanceOf(world, buyer!, 'deposit')
  // 5000 is paid from the deposit in advance. `deposit` was read before this booking, so the
  // balance expected below counts from the untouched sum.
  book(world, buyer!, 'deposit', -5000, '下单', { payNumber: order.payNumber })

  expect(() => changePrice(world, order, 0, new Map([[line!.id, line!.price * line!.quantity]]))).toThrow('金额不正确')
  expect(() => changePrice(world, order, -1, new Map())).toThrow('金额不正确')
  // The map tells what is taken off a line, not its new price, and cuts add up: 6000 is left for
  // the goods now, and the later 2000 leaves 4000. With 500 freight the total is 6500, of which
  // 5000 is paid and 1500 still due.
  changePrice(world, order, 500, new Map([[line!.id, 1800]]))
  expect([order.total, paidFor(order, line!), dueFor(world, order.payNumber), order.state]).toEqual([6500, 6000, 1500, 'new'])

  // The total of 4000 is now below the 5000 paid, so the order turns to paid and 1000 goes back.
  changePrice(world, order, 0, new Map([[line!.id, 2000]]))
  expect([order.total, order.state, balanceOf(world, buyer!, 'deposit')]).toEqual([4000, 'paid', deposit - 4000])
  expect(() => beginPayment(callOf(world, { pay_sn: order.payNumber }))).toThrow('订单已支付')
})

test('a new goods is found and bought until its store takes it away; an edit leaves the variants their differences', () => {
  const world = createWorld()
  const words = { classId: 3, name: '老桩紫薇', jingle: '', description: '', price: 12000, marketPrice: 15000, stock: 3, pictures: ['/mo_bile/file/1.jpg'] }
  const goods = addGoods(world, 1, words)
  const variant = world.variants.at(-1)!
  expect(searchGoods(world, world.goods, '紫薇')).toEqual([goods])
  expect(lineOf(world, variant, 3).price).toBe(12000)
  goods.away = 'stored'
  expect(() => lineOf(world, variant, 1)).toThrow('已下架')

  const tree = world.goods[0]!
  const own = () => world.variants.filter(({ goodsId }) => goodsId === tree.id).map(({ price, stock }) => [price, stock])
  const before = own()
  changeGoods(world, tree, { ...goodsWords(world, tree), name: '金桂' })
  expect(own()).toEqual(before)
  // The price given is twice that of the first variant, and each variant doubles from its own
  // price. The stock of 10 is spread over them and has to add up exactly.
  changeGoods(world, tree, { ...goodsWords(world, tree), price: before[0]![0]! * 2, stock: 10 })
  expect(own().map(([price]) => price)).toEqual(before.map(([price]) => price! * 2))
  expect(own().reduce((sum, [, stock]) => sum + stock!, 0)).toBe(10)
})

test('promoters get their share when the buyer has received an order: for their members, and for what their shop has sold', () => {
  const world = createWorld()
  const [promoter] = world.members
  const buy = (memberId: number) => {
    const line = lineOf(world, world.variants.find(({ id }) => id === 101)!, 1)
    const order = placeOrder(world, [line], { memberId, storeId: 1, freight: 0, total: 10000, receiver: { name: '', phone: '', address: '' }, message: '', payWay: 'online' })
    // Read after the order is placed, so that the difference is what finishing it brings.
    const before = balanceOf(world, promoter!, 'commission')
    finishOrder(world, order)
    return balanceOf(world, promoter!, 'commission') - before
  }
  expect([buy(2), buy(3), buy(6), buy(9), buy(1)]).toEqual([0, 500, 300, 100, 0])
  world.leads.push({ memberId: 2, goodsId: 1, shopGoodsId: 1 })
  expect(buy(2)).toBe(800)
  // The newest lead for the goods counts: this one names no shop, so the 800 that the lead before
  // it brought is gone again.
  world.leads.push({ memberId: 2, goodsId: 1 })
  expect(buy(2)).toBe(0)
})
