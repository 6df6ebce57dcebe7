import { asFailure, memberRequest, type Reply } from '@/common/app'
import { flagOf } from '@/common/fields'
import { readFavouriteGoods, readFavouriteStores, readHistory, type FavouriteGoods, type FavouriteStore } from './records'

export const favouriteGoodsPage = (page: number) =>
  memberRequest('member_favorites/favorites_list', {}, { method: 'GET', page, read: readFavouriteGoods })
export const favouriteStoresPage = (page: number) =>
  memberRequest('member_favorites_store/favorites_list', {}, { method: 'GET', page, read: readFavouriteStores })

/** The ids of all stores that the member follows, told quietly; nothing where that can't be learnt. */
export async function followedStores(): Promise<number[] | undefined> {
  const ids: number[] = []
  for (let page = 1; ; page++) {
    const reply = await memberRequest('member_favorites_store/favorites_list', {}, { method: 'GET', silent: true, page, pageSize: 100, read: readFavouriteStores })
    if (!reply.ok) return undefined
    ids.push(...reply.datas.map(({ id }) => Number(id)))
    if (!reply.hasmore || !reply.datas.length) return ids
  }
}

/** These actions answer 1 when it is done. */
async function done(asked: Promise<Reply>): Promise<Reply> {
  const reply = await asked
  return reply.ok && !flagOf(reply.datas) ? asFailure(reply, 'refused', '操作失败，请稍后重试') : reply
}

export const dropGoods = ({ favouriteId }: FavouriteGoods) => done(memberRequest('member_favorites/favorites_del', { fav_id: favouriteId }, { indicator: true }))
export const dropStore = ({ id }: FavouriteStore) => done(memberRequest('member_favorites_store/favorites_del', { store_id: id }, { indicator: true }))

export const historyPage = (page: number) => memberRequest('member_goodsbrowse/browse_list', {}, { method: 'GET', page, read: readHistory })
export const clearHistory = () => done(memberRequest('member_goodsbrowse/browse_clearall', {}, { indicator: true }))
