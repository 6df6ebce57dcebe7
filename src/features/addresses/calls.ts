import { mapReply, memberRequest, unheard } from '@/common/app'
import { deed } from '@/common/deed'
import { fieldsOf, rowsOf } from '@/common/fields'
import { readAddress, type Address, type AddressDraft } from './records'

const readList = (datas: unknown) => rowsOf(fieldsOf(datas).address_list).map(readAddress)

export const addressPage = (page: number) =>
  memberRequest('member_address/address_list', {}, { method: 'GET', page, indicator: false, read: readList })

/** All of them, for a choice. */
export const memberAddresses = ({ visible = true } = {}) => memberRequest('member_address/address_list', {}, { visible, read: readList })

const saysSame = (one: AddressDraft, other: AddressDraft) =>
  (['name', 'phone', 'area', 'street'] as const).every((field) => one[field] === other[field])

/** The member's latest address that says the same: the back end's answer to a new one names no id. */
export async function findAddress(draft: AddressDraft): Promise<Address | undefined> {
  const reply = await memberAddresses()
  if (!reply.ok) return undefined
  return reply.datas.filter((one) => saysSame(one, draft)).sort((a, b) => Number(b.id) - Number(a.id))[0]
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
  return id ? memberRequest('member_address/address_edit', { ...fields, address_id: id }, unheard) : memberRequest('member_address/address_add', fields, unheard)
}

/** Those that are there already. */
export const knownAddresses = async () => mapReply(await memberAddresses({ visible: false }), (all) => all.map(({ id }) => id))

export async function isAddressThere(draft: AddressDraft, known: string[], id?: string): Promise<boolean | undefined> {
  const now = await memberAddresses({ visible: false })
  return now.ok ? now.datas.some((one) => saysSame(one, draft) && (id ? one.id === id : !known.includes(one.id))) : undefined
}

export const deleteAddress = (id: string) =>
  deed({
    send: () => memberRequest('member_address/address_del', { address_id: id }, unheard),
    async isThere() {
      const left = await memberAddresses({ visible: false })
      return left.ok && left.datas.every((address) => address.id !== id)
    },
  })
