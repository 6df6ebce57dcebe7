/*
 * Keeps the purchase list of a member: show, change, remove and add. All lines lie in the shared
 * `world.cart`, so each method first narrows them to the member or hands the member on. Limits are
 * checked by `checkQuantity` before a quantity is stored.
 */
import type { Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import type { Member } from '../records'
import { yuan } from '../rows/amounts'
import { checkQuantity, goodsOf } from '../rows/goods/goods'
import { addToCart, cartLine, cartList, lineTotal } from '../rows/orders/cart'
import type { World } from '../world'

/**
 * Searches the member's lines only, so the id of somebody else's line is refused like an unknown
 * one.
 */
const ownLine = (world: World, member: Member, id: string | undefined) =>
  rowOf(world.cart.filter((line) => line.memberId === member.id), id, '该商品已不在采购清单中')

export default {
  cart_list: ({ world, member }) => cartList(world, member),
  cart_edit_quantity({ world, member, data }) {
    const line = ownLine(world, member, data.cart_id)
    // From 10 down to 9 needs no check even if the limit is 5. Going to 11, to 0 or to NaN is not
    // a lowering to at least 1, so it goes through `checkQuantity`.
    const quantity = Number(data.quantity)
    // What is above a limit already can be lowered step by step.
    if (!(quantity >= 1 && quantity < line.quantity)) checkQuantity(goodsOf(world, line.variantId), rowOf(world.variants, line.variantId), quantity)
    line.quantity = quantity
    // The total is read after the new quantity is set.
    return { quantity, total_price: yuan(lineTotal(world, line)) }
  },
  cart_del({ world, member, data }) {
    const line = ownLine(world, member, data.cart_id)
    world.cart = world.cart.filter((one) => one !== line)
    return '1'
  },
  cart_add({ world, member, data }) {
    const variant = rowOf(world.variants, data.goods_id, '商品不存在')
    const quantity = Number(data.quantity)
    // Counts what is in the cart already: 3 there and 2 more are checked as 5, so small additions
    // can't pass a limit.
    checkQuantity(goodsOf(world, variant.id), variant, quantity + (cartLine(world, member, variant.id)?.quantity ?? 0))
    addToCart(world, member, variant.id, quantity)
    return 1
  },
  /** `cartlist`: "goods id,quantity|goods id,quantity". */
  cart_batchadd({ world, member, data }) {
    for (const entry of (data.cartlist ?? '').split('|')) {
      // '12,2|15,1' adds two of variant 12 and one of 15. Empty or unreadable entries give 0 or
      // NaN, fail the test below and are skipped.
      const [variantId = 0, quantity = 0] = entry.split(',').map(Number)
      if (variantId > 0 && quantity > 0) addToCart(world, member, variantId, quantity)
    }
    return 1
  },
  // Counts lines, not pieces.
  cart_count: ({ world, member }) => ({ cart_count: world.cart.filter((line) => line.memberId === member.id).length }),
} satisfies Controller
