import { guestRequest, memberRequest, quiet, unheard, type Manner } from '@/common/app'
import { deed } from '@/common/deed'
import { fieldsOf, numberOf, rowsOf, textOf } from '@/common/fields'
import { goodsPage } from '@/features/goods-list/calls'
import type { ShopClass } from '@/features/goods-list/ClassSearch.vue'
import { readGoodsList } from '@/features/goods-list/goods'
import { readPromotions } from './promotions'
import { readStoreFront, readStoreRecord } from './records'

export const storeFront = (storeId: string) => memberRequest('store/store_info', { store_id: storeId }, { read: readStoreFront })

export const storeDetails = (storeId: string, manner: Manner = {}) =>
  memberRequest('store/store_intro', { store_id: storeId }, { ...manner, read: readStoreRecord })

/** Whether the member follows the store, and how many do, told quietly; nothing where that can't be learnt. */
export async function followState(storeId: number): Promise<{ isFollowed: boolean; fans: number } | undefined> {
  const { ok, datas } = await storeDetails(String(storeId), quiet)
  return ok ? { isFollowed: datas.isFollowed, fans: datas.fans } : undefined
}

/** Makes the store one of the member's favourites, or takes it out. */
export const setFollowed = (storeId: number, wanted: boolean) =>
  deed({
    send: () => memberRequest(`member_favorites_store/favorites_${wanted ? 'add' : 'del'}`, { store_id: storeId }, unheard),
    isThere: async () => (await followState(storeId))?.isFollowed === wanted,
    changes: 'favourite stores',
  })

/** The three goods that most members keep, or that sold best. */
export const topGoods = (storeId: string, by: 'collect' | 'salenum') =>
  guestRequest('store/store_goods_rank', { store_id: storeId, ordertype: `${by}desc`, num: 3 }, { read: readGoodsList })

export const newGoodsPage = (storeId: string, page: number) => goodsPage('store/store_new_goods', page, { store_id: storeId })

export const storePromotions = (storeId: string) => guestRequest('store/store_promotion', { store_id: storeId }, { read: readPromotions })

/** The classes into which the store sorts its goods; each top one is followed by those below it. */
export const ownClasses = (storeId: string) =>
  guestRequest('store/store_goods_class', { store_id: storeId }, {
    read: (datas) =>
      rowsOf(fieldsOf(datas).store_goods_class).map((row): ShopClass => ({ id: numberOf(row.id), name: textOf(row.name), isTop: textOf(row.level) === '1' })),
  })
