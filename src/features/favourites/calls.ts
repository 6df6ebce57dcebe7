import { learn, memberRequest, quietList, unheard, type ListManner } from '@/common/app'
import { allRows } from '@/common/allRows'
import { deed } from '@/common/deed'
import { fieldsOf } from '@/common/fields'
import { byNumber } from '@/common/status'
import { readFavouriteGoods, readFavouriteStores, readFollowing, readHistory, type FavouriteGoods, type FavouriteStore, type Following } from './records'

export const favouriteGoodsPage = (page: number) =>
  memberRequest('member_favorites/favorites_list', {}, { method: 'GET', page, read: readFavouriteGoods })
export const favouriteStoresPage = (page: number, manner: ListManner = {}) =>
  memberRequest('member_favorites_store/favorites_list', {}, { method: 'GET', page, ...manner, read: readFavouriteStores })

/** The ids of all stores that the member follows, told quietly; nothing where that can't be learnt. */
export const followedStores = (): Promise<number[] | undefined> =>
  learn(allRows((page) => favouriteStoresPage(page, quietList)), (stores) => stores.map(({ id }) => Number(id)))

export const dropGoods = async ({ favouriteId }: FavouriteGoods) => byNumber(await memberRequest('member_favorites/favorites_del', { fav_id: favouriteId }, { indicator: true }))
export const dropStore = async ({ id }: FavouriteStore) => byNumber(await memberRequest('member_favorites_store/favorites_del', { store_id: id }, { indicator: true }))

export const historyPage = (page: number) => memberRequest('member_goodsbrowse/browse_list', {}, { method: 'GET', page, read: readHistory })
export const clearHistory = async () => byNumber(await memberRequest('member_goodsbrowse/browse_clearall', {}, { indicator: true }))

/** Whether the member follows the store, and how many do, told quietly; nothing where that can't be learnt. */
export async function followState(storeId: number): Promise<Following | undefined> {
  const reply = await memberRequest('store/store_intro', { store_id: storeId }, {
    silent: true,
    read: (datas) => readFollowing(fieldsOf(fieldsOf(datas).store_info)),
  })
  return reply.ok ? reply.datas : undefined
}

/** Makes the store one of the member's favourites, or takes it out. */
export const setFollowed = (storeId: number, wanted: boolean) =>
  deed({
    send: () => memberRequest(`member_favorites_store/favorites_${wanted ? 'add' : 'del'}`, { store_id: storeId }, unheard),
    isThere: async () => (await followState(storeId))?.isFollowed === wanted,
    changes: 'favourite stores',
  })
