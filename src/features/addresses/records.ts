import { textOf, type Fields } from '@/common/fields'

export interface Address {
  id: string
  name: string
  phone: string
  area: string
  /** Street and house, where the back end tells them. */
  street: string
}

export const readAddress = (row: Fields): Address => ({
  id: textOf(row.address_id),
  name: textOf(row.true_name),
  phone: textOf(row.mob_phone),
  area: textOf(row.area_info),
  street: textOf(row.address),
})
