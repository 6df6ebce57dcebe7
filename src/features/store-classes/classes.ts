import type { FormFields, Side } from '@/common/app'
import { fieldsOf, rowsOf, textOf } from '@/common/fields'

/** A class of products. */
export interface ProductClass {
  id: string
  name: string
}

/** What a store deals in: a class of the third level, after the two above it. */
export type ClassPick = [top: ProductClass, middle: ProductClass, picked: ProductClass]

export const readClasses = (list: unknown): ProductClass[] => rowsOf(list).map((row) => ({ id: textOf(row.id), name: textOf(row.name) }))

/** The classes below one, for members who apply for a store and for sellers. */
export const classesBelow = ({ name, request }: Side, id: string) =>
  request(`${name === 'seller' ? 'seller_store' : 'join'}/search_productinfo`, { id }, {
    read: (datas) => readClasses(fieldsOf(datas).list),
  })

/** The picks as forms send them. */
export function classFields(picks: readonly ClassPick[]): FormFields {
  const encoded = (field: keyof ProductClass) => picks.map((classes) => `${classes.map((one) => one[field]).join(',')}|`).join('')
  return { store_class: encoded('id'), store_class_name: encoded('name') }
}
