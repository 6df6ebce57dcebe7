import type { Address } from '../records'
import type { World } from '../world'
import { areaText } from './regions'

export const addressRow = (world: World, { id, name, phone, areaId, address, isDefault }: Address) => ({
  address_id: id,
  true_name: name,
  mob_phone: phone,
  area_info: areaText(world, areaId),
  address,
  is_default: String(Number(isDefault)),
  area_id: areaId,
  city_id: Math.floor(areaId / 100) * 100,
})
