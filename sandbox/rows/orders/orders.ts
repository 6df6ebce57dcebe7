import { redeemCodes } from '../../data/orders'
import { earningsOf } from '../../data/promoters'
import { now } from '../../data/random'
import { commissionText } from '../../data/wallet'
import { refuse, type Call } from '../../frame/controller'
import { nextId, rowOf } from '../../frame/lookup'
import type { Order } from '../../records'
import type { World } from '../../world'
import { goodsOf } from '../goods/goods'
import { completeGroup } from './groups'
import { book } from '../ledger'
import type { PurchaseLine } from './purchase'

type Given = 'memberId' | 'storeId' | 'freight' | 'total' | 'receiver' | 'message' | 'payWay' | 'deliverOn' | 'invoiceId' | 'voucherId' | 'redPacketId'
type NewOrder = Pick<Order, Given | 'groupBuy'> & { discounts?: string[] }

/** Takes the goods out of stock. Orders without a number for their payment are paid by their own. */
export function placeOrder(world: World, lines: PurchaseLine[], details: NewOrder, payNumber?: string): Order {
  const id = nextId(world.orders)
  const number = `8000${String(id).padStart(8, '0')}`
  for (const { variant, quantity } of lines) {
    variant.stock -= quantity
    variant.sold += quantity
  }
  const lastLine = Math.max(0, ...world.orders.flatMap((order) => order.lines.map((line) => line.id)))
  const order: Order = {
    discounts: [],
    ...details,
    id,
    number,
    payNumber: payNumber ?? number,
    state: 'new',
    placedAt: now(),
    lines: lines.map(({ variant, quantity, price }, place) => ({
      id: lastLine + place + 1,
      variantId: variant.id,
      quantity,
      price,
      shopGoodsId: world.leads.findLast((lead) => lead.memberId === details.memberId && lead.goodsId === variant.goodsId)?.shopGoodsId,
    })),
    gifts: lines.flatMap(({ goods, quantity }) => (goods.gifts ?? []).map((gift) => ({ ...gift, quantity: gift.quantity * quantity }))),
    codes: [],
    resends: 0,
  }
  world.orders.push(order)
  return order
}

/** The member's order that the request names. */
export const ownOrder = ({ world, member, data }: Call): Order =>
  world.orders.find(({ id, memberId }) => id === Number(data.order_id) && memberId === member.id) ?? refuse('订单不存在')

/** The order that the request names, if it was placed at the seller's store. */
export const storeOrder = ({ world, seller, data }: Call): Order =>
  world.orders.find(({ id, storeId }) => id === Number(data.order_id) && storeId === seller.storeId) ?? refuse('订单不存在')

/** What is bought is redeemed with codes and never sent. */
export const isRedeemed = (world: World, { lines }: Order): boolean => lines.some(({ variantId }) => Boolean(goodsOf(world, variantId).redeem))

/** A refund or return is under way. */
export const isLocked = ({ lines, codes }: Order): boolean => [...lines, ...codes].some(({ refund }) => refund === 'asked')

export function payOrder(world: World, order: Order): void {
  order.state = 'paid'
  order.paidAt = now()
  completeGroup(world, order)
  if (isRedeemed(world, order)) order.codes = redeemCodes(order.id, order.lines.reduce((sum, { quantity }) => sum + quantity, 0))
}

/** With a parcel, or without one. */
export function sendOrder(order: Order, shipping?: Order['shipping']): void {
  if (order.groupBuy?.waits) refuse('拼团还没有成功，不能发货')
  if (isLocked(order) || (order.state !== 'paid' && !(order.state === 'new' && order.payWay === 'offline'))) refuse('订单状态已变化，不能发货')
  Object.assign(order, { state: 'sent', sentAt: now(), shipping })
}

/** The buyer has got it; promoters get their share. */
export function finishOrder(world: World, order: Order): void {
  order.state = 'received'
  order.finishedAt = now()
  for (const { promoterId, amount } of earningsOf(order, world.members, world.shopGoods)) {
    book(world, rowOf(world.members, promoterId), 'commission', amount, commissionText(order))
  }
}

/** The goods are for sale again. */
export function closeOrder(world: World, order: Order): void {
  order.state = 'cancelled'
  for (const { variantId, quantity } of order.lines) {
    const variant = rowOf(world.variants, variantId)
    variant.stock += quantity
    variant.sold -= quantity
  }
}
