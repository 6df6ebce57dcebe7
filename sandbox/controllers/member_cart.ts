import { refuse, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { addToCart, cartLine } from '../rows/cart'

export default {
  cart_add({ world, member, data }) {
    const variant = rowOf(world.variants, data.goods_id, '商品不存在')
    const quantity = Number(data.quantity)
    if (!(quantity >= 1)) refuse('参数错误')
    if (quantity + (cartLine(world, member, variant.id)?.quantity ?? 0) > variant.stock) refuse('库存不足')
    addToCart(world, member, variant.id, quantity)
    return 1
  },
  /** `cartlist`: "goods id,quantity|goods id,quantity". */
  cart_batchadd({ world, member, data }) {
    for (const entry of (data.cartlist ?? '').split('|')) {
      const [variantId = 0, quantity = 0] = entry.split(',').map(Number)
      if (variantId > 0 && quantity > 0) addToCart(world, member, variantId, quantity)
    }
    return 1
  },
  cart_count: ({ world, member }) => ({ cart_count: world.cart.filter((line) => line.memberId === member.id).length }),
} satisfies Controller
