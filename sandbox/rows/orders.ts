import { now } from '../data/random'
import { nextId } from '../frame/lookup'
import type { Order } from '../records'
import type { World } from '../world'
import type { PurchaseLine } from './purchase'

type NewOrder = Omit<Order, 'id' | 'number' | 'payNumber' | 'state' | 'placedAt' | 'lines' | 'reviewed'>

/** Takes the goods out of stock. Orders without a number for their payment are paid by their own. */
export function placeOrder(world: World, lines: PurchaseLine[], details: NewOrder, payNumber?: string): Order {
  const id = nextId(world.orders)
  const number = `8000${String(id).padStart(8, '0')}`
  for (const { variant, quantity } of lines) {
    variant.stock -= quantity
    variant.sold += quantity
  }
  const order: Order = {
    ...details,
    id,
    number,
    payNumber: payNumber ?? number,
    state: 'new',
    placedAt: now(),
    lines: lines.map(({ variant, quantity, price }) => ({ variantId: variant.id, quantity, price })),
    reviewed: false,
  }
  world.orders.push(order)
  return order
}
