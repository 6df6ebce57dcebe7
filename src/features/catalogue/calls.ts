/*
 * Asks the back end for the lists a catalogue starts from: goods classes, brands, services and a
 * banner picture. Replies name the same things differently, so the readers pass their field names
 * to `entry`, which gives them one shape. The goods, brand and banner requests share their options
 * through `quietly`.
 */
import { guestRequest, quiet } from '@/common/app'
import { fieldsOf, listOf, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'

/** A class or brand of goods, or a service: something with a name and a picture that leads to a list. */
export interface Entry {
  id: number
  name: string
  picture: string
}

export type ClassGroup = ReturnType<typeof readClassGroup>
/**
 * `goodsClass` is declared further down, which works because it is looked up only when a reply is
 * read, after the module has loaded.
 */
const readClassGroup = (row: Fields) => ({ ...goodsClass(row), classes: rowsOf(row.child).map(goodsClass) })

const readServiceClass = (row: Fields) => ({ ...entry(row, 'cate_id', 'cate_name', 'pic'), colour: textOf(row.i_color) })

/** Each kind of record has its own names for the same three things. */
const entry = (row: Fields, id: string, name: string, picture: string): Entry => ({
  id: numberOf(row[id]),
  name: textOf(row[name]),
  picture: textOf(row[picture]),
})
const goodsClass = (row: Fields) => entry(row, 'gc_id', 'gc_name', 'gc_image')

/**
 * `as const` keeps the method's type at the literal 'GET' instead of widening it to string when it
 * is spread into the options.
 */
const quietly = { ...quiet, method: 'GET' } as const

export const topClasses = () =>
  guestRequest('goods_class', {}, { ...quietly, read: listOf('class_list', goodsClass) })

export const classGroups = (topClass: number) =>
  guestRequest('goods_class/get_child_all', { gc_id: topClass }, {
    ...quietly,
    read: listOf('class_list', readClassGroup),
  })

export const brands = () =>
  guestRequest('brand/recommend_list', {}, { ...quietly, read: listOf('brand_list', (row) => entry(row, 'brand_id', 'brand_name', 'brand_pic')) })

export const serviceClasses = () =>
  guestRequest('default/servicebigclass', {}, {
    ...quiet,
    read: listOf('list', readServiceClass),
  })

export const services = (serviceClass: number) =>
  guestRequest('default/smallclass', { id: serviceClass }, {
    ...quiet,
    // Here the reply itself is the list, not a field of it, so `rowsOf` takes it directly where
    // the others use `listOf` with a name.
    read: (datas) => rowsOf(datas).map((row) => entry(row, 'id', 'name', 'pic')),
  })

export const centreBanner = () =>
  guestRequest('default/servicecenterlist', {}, { ...quietly, read: (datas) => textOf(fieldsOf(datas).advpic) })
