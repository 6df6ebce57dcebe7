import { isGiven, listOf, numberOf, textOf, type Fields } from '@/common/fields'

/** A goods that the member likes or has looked at. */
export type KnownGoods = ReturnType<typeof readKnownGoods>

export interface FavouriteGoods extends KnownGoods {
  /** What names it when it is to be removed. */
  favouriteId: string
}

export type FavouriteStore = ReturnType<typeof readFavouriteStores>[number]

/** How a store is followed. */
export interface Following {
  fans: number
  /** The member who asked follows it. */
  isFollowed: boolean
}

export const readFollowing = (store: Fields): Following => ({ fans: numberOf(store.store_collect), isFollowed: isGiven(store.is_favorate) })

export const readKnownGoods = (row: Fields) => ({
  id: textOf(row.goods_id),
  name: textOf(row.goods_name),
  picture: textOf(row.goods_image_url),
  /** In yuan, as sent. */
  price: textOf(row.goods_price),
})

export const readFavouriteGoods = listOf('favorites_list', (row): FavouriteGoods => ({ ...readKnownGoods(row), favouriteId: textOf(row.fav_id) }))

export const readFavouriteStores = listOf('favorites_list', (row) => ({
  id: textOf(row.store_id),
  name: textOf(row.store_name),
  picture: textOf(row.store_avatar_url),
  fans: textOf(row.store_collect),
  goods: textOf(row.goods_count),
}))

export const readHistory = listOf('goodsbrowse_list', (row): KnownGoods => ({ ...readKnownGoods(row), price: textOf(row.goods_promotion_price) }))
