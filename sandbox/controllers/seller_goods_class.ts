/*
 * Answers the goods classes directly below the parent class `gc_id`, by id and name.
 */
import type { Controller } from '../frame/controller'

export default {
  class_list: ({ world, seller, data }) => ({
    class_list: world.goodsClasses.filter(({ parentId }) => seller && parentId === Number(data.gc_id)).map(({ id, name }) => ({ gc_id: String(id), gc_name: name })),
  }),
} satisfies Controller
