import { guestRequest, memberRequest } from '@/common/app'
import { listOf, numberOf, textOf } from '@/common/fields'
import { goodsPage } from '@/features/goods-list/calls'
import type { ShopClass } from '@/features/goods-list/ClassSearch.vue'
import { readGoodsList } from '@/features/goods-list/goods'
import { readPromotions } from './promotions'
import { readStoreFront, readStoreRecord } from './records'

export const storeFront = (storeId: string) => memberRequest('store/store_info', { store_id: storeId }, { read: readStoreFront })

export const storeDetails = (storeId: string) => memberRequest('store/store_intro', { store_id: storeId }, { read: readStoreRecord })

/** The three goods that most members keep, or that sold best. */
export const topGoods = (storeId: string, by: 'collect' | 'salenum') =>
  guestRequest('store/store_goods_rank', { store_id: storeId, ordertype: `${by}desc`, num: 3 }, { read: readGoodsList })

export const newGoodsPage = (storeId: string, page: number) => goodsPage('store/store_new_goods', page, { store_id: storeId })

export const storePromotions = (storeId: string) => guestRequest('store/store_promotion', { store_id: storeId }, { read: readPromotions })

/** The classes into which the store sorts its goods; each top one is followed by those below it. */
export const ownClasses = (storeId: string) =>
  guestRequest('store/store_goods_class', { store_id: storeId }, {
    read: listOf('store_goods_class', (row): ShopClass => ({ id: numberOf(row.id), name: textOf(row.name), isTop: textOf(row.level) === '1' })),
  })
