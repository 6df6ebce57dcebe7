/*
 * Reads branches and outlets from rows whose fields are named differently, into records that share
 * `name`, `address` and `phone`. The exported types follow from the readers.
 */
import { numberOf, textOf, type Fields } from '@/common/fields'
import type { Place } from '@/common/map'
import { priceText } from '@/common/money'

export type Branch = ReturnType<typeof readBranch>

/** A branch and where it lies. */
type PlacedBranch = Branch & Place

/** Where goods can be picked up, perhaps for another price. */
export type Outlet = ReturnType<typeof readOutlet>

const readBranch = (row: Fields) => ({
  name: textOf(row.name_info),
  address: textOf(row.address_info),
  phone: textOf(row.phone_info),
})

export const readPlacedBranch = (row: Fields): PlacedBranch => ({ ...readBranch(row), longitude: numberOf(row.lng), latitude: numberOf(row.lat) })

/**
 * A field added here also reaches `outletFront`, which spreads the result. `price` comes from
 * `vendalo_chain_price`, not from the `chain_price` of an outlet's goods.
 */
export const readOutlet = (row: Fields) => ({
  id: numberOf(row.chain_id),
  name: textOf(row.chain_name),
  area: textOf(row.area_info),
  address: textOf(row.chain_address),
  phone: textOf(row.chain_phone),
  price: priceText(textOf(row.vendalo_chain_price)),
})
