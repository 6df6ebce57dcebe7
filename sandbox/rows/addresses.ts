/*
 * Serves listing, reading, adding, editing and deleting of addresses for two kinds of owner with
 * one set of handlers. A book tells them which array of the world to use, whose rows the caller
 * may touch and what the name and phone fields are called. Lookups by id search the caller's own
 * rows, so another owner's address counts as not found. Changes are made in place in the world's
 * arrays.
 */
import { list, page, refuse, type Call, type Controller } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import type { Address, SenderAddress } from '../records'
import type { World } from '../world'
import { areaText } from './regions'
import { latestFirst } from './sorting'

type Row = Omit<Address, 'memberId'>

interface Book<Owned extends Row> {
  all: (world: World) => Owned[]
  /**
   * Must give exactly one field: `own` filters by the first entry, and `address_add` spreads it
   * into the new row.
   */
  owner: (call: Call) => Omit<Owned, keyof Row>
  /** What the fields for name and phone are called. */
  names: { name: string; phone: string }
}

export const buyersBook: Book<Address> = {
  all: (world) => world.addresses,
  owner: ({ member }) => ({ memberId: member.id }),
  names: { name: 'true_name', phone: 'mob_phone' },
}
export const sendersBook: Book<SenderAddress> = {
  all: (world) => world.senderAddresses,
  owner: ({ seller }) => ({ storeId: seller.storeId }),
  names: { name: 'seller_name', phone: 'telphone' },
}

/**
 * `city_id` is the area's id rounded down to a hundred: 1234 gives 1200.
 */
export const addressRow = (world: World, { id, name, phone, areaId, address, isDefault }: Row, { names }: Pick<Book<Address>, 'names'> = buyersBook) => ({
  address_id: id,
  [names.name]: name,
  [names.phone]: phone,
  area_info: areaText(world, areaId),
  address,
  is_default: String(Number(isDefault)),
  area_id: areaId,
  city_id: Math.floor(areaId / 100) * 100,
})

/** The addresses of a buyer, or of a store. */
export function addressActions<Owned extends Row>(book: Book<Owned>) {
  const own = (call: Call) => {
    const [[field, owner]] = Object.entries(book.owner(call)) as [[keyof Owned, unknown]]
    return book.all(call.world).filter((one) => one[field] === owner)
  }
  const named = (call: Call) => rowOf(own(call), call.data.address_id, '地址不存在')

  /** The form's fields; whichever address is made the default one is the only one. */
  function readForm(call: Call): Omit<Row, 'id'> {
    const { world, data } = call
    const name = data[book.names.name]
    if (!name || !data.address) refuse('请填写完整的地址信息')
    const area = rowOf(world.regions, data.area_id, '请选择正确的地区')
    const isDefault = data.is_default === '1'
    // Comes after the checks above, so a refused form leaves the old default in place.
    if (isDefault) own(call).forEach((one) => void (one.isDefault = false))
    return { name, phone: data[book.names.phone] ?? '', areaId: area.id, address: data.address, isDefault }
  }

  return {
    address_list(call) {
      const all = latestFirst(call.world, own(call))
      // A checkout asks for all of them at once.
      const { rows, more } = page(all, { page: String(all.length), ...call.data })
      return list({ address_list: rows.map((one) => addressRow(call.world, one, book)) }, more)
    },
    address_info: (call) => ({ address_info: addressRow(call.world, named(call), book) }),
    address_add(call) {
      const all = book.all(call.world)
      all.push({ id: nextId(all), ...readForm(call), ...book.owner(call) } as Owned)
      return 1
    },
    address_edit(call) {
      // `named` is evaluated first, so an unknown id is refused before `readForm` clears any
      // default. When this row is cleared along with the others, the assignment sets it again.
      Object.assign(named(call), readForm(call))
      return 1
    },
    address_del(call) {
      const all = book.all(call.world)
      // `own` gives a filtered copy, so the row has to be cut out of the world's array itself.
      all.splice(all.indexOf(named(call)), 1)
      return 1
    },
  } satisfies Controller
}
