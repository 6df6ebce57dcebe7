import type { Controller } from '../frame/controller'

export default {
  cart_count: ({ world, member }) => ({ cart_count: world.cart.filter((line) => line.memberId === member.id).length }),
} satisfies Controller
