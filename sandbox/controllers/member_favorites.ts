/*
 * Keeps the goods a member has marked as favourites, and lets content pages mark stores. Clients
 * send variant ids, but a favourite is stored by goods id, so the handlers for goods first look up
 * the variant and then compare its goodsId. Adding and removing both rebuild the list through
 * others.
 */
import { list, page, refuse, type Call, type Controller } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import { goodsRow, shownVariant } from '../rows/goods/goods'

/**
 * Leaves out just the one pair of this member and these goods; other members' favourites for the
 * same goods stay.
 */
function others({ world, member }: Call, goodsId: number) {
  return world.favourites.filter((one) => one.memberId !== member.id || one.goodsId !== goodsId)
}

export default {
  favorites_list({ world, member, data }) {
    // New favourites are appended, so reversing shows the newest first. The filter has made a new
    // array, which keeps the world's own order intact.
    const { rows, more } = page(world.favourites.filter((one) => one.memberId === member.id).reverse(), data)
    const favorites_list = rows.map(({ goodsId }) => {
      const { goods_id, goods_name, goods_price, goods_image_url } = goodsRow(world, shownVariant(world, rowOf(world.goods, goodsId)))
      return { fav_id: goods_id, goods_id, goods_name, goods_price, goods_image_url }
    })
    return list({ favorites_list }, only(more, 'hasmore'))
  },
  favorites_info({ world, member, data }) {
    const { goodsId } = rowOf(world.variants, data.fav_id)
    return { favorites_info: world.favourites.some((one) => one.memberId === member.id && one.goodsId === goodsId) ? { fav_id: data.fav_id } : '' }
  },
  favorites_add(call) {
    const { goodsId } = rowOf(call.world.variants, call.data.goods_id)
    // Dropping the old entry first means a repeated add leaves one favourite, moved to the newest
    // place.
    call.world.favourites = [...others(call, goodsId), { memberId: call.member.id, goodsId }]
    return 1
  },
  /** The content pages' way to keep a store, which only adds. */
  store_favorite({ world, member, data }) {
    const { id: storeId, name } = rowOf(world.stores, data.store_id, '店铺不存在')
    if (world.favouriteStores.some((one) => one.memberId === member.id && one.storeId === storeId)) refuse('您已经收藏过该店铺', { code: 400 })
    world.favouriteStores.unshift({ memberId: member.id, storeId })
    return { msg: `收藏成功，可在“我的”中找到${name}` }
  },
  favorites_del(call) {
    call.world.favourites = others(call, rowOf(call.world.variants, call.data.fav_id).goodsId)
    return 1
  },
} satisfies Controller
