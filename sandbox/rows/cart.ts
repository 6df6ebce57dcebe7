/*
 * Keeps the cart as one flat list for all members, where member and variant together identify a
 * line.
 */
import type { Member } from '../records'
import type { World } from '../world'

/** One goods has one line; what is added again joins it. */
export function addToCart(world: World, member: Member, variantId: number, quantity: number): void {
  const line = cartLine(world, member, variantId)
  // A new id is one above the highest of any member's line; the 0 makes it 1 in an empty cart.
  if (line) line.quantity += quantity
  else world.cart.push({ id: Math.max(0, ...world.cart.map((one) => one.id)) + 1, memberId: member.id, variantId, quantity })
}

export const cartLine = (world: World, member: Member, variantId: number) =>
  world.cart.find((one) => one.memberId === member.id && one.variantId === variantId)
