import { flagOf, textOf, type Fields } from '@/common/fields'
import { noArea, readArea, type Area } from '@/common/area'

/** What the address form asks for. */
export interface AddressDraft {
  name: string
  phone: string
  area: Area
  /** Street and house, where the back end tells them. */
  street: string
  isDefault: boolean
}

export const blankAddress = (): AddressDraft => ({ name: '', phone: '', area: noArea(), street: '', isDefault: false })

export type Address = ReturnType<typeof readAddress>

/** Of a buyer, or of a store that sends from there. */
export const readAddress = (row: Fields) => ({
  id: textOf(row.address_id),
  name: textOf(row.true_name ?? row.seller_name),
  phone: textOf(row.mob_phone ?? row.telphone),
  area: readArea(row),
  street: textOf(row.address),
  isDefault: flagOf(row.is_default),
})

/** What an address still lacks; empty when it can be saved. `use` is "收货" or "发货". */
export function faultOf({ name, phone, area }: AddressDraft, use: string): string {
  if (!name) return '请输入收货人姓名'
  if (phone.length !== 11) return '请输入正确的手机号'
  return area.name ? '' : `请选择正确的${use}地区`
}
