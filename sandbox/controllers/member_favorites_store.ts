/*
 * Lists, adds and removes the stores a member follows. The world's list is kept newest first, so
 * it is paged as it stands, without sorting.
 */
import { list, page, refuse, type Call, type Controller } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import { followersOf, goodsOfStore } from '../rows/stores'

/**
 * Keeps whatever differs in member or in store, so only this member's entry for the store goes.
 */
const others = ({ world, member }: Call, storeId: number) =>
  world.favouriteStores.filter((one) => one.memberId !== member.id || one.storeId !== storeId)

export default {
  favorites_list({ world, member, data }) {
    const { rows, more } = page(world.favouriteStores.filter((one) => one.memberId === member.id), data)
    const favorites_list = rows.map(({ storeId }) => {
      const store = rowOf(world.stores, storeId)
      return {
        store_id: store.id,
        store_name: store.name,
        store_avatar_url: store.logo,
        store_collect: followersOf(world, store),
        goods_count: goodsOfStore(world, store).length,
      }
    })
    return list({ favorites_list }, only(more, 'hasmore'))
  },
  favorites_add(call) {
    const { id: storeId } = rowOf(call.world.stores, call.data.store_id, '店铺不存在')
    if (call.world.favouriteStores.some((one) => one.memberId === call.member.id && one.storeId === storeId)) refuse('您已经收藏了该店铺')
    // The new entry goes to the front because favorites_list relies on that order.
    call.world.favouriteStores = [{ memberId: call.member.id, storeId }, ...others(call, storeId)]
    return 1
  },
  favorites_del(call) {
    // The id is compared without looking up the store, so an unknown store or one not followed
    // changes nothing and still answers 1.
    call.world.favouriteStores = others(call, Number(call.data.store_id))
    return 1
  },
} satisfies Controller
