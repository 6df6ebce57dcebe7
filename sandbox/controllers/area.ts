import type { Controller } from '../frame/controller'

export default {
  area_list({ world, data }) {
    const parentId = Number(data.area_id ?? 0)
    const rows = world.regions.filter((region) => region.parentId === parentId)
    return { area_list: rows.map(({ id, name }) => ({ area_id: id, area_name: name })) }
  },
} satisfies Controller
