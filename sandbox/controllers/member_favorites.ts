import type { Call, Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'

function others({ world, member }: Call, goodsId: number) {
  return world.favourites.filter((one) => one.memberId !== member.id || one.goodsId !== goodsId)
}

export default {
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
