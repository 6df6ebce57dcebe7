/*
 * Gathers the next steps that stores and platform can take, so that a tester can play their part.
 * Each order offers at most one step, the last order first; the steps of the other areas follow. A
 * step changes the world only when its `take` is called.
 */
import { now } from '../data/random'
import type { Order, SellerStep } from '../records'
import type { World } from '../world'
import { cashOutSteps } from './cashOuts'
import { groupSteps } from './orders/groupEnds'
import { joiningSteps } from './joining'
import { finishOrder, isLocked, isRedeemed, sendOrder } from './orders/orders'
import { promoterSteps } from './promoters'
import { projectSteps } from './projects/projects'
import { refundSteps } from './orders/refunds'
import { goodsSteps } from './goods/storeGoods'

export const sellerSteps = (world: World): SellerStep[] => [
  ...world.orders.toReversed().flatMap((order) => orderStep(world, order) ?? []),
  ...groupSteps(world),
  ...refundSteps(world),
  ...projectSteps(world),
  ...cashOutSteps(world),
  ...joiningSteps(world),
  ...promoterSteps(world),
  ...goodsSteps(world),
]

function orderStep(world: World, order: Order): SellerStep | undefined {
  const { state, payWay, codes } = order
  const step = (text: string, take: () => void, page?: string): SellerStep => ({ id: `order-${order.id}`, about: `订单 ${order.number}`, text, page, take })
  // Such an order offers nothing until the lock or the wait is over.
  if (isLocked(order) || order.groupBuy?.waits) return
  // Codes are redeemed one at a time, and refunded ones are passed over.
  const code = codes.find(({ usedAt, refund }) => !usedAt && !refund)
  if (state === 'paid' && code) return step('核销兑换码', () => redeem(world, order, code), '/pages/seller/vrchange')
  if (isRedeemed(world, order)) return
  if (payWay === 'chain' && (state === 'new' || state === 'paid')) return step('买家已自提', () => finishOrder(world, order))
  if (state === 'paid' || (state === 'new' && payWay === 'offline')) {
    // Order 42 gets the number SF140000000042.
    const shipping = { company: '顺丰速运', number: `SF14${String(order.id).padStart(10, '0')}` }
    return step('发货', () => sendOrder(order, shipping), `/pages/seller/send?oid=${order.id}`)
  }
}

/** The buyer has shown it at the store. */
export function redeem(world: World, order: Order, code: Order['codes'][number]): void {
  // Marked before the check below, or the last code would still count as open and the order
  // wouldn't finish.
  code.usedAt = now()
  if (order.codes.every(({ usedAt, refund }) => usedAt || refund)) finishOrder(world, order)
}
