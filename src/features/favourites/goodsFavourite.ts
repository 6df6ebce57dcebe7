/*
 * Tells whether a goods is among the member's favourites, and changes that through `deed`, which
 * gets both the request and a check that reads the state back.
 */
import { memberRequest, unheard } from '@/common/app'
import { deed } from '@/common/deed'
import { fieldsOf, isGiven } from '@/common/fields'

export const isFavouriteGoods = (id: number) =>
  memberRequest('member_favorites/favorites_info', { fav_id: id }, { silent: true, read: (datas) => isGiven(fieldsOf(datas).favorites_info) })

/** Makes the goods a favourite, or takes it out. */
export const setFavourite = (id: number, wanted: boolean) =>
  deed({
    // Adding sends the goods' id as `goods_id`, removing sends the same id as `fav_id`.
    send: () =>
      wanted
        ? memberRequest('member_favorites/favorites_add', { goods_id: id }, unheard)
        : memberRequest('member_favorites/favorites_del', { fav_id: id }, unheard),
    async isThere() {
      const now = await isFavouriteGoods(id)
      // A failed lookup counts as false, whichever state was wanted.
      return now.ok && now.datas === wanted
    },
    changes: 'favourite goods',
  })
