/*
 * Lists the regions below `area_id`, beginning from 0 without one.
 */
import type { Controller } from '../frame/controller'
import { regionsBelow } from '../rows/regions'

export default {
  area_list: ({ world, data }) => ({ area_list: regionsBelow(world, Number(data.area_id ?? 0)) }),
} satisfies Controller
