import type { World } from '../world'

/** The classes below one, or the top ones without it, as stores choose what they deal in. */
export const productClasses = (world: World, parentId = 0) =>
  world.goodsClasses.filter((one) => one.parentId === parentId).map(({ id, name }) => ({ id: String(id), name }))
