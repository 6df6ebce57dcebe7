import { redeemCodes } from '../data/orders'
import { now } from '../data/random'
import { refuse, type Call } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import type { Order, OrderLine } from '../records'
import type { World } from '../world'
import { goodsOf } from './goods'
import type { PurchaseLine } from './purchase'

type Given = 'memberId' | 'storeId' | 'freight' | 'total' | 'receiver' | 'message' | 'payWay' | 'deliverOn' | 'invoiceId' | 'voucherId' | 'redPacketId'
type NewOrder = Pick<Order, Given> & { discounts?: string[] }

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
    lines: lines.map(({ variant, quantity, price }, place) => ({ id: lastLine + place + 1, variantId: variant.id, quantity, price })),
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

/** What is bought is redeemed with codes and never sent. */
export const isRedeemed = (world: World, { lines }: Order): boolean => lines.some(({ variantId }) => Boolean(goodsOf(world, variantId).redeem))

/** A refund or return is under way. */
export const isLocked = ({ lines, codes }: Order): boolean => [...lines, ...codes].some(({ refund }) => refund === 'asked')

/** What the buyer paid for a line: its share of the order's total without freight. */
export function paidFor({ lines, total, freight }: Order, line: OrderLine): number {
  const sum = lines.reduce((all, { price, quantity }) => all + price * quantity, 0)
  return sum ? Math.floor((line.price * line.quantity * (total - freight)) / sum) : 0
}

export function payOrder(world: World, order: Order): void {
  order.state = 'paid'
  order.paidAt = now()
  if (isRedeemed(world, order)) order.codes = redeemCodes(order.id, order.lines.reduce((sum, { quantity }) => sum + quantity, 0))
}

export function finishOrder(order: Order): void {
  order.state = 'received'
  order.finishedAt = now()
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
