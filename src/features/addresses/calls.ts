import { findOut, memberRequest, unheard } from '@/common/app'
import { fieldsOf, rowsOf } from '@/common/fields'
import { readAddress, type Address, type AddressDraft } from './records'

const readList = (datas: unknown) => rowsOf(fieldsOf(datas).address_list).map(readAddress)

export const addressPage = (page: number) =>
  memberRequest('member_address/address_list', {}, { method: 'GET', page, indicator: false, read: readList })

/** All of them, for a choice. */
export const memberAddresses = ({ visible = true } = {}) => memberRequest('member_address/address_list', {}, { visible, read: readList })

/** The member's latest address that says the same: the back end's answer to a new one names no id. */
export async function findAddress(draft: AddressDraft, manner?: { visible: boolean }): Promise<Address | undefined> {
  const reply = await memberAddresses(manner)
  if (!reply.ok) return undefined
  return reply.datas
    .filter(({ name, phone, area, street }) => name === draft.name && phone === draft.phone && area === draft.area && street === draft.street)
    .sort((a, b) => Number(b.id) - Number(a.id))[0]
}

export const loadAddress = (id: string) =>
  memberRequest('member_address/address_info', { address_id: id }, { indicator: false, read: (datas) => readAddress(fieldsOf(fieldsOf(datas).address_info)) })

/** Without an id it becomes a new address. */
export function saveAddress(draft: AddressDraft, id?: string) {
  const fields = {
    true_name: draft.name,
    mob_phone: draft.phone,
    city_id: draft.cityId,
    area_id: draft.areaId,
    address: draft.street,
    area_info: draft.area,
    is_default: draft.isDefault ? 1 : 0,
  }
  if (id) return memberRequest('member_address/address_edit', { ...fields, address_id: id })
  return findOut(memberRequest('member_address/address_add', fields, unheard), async () => Boolean(await findAddress(draft, { visible: false })))
}

export const deleteAddress = (id: string) =>
  findOut(memberRequest('member_address/address_del', { address_id: id }, unheard), async () => {
    const left = await memberAddresses({ visible: false })
    return left.ok && left.datas.every((address) => address.id !== id)
  })
