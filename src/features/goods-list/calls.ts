import { actionPath, zebopt, type FormFields } from '@/common/app'
import { fieldsOf, numberOf, readDatas, rowsOf, textOf } from '@/common/fields'
import { readGoodsList } from './goods'

/** One page of any action that answers a `goods_list`. */
export async function goodsPage(action: string, page: number, fields: FormFields) {
  const data = { page: 10, curpage: page, ...fields }
  return readDatas(await zebopt({ url: actionPath(action), data, indicator: false }), readGoodsList)
}

export interface FilterData {
  areas: { id: number; name: string }[]
  promises: { id: string; name: string }[]
}

export async function filterData() {
  const reply = await zebopt({ url: actionPath('index/search_adv'), indicator: false })
  return readDatas(reply, (datas): FilterData => {
    const { area_list, contract_list } = fieldsOf(datas)
    return {
      areas: rowsOf(area_list).map((row) => ({ id: numberOf(row.area_id), name: textOf(row.area_name) })),
      promises: rowsOf(contract_list).map((row) => ({ id: textOf(row.id), name: textOf(row.name) })),
    }
  })
}
