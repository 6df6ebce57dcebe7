// @vitest-environment node
import { expect, test } from 'vitest'
import { paidFor } from '../data/orders'
import { earningsOf } from '../data/promoters'
import { createWorld } from '../world'
import { balanceOf, book, entriesOf } from './ledger'
import { beginPayment, cancelOrder, dueFor, returnSurplus } from './orders/payments'
import { refundSteps } from './orders/refunds'

test('a balance is the sum of its log, and nobody spends more than that', () => {
  const world = createWorld()
  const [member, other] = world.members as [(typeof world.members)[0], (typeof world.members)[0]]
  expect((['deposit', 'card', 'frozen', 'points'] as const).map((purse) => balanceOf(world, member, purse))).toEqual([500000, 20000, 50000, 3680])
  expect([balanceOf(world, other, 'deposit'), balanceOf(world, other, 'points')]).toEqual([0, 120])

  book(world, member, 'card', -19999, '购物')
  // After -19999 of 20000 one cent is left, so -2 must be refused. The next lines show that the
  // refused booking left neither a change in the balance nor an entry on top of the log.
  expect(() => book(world, member, 'card', -2, '购物')).toThrow('余额不足')
  expect(balanceOf(world, member, 'card')).toBe(1)
  expect(entriesOf(world, member, 'card')[0]).toMatchObject({ text: '购物', amount: -19999 })
})

test('what balances paid for an order comes back when it is cancelled', () => {
  const world = createWorld()
  const member = world.members[0]!
  // A total above 20000 makes sure that the card, which holds 20000, can't pay for the whole: it
  // is emptied and the rest stays due.
  const order = world.orders.find(({ state, total }) => state === 'new' && total > 20000)!
  const data = { pay_sn: order.payNumber, rcb_pay: '1', password: '123456' }
  beginPayment({ world, member, data } as unknown as Parameters<typeof beginPayment>[0])
  expect([balanceOf(world, member, 'card'), dueFor(world, order.payNumber)]).toEqual([0, order.total - 20000])

  // While the order still stands there is no surplus; once its state is cancelled, the same call
  // gives the 20000 back.
  returnSurplus(world, order)
  expect(balanceOf(world, member, 'card')).toBe(0)
  order.state = 'cancelled'
  returnSurplus(world, order)
  expect(balanceOf(world, member, 'card')).toBe(20000)
})

test('a voucher comes back with its cancelled order, a red packet with the last one that it served', () => {
  const world = createWorld()
  const [first, second] = world.orders.filter(({ state }) => state === 'new')
  const [voucher] = world.vouchers
  const [packet] = world.redPackets
  Object.assign(first!, { voucherId: voucher!.id, redPacketId: packet!.id })
  // Both orders share one packet, so the first cancellation frees the voucher alone and the packet
  // waits for the second.
  second!.redPacketId = packet!.id
  voucher!.usedAt = packet!.usedAt = 1

  cancelOrder(world, first!)
  expect([voucher!.usedAt, packet!.usedAt]).toEqual([undefined, 1])
  cancelOrder(world, second!)
  expect(packet!.usedAt).toBeUndefined()
})

test.each([
  ['all', 1],
  ['a quarter', 0.25],
])('promoters give back their share of %s that is refunded after receipt', (_, part) => {
  const world = createWorld()
  const earned = world.orders
    .filter(({ state, payWay }) => state === 'received' && payWay === 'online')
    .flatMap((order) => earningsOf(order, world.members, world.shopGoods).map((earning) => ({ order, ...earning })))
  const { order, lineId, promoterId } = earned.find(({ amount }) => amount > 0)!
  // Summed in case one promoter has several earnings on the same line.
  const share = earned.filter((one) => one.lineId === lineId && one.promoterId === promoterId).reduce((sum, { amount }) => sum + amount, 0)
  const promoter = world.members.find(({ id }) => id === promoterId)!
  const before = balanceOf(world, promoter, 'commission')
  const amount = paidFor(order, order.lines.find(({ id }) => id === lineId)!) * part
  // A copy of an existing refund fills the remaining fields; the id 99 is what the next line finds
  // the step by.
  world.refunds.push({ ...world.refunds[0]!, id: 99, orderId: order.id, lineIds: [lineId], isReturn: false, amount, state: 'agreed' })
  refundSteps(world).find(({ id }) => id === 'refund-99-pay')!.take()
  // What goes back is rounded up to a whole cent: of a share of 101, a quarter is 25.25, so 26 are
  // taken, while a full refund takes exactly 101.
  expect(balanceOf(world, promoter, 'commission')).toBe(before - Math.ceil(share * part))
})
