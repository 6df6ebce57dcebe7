import { toast } from '@/platform/dialogs'
import { openOutside } from '@/platform/outside'
import { mapAddress } from './app'

/** A place as the back end names it: its position is BD-09, Baidu's own. */
export interface Place {
  longitude: number
  latitude: number
  name: string
  address: string
}

/** From BD-09 to GCJ-02, by which all other Chinese maps count. */
export function fromBaidu(longitude: number, latitude: number): { longitude: number; latitude: number } {
  const turns = (3000 * Math.PI) / 180
  const x = longitude - 0.0065
  const y = latitude - 0.006
  const distance = Math.hypot(x, y) - 0.00002 * Math.sin(y * turns)
  const angle = Math.atan2(y, x) - 0.000003 * Math.cos(x * turns)
  return { longitude: distance * Math.cos(angle), latitude: distance * Math.sin(angle) }
}

/** The map's web address for a place, out of the deployment's pattern. */
export function mapLink(pattern: string, { longitude, latitude, name, address }: Place): string {
  const values = new Map(Object.entries({ ...fromBaidu(longitude, latitude), name: name || address, address }))
  return pattern.replace(/\{(\w+)\}/g, (whole, word: string) => (values.has(word) ? encodeURIComponent(values.get(word)!) : whole))
}

/** Opens the place in the map app where there is one, else on the map's web page. */
export function openPlace(place: Place): void {
  // No store stands in the sea off Africa: a zero means that nobody has entered the position.
  if (!place.longitude || !place.latitude) toast('暂无位置信息')
  else openOutside(mapLink(mapAddress, place))
}
