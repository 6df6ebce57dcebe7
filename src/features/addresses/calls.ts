import { learn, mapReply, memberRequest, quiet, unheard, type Manner, type Reply } from '@/common/app'
import { deed } from '@/common/deed'
import { fieldsOf, listOf } from '@/common/fields'
import { areaFields } from '@/common/area'
import { readAddress, type Address, type AddressDraft } from './records'

export const readList = listOf('address_list', readAddress)
export const readOne = (datas: unknown) => readAddress(fieldsOf(fieldsOf(datas).address_info))

export const addressPage = (page: number) =>
  memberRequest('member_address/address_list', {}, { method: 'GET', page, read: readList })

/** All of them, for a choice. */
export const memberAddresses = (manner: Manner = { indicator: true }) => memberRequest('member_address/address_list', {}, { ...manner, read: readList })

const saysSame = (one: AddressDraft, other: AddressDraft) =>
  one.area.name === other.area.name && (['name', 'phone', 'street'] as const).every((field) => one[field] === other[field])

/** The member's latest address that says the same: the back end's answer to a new one names no id. */
export const findAddress = (draft: AddressDraft) =>
  learn(memberAddresses(), (all) => all.filter((one) => saysSame(one, draft)).sort((a, b) => Number(b.id) - Number(a.id))[0])

interface Calls {
  /** All of them, asked for without a word. */
  all: () => Promise<Reply<Address[]>>
  /** A form asks again before it is sent: that it can't be had is no news then. */
  load: (id: string) => Promise<Reply<Address>>
  /** Without an id it becomes a new address. */
  save: (draft: AddressDraft, id?: string) => Promise<Reply>
  remove: (id: string) => Promise<Reply>
}

/** How the addresses of a buyer or a store are kept, and what has become of them after a lost reply. */
export const addressCalls = ({ all, load, save, remove }: Calls) => ({
  load,
  save,
  /** Those that are there already. */
  known: async () => mapReply(await all(), (now) => now.map(({ id }) => id)),
  isThere(draft: AddressDraft, known: string[], id?: string): Promise<boolean | undefined> {
    // A change may be of nothing but the default.
    const isIt = (one: Address) => (id ? one.id === id && one.isDefault === draft.isDefault : !known.includes(one.id))
    return learn(all(), (now) => now.some((one) => saysSame(one, draft) && isIt(one)))
  },
  drop: (id: string) =>
    deed({
      send: () => remove(id),
      isThere: () => learn(all(), (left) => left.every((address) => address.id !== id)),
    }),
})
export type AddressCalls = ReturnType<typeof addressCalls>

/** What the buyer's and the seller's actions call alike. */
export const addressFields = ({ area, street, isDefault }: AddressDraft) => ({
  ...areaFields(area),
  address: street,
  is_default: isDefault ? 1 : 0,
})

export const buyerAddresses = addressCalls({
  all: () => memberAddresses(quiet),
  load: (id) => memberRequest('member_address/address_info', { address_id: id }, { ...quiet, read: readOne }),
  save: (draft, id) =>
    memberRequest(`member_address/${id ? 'address_edit' : 'address_add'}`, { true_name: draft.name, mob_phone: draft.phone, ...addressFields(draft), address_id: id }, unheard),
  remove: (id) => memberRequest('member_address/address_del', { address_id: id }, unheard),
})
