import { refuse, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'

export default {
  buy_step1({ world, member, data }) {
    const variant = rowOf(world.variants, data.cart_id, '商品不存在')
    const { redeem, storeId } = rowOf(world.goods, variant.goodsId)
    const quantity = Number(data.quantity)
    if (!redeem) refuse('该商品不是虚拟商品')
    if (!(quantity >= 1)) refuse('参数错误')
    if (quantity > variant.stock) refuse('库存不足')
    if (redeem.limit && quantity > redeem.limit) refuse(`每人次限购${redeem.limit}件`)
    return { store_id: storeId, member_id: member.id }
  },
} satisfies Controller
