/*
 * Gives every brand under the field names of the interface, without paging.
 */
import type { Controller } from '../frame/controller'

export default {
  recommend_list: ({ world }) => ({
    brand_list: world.brands.map(({ id, name, picture }) => ({ brand_id: id, brand_name: name, brand_pic: picture })),
  }),
} satisfies Controller
