/*
 * Offers a step for each group that is not complete and still has orders that are not cancelled.
 * Taking it ends the group: unpaid orders are cancelled, paid ones are closed and their total goes
 * back to the deposit.
 */
import { now } from '../../data/random'
import { rowOf } from '../../frame/lookup'
import type { Group, SellerStep } from '../../records'
import type { World } from '../../world'
import { book } from '../ledger'
import { ordersOf } from './groups'
import { closeOrder } from './orders'
import { cancelOrder } from './payments'

/** Time is up: everybody gets back what he has paid. */
function endGroup(world: World, group: Group): void {
  group.endsAt = now()
  for (const order of ordersOf(world, group)) {
    if (!order.paidAt) {
      cancelOrder(world, order)
      continue
    }
    closeOrder(world, order)
    // The mark sets these apart from other cancelled orders; groupInfo finds the members of a
    // failed group by it.
    order.groupBuy!.hasFailed = true
    book(world, rowOf(world.members, order.memberId), 'deposit', order.total, `拼团未成功，退款，订单号: ${order.number}`)
  }
}

export const groupSteps = (world: World): SellerStep[] =>
  world.groups.filter((group) => !group.completedAt && ordersOf(world, group).length).map((group) => ({ id: `group-${group.id}`, about: `拼团 ${group.id}`, text: '时间到，未成团', take: () => endGroup(world, group) }))
