/*
 * Answers the tree of goods classes by level: the top classes, or two levels below a given class.
 * Both replies are built by `below` and `row`.
 */
import type { Controller } from '../frame/controller'
import type { GoodsClass } from '../records'
import type { World } from '../world'

/**
 * Direct children only; top classes carry the parent 0.
 */
const below = (world: World, id: number) => world.goodsClasses.filter((one) => one.parentId === id)
const row = ({ id, name }: GoodsClass) => ({ gc_id: id, gc_name: name })

export default {
  index: ({ world }) => ({ class_list: below(world, 0).map(row) }),
  get_child_all: ({ world, data }) => ({
    class_list: below(world, Number(data.gc_id)).map((one) => ({ ...row(one), child: below(world, one.id).map((child) => ({ ...row(child), gc_image: child.picture })) })),
  }),
} satisfies Controller
