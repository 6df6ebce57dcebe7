import { areaList } from '@vant/area-data'
import type { Region } from '../records'

/** Cities that are not divided: 东莞, 中山, 儋州, 嘉峪关. */
const undivided = new Set([441900, 442000, 460400, 620200])

const parentOf = (id: number, size: number) => Math.floor(id / size) * size

const rows = (names: Record<string, string>, parent: (id: number) => number): Region[] =>
  Object.entries(names).map(([id, name]) => ({ id: Number(id), name, parentId: parent(Number(id)) }))

/** Provinces, cities and districts by their official codes. */
export const regions: readonly Region[] = [
  ...rows(areaList.province_list, () => 0),
  ...rows(areaList.city_list, (id) => parentOf(id, 10_000)),
  ...rows(areaList.county_list, (id) => parentOf(id, 100)).filter((region) => !undivided.has(region.parentId)),
]
