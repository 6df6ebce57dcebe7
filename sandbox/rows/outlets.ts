import type { Outlet } from '../records'
import type { World } from '../world'
import { areaText } from './regions'

/** An outlet with what the goods cost there. */
export const outletRow = (world: World, { id, name, areaId, address, phone }: Outlet, price: string) => ({
  chain_id: id,
  chain_name: name,
  chain_address: address,
  chain_phone: phone,
  area_info: areaText(world, areaId),
  vendalo_chain_price: price,
})
