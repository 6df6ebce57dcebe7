import { memberRequest } from '@/common/app'
import { fieldsOf, rowsOf } from '@/common/fields'
import { readAddress, type AddressDraft } from './records'

const readList = (datas: unknown) => rowsOf(fieldsOf(datas).address_list).map(readAddress)

export const addressPage = (page: number) =>
  memberRequest('member_address/address_list', {}, { method: 'GET', page, indicator: false, read: readList })

/** All of them, for a choice. */
export const memberAddresses = () => memberRequest('member_address/address_list', {}, { read: readList })

export const loadAddress = (id: string) =>
  memberRequest('member_address/address_info', { address_id: id }, { indicator: false, read: (datas) => readAddress(fieldsOf(fieldsOf(datas).address_info)) })

/** Without an id it becomes a new address. */
export const saveAddress = (draft: AddressDraft, id?: string) =>
  memberRequest(id ? 'member_address/address_edit' : 'member_address/address_add', {
    true_name: draft.name,
    mob_phone: draft.phone,
    city_id: draft.cityId,
    area_id: draft.areaId,
    address: draft.street,
    area_info: draft.area,
    is_default: draft.isDefault ? 1 : 0,
    ...(id && { address_id: id }),
  })

export const deleteAddress = (id: string) => memberRequest('member_address/address_del', { address_id: id })
