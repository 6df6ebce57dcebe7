/*
 * Reads one page of stores narrowed by class, region and keyword, and the two pick lists of
 * classes and regions. Each pick list starts with an entry of id 0, and `streetPage` in turn
 * leaves a filter of 0 out of the request.
 */
import { guestRequest } from '@/common/app'
import { fieldsOf, listOf, numberOf, rowsOf, textOf } from '@/common/fields'

interface StreetFilter {
  classId: number
  areaId: number
  keyword: string
}

/**
 * Spreading 0 or an empty string adds no field: `{ classId: 3, areaId: 0, keyword: '' }` sends
 * `sc_id` 3 alone.
 */
export const streetPage = (page: number, { classId, areaId, keyword }: StreetFilter) =>
  guestRequest('store/store_list', { ...(classId && { sc_id: classId }), ...(keyword && { keyword }), ...(areaId && { area_id: areaId }) }, {
    method: 'GET',
    page,
    read: listOf('store_list', (row) => ({
      id: numberOf(row.store_id),
      avatar: textOf(row.store_avatar),
      name: textOf(row.store_name),
      fans: numberOf(row.store_collect),
      goods: rowsOf(row.commend_goods_list).map((goods) => ({ picture: textOf(goods.goods_image), price: textOf(goods.goods_promotion_price) })),
    })),
  })

export interface StreetChoice {
  id: number
  name: string
}

const choices = (action: string, list: string, prefix: string, all: string) =>
  guestRequest(action, {}, {
    method: 'GET',
    silent: true,
    // With the prefix `sc`, a row is read from `sc_id` and `sc_name`.
    read: (datas): StreetChoice[] => [
      { id: 0, name: all },
      ...rowsOf(fieldsOf(datas)[list]).map((row) => ({ id: numberOf(row[`${prefix}_id`]), name: textOf(row[`${prefix}_name`]) })),
    ],
  })
export const storeClasses = () => choices('store/store_class_list', 'class_list', 'sc', '全部分类')
export const topRegions = () => choices('area/area_list', 'area_list', 'area', '全国')
