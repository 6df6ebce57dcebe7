import { list, page, type Call, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { goodsRow, shownVariant } from '../rows/goods'

function others({ world, member }: Call, goodsId: number) {
  return world.favourites.filter((one) => one.memberId !== member.id || one.goodsId !== goodsId)
}

export default {
  favorites_list({ world, member, data }) {
    const { rows, more } = page(world.favourites.filter((one) => one.memberId === member.id).reverse(), data)
    const favorites_list = rows.map(({ goodsId }) => {
      const { goods_id, goods_name, goods_price, goods_image_url } = goodsRow(world, shownVariant(world, rowOf(world.goods, goodsId)))
      return { fav_id: goods_id, goods_id, goods_name, goods_price, goods_image_url }
    })
    return list({ favorites_list }, more)
  },
  favorites_info({ world, member, data }) {
    const { goodsId } = rowOf(world.variants, data.fav_id)
    return { favorites_info: world.favourites.find((one) => one.memberId === member.id && one.goodsId === goodsId) ?? false }
  },
  favorites_add(call) {
    const { goodsId } = rowOf(call.world.variants, call.data.goods_id)
    call.world.favourites = [...others(call, goodsId), { memberId: call.member.id, goodsId }]
    return 1
  },
  favorites_del(call) {
    call.world.favourites = others(call, rowOf(call.world.variants, call.data.fav_id).goodsId)
    return 1
  },
} satisfies Controller
