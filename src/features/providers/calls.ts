import { actionPath, zebopt } from '@/common/app'
import { fieldsOf, numberOf, readDatas, rowsOf, textOf } from '@/common/fields'

/** A store that offers services. */
export interface Provider {
  id: number
  name: string
  logo: string
  description: string
  cases: number
  goods: number
}

export async function providersPage(page: number, { service, name }: { service: string; name: string }) {
  const data = { jiaose_type: service || 0, gc_id: 0, store_name: name, page: 10, curpage: page }
  const reply = await zebopt({ url: actionPath('service/index'), data, indicator: false })
  return readDatas(reply, (datas) =>
    rowsOf(fieldsOf(datas).store_list).map(
      (row): Provider => ({
        id: numberOf(row.store_id),
        name: textOf(row.store_name),
        logo: textOf(row.mer_logo),
        description: textOf(row.store_description),
        cases: numberOf(row.store_picture_sum),
        goods: numberOf(row.store_goods_sum),
      }),
    ),
  )
}

export const providersBanner = async () =>
  readDatas(await zebopt({ url: actionPath('service/class_adv'), visible: false }), (datas) => textOf(fieldsOf(fieldsOf(datas).adv).adv_pic))
