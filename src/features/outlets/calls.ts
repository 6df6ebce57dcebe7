import { guestRequest, memberRequest } from '@/common/app'
import { fieldsOf, rowsOf } from '@/common/fields'
import { readPlacedBranch, readOutlet } from './records'

/** The store's branches that redeem codes. */
export const storeBranches = (storeId: number) =>
  guestRequest('goods/store_o2o_addr', { store_id: storeId }, {
    method: 'GET',
    silent: true,
    read: (datas) => rowsOf(fieldsOf(datas).addr_list).map(readPlacedBranch),
  })

/** The outlets where the goods can be picked up. */
export const goodsOutlets = (id: number) =>
  guestRequest('goods/store_chain_addr', { goods_id: id }, {
    method: 'GET',
    silent: true,
    read: (datas) => rowsOf(fieldsOf(datas).addr_list).map(readOutlet),
  })

/** Where in a region the goods can be picked up. */
export const outletsIn = (areaId: string | number, goodsId: string) =>
  memberRequest('member_buy/load_chain', { area_id: areaId, goods_id: goodsId }, {
    indicator: true,
    read: (datas) => rowsOf(fieldsOf(datas).chain_list).map(readOutlet),
  })
