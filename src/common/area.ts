import { textOf, type Fields } from './fields'

/** A region that was chosen, as records and forms hold it. */
export interface Area {
  id: string
  cityId: string
  /** Province, city and district in words. */
  name: string
}

export const noArea = (): Area => ({ id: '', cityId: '', name: '' })

export const readArea = (row: Fields): Area => ({ id: textOf(row.area_id), cityId: textOf(row.city_id), name: textOf(row.area_info) })

export const areaFields = ({ id, cityId, name }: Area) => ({ area_id: id, city_id: cityId, area_info: name })
