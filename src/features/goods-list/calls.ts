/*
 * Fetches as a guest what a goods list needs: one page of goods from whichever action the caller
 * names, and the areas and service promises to filter by.
 */
import { guestRequest, type FormFields } from '@/common/app'
import { fieldsOf, numberOf, rowsOf, textOf } from '@/common/fields'
import { readGoodsList } from './goods'

/** One page of any action that answers a `goods_list`. */
export const goodsPage = (action: string, page: number, fields: FormFields) =>
  guestRequest(action, fields, { method: 'GET', page, read: readGoodsList })

export interface FilterData {
  areas: { id: number; name: string }[]
  promises: { id: string; name: string }[]
}

export const filterData = () =>
  guestRequest('index/search_adv', {}, {
    method: 'GET',
    // Area ids become numbers and promise ids stay texts, the types that `Choice` has for `areaId`
    // and `promises`.
    read: (datas): FilterData => {
      const { area_list, contract_list } = fieldsOf(datas)
      return {
        areas: rowsOf(area_list).map((row) => ({ id: numberOf(row.area_id), name: textOf(row.area_name) })),
        promises: rowsOf(contract_list).map((row) => ({ id: textOf(row.id), name: textOf(row.name) })),
      }
    },
  })
