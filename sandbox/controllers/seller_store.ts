import type { Controller } from '../frame/controller'
import { productClasses } from '../rows/productClasses'

export default {
  search_productinfo: ({ world, data }) => ({ list: productClasses(world, Number(data.id)) }),
} satisfies Controller
