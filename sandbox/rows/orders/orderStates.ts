/*
 * Works out from an order's state, way of payment, refunds and reviews what buyer and store may
 * do, which lists it belongs to and what its state is called. Nothing here changes an order, so
 * the results hold only for the moment they are read. A refund that is asked for locks the order,
 * which holds back receiving, sending and removing.
 */
import { day, now } from '../../data/random'
import type { Order, Review } from '../../records'
import type { World } from '../../world'
import { dueFor } from './payments'
import { isLocked, isRedeemed } from './orders'

/** What its buyer wrote of an order. */
export function ownReviews(world: World, { lines }: Order): Review[] {
  const ids = new Set(lines.map(({ id }) => id))
  // Reviews without a lineId belong to no order line and are passed over.
  return world.reviews.filter(({ lineId }) => lineId && ids.has(lineId))
}

export function canReview(world: World, order: Order): boolean {
  // Reviewing is open for 30 days after the end. A missing finishedAt counts as 0 and so as long
  // past, and one review of any line closes it for the whole order.
  return order.state === 'received' && (order.finishedAt ?? 0) > now() - 30 * day && !ownReviews(world, order).length
}

export function canReviewAgain(world: World, order: Order): boolean {
  const reviews = ownReviews(world, order)
  // A second review needs a first one, and a single again closes it for the whole order.
  return reviews.length > 0 && !reviews.some(({ again }) => again)
}

/** Paid, not sent yet, nothing given back so far: the whole order can be. */
export const canRefundWhole = ({ state, payWay, lines }: Order): boolean =>
  state === 'paid' && payWay === 'online' && !lines.some(({ refund }) => refund)

/** What the buyer may do now. */
export function orderFlags(world: World, order: Order) {
  const { state } = order
  const locked = isLocked(order)
  return {
    if_delete: canRemove(order),
    if_lock: locked,
    if_cancel: state === 'new',
    if_deliver: Boolean(order.shipping),
    if_receive: state === 'sent' && !locked,
    if_evaluation: canReview(world, order),
    if_evaluation_again: canReviewAgain(world, order),
    if_refund_cancel: canRefundWhole(order),
  }
}

/** What the store may do now. */
export function storeFlags(world: World, order: Order) {
  const { state, payWay } = order
  const locked = isLocked(order)
  // Sending needs a group that no longer waits and no refund under way. An unpaid order can be
  // sent only if it is offline, and chain orders are never sent, as they are picked up.
  return {
    if_lock: locked,
    if_deliver: Boolean(order.shipping),
    if_store_cancel: state === 'new',
    if_modify_price: state === 'new' && payWay === 'online',
    if_store_send: !locked && !order.groupBuy?.waits && !isRedeemed(world, order) && (state === 'paid' || (state === 'new' && payWay === 'offline')) && payWay !== 'chain',
  }
}

const canRemove = (order: Order): boolean => (order.state === 'cancelled' || order.state === 'received') && !isLocked(order)

/**
 * A refund needs at least one code that is neither used nor given back, so an order with some used
 * codes can still have one.
 */
export const redeemFlags = (world: World, order: Order) => ({
  if_cancel: order.state === 'new',
  if_evaluation: canReview(world, order),
  if_pay: dueFor(world, order.payNumber) > 0,
  if_refund: order.state === 'paid' && !isLocked(order) && order.codes.some(({ usedAt, refund }) => !usedAt && !refund),
})

type Filter = (order: Order, world: World) => boolean

export const waitsAtOutlet: Filter = ({ payWay, state }) => payWay === 'chain' && (state === 'new' || state === 'paid')
/**
 * A filter may overlap with another: a paid chain order is found under both state_pay and
 * state_notakes.
 */
export const orderFilters: Partial<Record<string, Filter>> = {
  state_new: ({ state, payWay }) => state === 'new' && payWay === 'online',
  // An unpaid offline order counts as ready to send, which is why state_new asks for online
  // payment.
  state_pay: ({ state, payWay }) => state === 'paid' || (state === 'new' && payWay === 'offline'),
  state_send: ({ state }) => state === 'sent',
  state_notakes: waitsAtOutlet,
  state_noeval: (order, world) => canReview(world, order),
  state_success: ({ state }) => state === 'received',
  state_cancel: ({ state }) => state === 'cancelled',
}

export function stateText(world: World, order: Order): string {
  // These checks must come before the table, since an order of a failed group is stored as
  // cancelled and one that waits for its group as paid.
  if (waitsAtOutlet(order, world)) return '待自提'
  if (order.state === 'paid' && order.groupBuy?.waits) return '待成团'
  if (order.groupBuy?.hasFailed) return '未成团'
  // Chain orders have already returned above, so a new offline order of goods reads 待发货 here, not
  // 待付款.
  const isSentUnpaid = order.state === 'new' && order.payWay !== 'online'
  const texts = { new: '待付款', paid: isRedeemed(world, order) ? '待使用' : '待发货', sent: '待收货', received: '交易完成', cancelled: '已取消' }
  return texts[isSentUnpaid ? 'paid' : order.state]
}
