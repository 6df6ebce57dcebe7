import { guestRequest, memberRequest } from '@/common/app'
import { listOf } from '@/common/fields'
import { readPlacedBranch, readOutlet } from './records'

/** The store's branches that redeem codes. */
export const storeBranches = (storeId: number) =>
  guestRequest('goods/store_o2o_addr', { store_id: storeId }, { method: 'GET', silent: true, read: listOf('addr_list', readPlacedBranch) })

/** The outlets where the goods can be picked up. */
export const goodsOutlets = (id: number) =>
  guestRequest('goods/store_chain_addr', { goods_id: id }, { method: 'GET', silent: true, read: listOf('addr_list', readOutlet) })

/** Where in a region the goods can be picked up. */
export const outletsIn = (areaId: string | number, goodsId: string) =>
  memberRequest('member_buy/load_chain', { area_id: areaId, goods_id: goodsId }, { indicator: true, read: listOf('chain_list', readOutlet) })
