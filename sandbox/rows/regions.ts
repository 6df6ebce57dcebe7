/*
 * Walks the region tree, in which each region names its parent; both climbs end where no region
 * has the id asked for.
 */
import type { World } from '../world'

/** The regions right below one; 0 gives the provinces. */
export const regionsBelow = (world: World, parentId: number) =>
  world.regions.filter((region) => region.parentId === parentId).map(({ id, name }) => ({ area_id: id, area_name: name }))

/** "浙江省 杭州市 西湖区" */
export function areaText(world: World, areaId: number): string {
  // The parents' text comes first, and empty parts are dropped so that no stray space leads.
  const area = world.regions.find((region) => region.id === areaId)
  if (!area) return ''
  return [areaText(world, area.parentId), area.name].filter(Boolean).join(' ')
}

export function isWithin(world: World, areaId: number, region: number): boolean {
  // A region lies within itself.
  const area = world.regions.find((one) => one.id === areaId)
  return areaId === region || (area !== undefined && isWithin(world, area.parentId, region))
}
