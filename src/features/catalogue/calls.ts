import { actionPath, zebopt } from '@/common/app'
import { fieldsOf, numberOf, readDatas, rowsOf, textOf, type Fields } from '@/common/fields'

/** A class or brand of goods, or a service: something with a name and a picture that leads to a list. */
export interface Entry {
  id: number
  name: string
  picture: string
}

export interface ClassGroup extends Entry {
  classes: Entry[]
}

export interface ServiceClass extends Entry {
  colour: string
}

/** Each kind of record has its own names for the same three things. */
const entry = (row: Fields, id: string, name: string, picture: string): Entry => ({
  id: numberOf(row[id]),
  name: textOf(row[name]),
  picture: textOf(row[picture]),
})
const goodsClass = (row: Fields) => entry(row, 'gc_id', 'gc_name', 'gc_image')

const quiet = (action: string) => zebopt({ url: actionPath(action), visible: false })

export const topClasses = async () =>
  readDatas(await quiet('goods_class'), (datas) => rowsOf(fieldsOf(datas).class_list).map(goodsClass))

export async function classGroups(topClass: number) {
  const reply = await zebopt({ url: actionPath('goods_class/get_child_all'), data: { gc_id: topClass }, visible: false })
  return readDatas(reply, (datas) =>
    rowsOf(fieldsOf(datas).class_list).map((row): ClassGroup => ({ ...goodsClass(row), classes: rowsOf(row.child).map(goodsClass) })),
  )
}

export const brands = async () =>
  readDatas(await quiet('brand/recommend_list'), (datas) =>
    rowsOf(fieldsOf(datas).brand_list).map((row) => entry(row, 'brand_id', 'brand_name', 'brand_pic')),
  )

export async function serviceClasses() {
  const reply = await zebopt({ url: actionPath('default/servicebigclass'), method: 'POST', visible: false })
  return readDatas(reply, (datas) =>
    rowsOf(fieldsOf(datas).list).map((row): ServiceClass => ({ ...entry(row, 'cate_id', 'cate_name', 'pic'), colour: textOf(row.i_color) })),
  )
}

export async function services(serviceClass: number) {
  const reply = await zebopt({ url: actionPath('default/smallclass'), method: 'POST', data: { id: serviceClass }, visible: false })
  return readDatas(reply, (datas) => rowsOf(datas).map((row) => entry(row, 'id', 'name', 'pic')))
}

export const centreBanner = async () =>
  readDatas(await quiet('default/servicecenterlist'), (datas) => textOf(fieldsOf(datas).advpic))
