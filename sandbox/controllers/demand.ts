/*
 * Offers the first five public demands, each with its date as text and the name of the first class
 * on its path, if any.
 */
import type { Controller } from '../frame/controller'
import { dateText } from '../rows/dates'
import { classPath, demandRow, publicDemands } from '../rows/projects/demands'

export default {
  indexdemandlist: ({ world }) =>
    publicDemands(world)
      .slice(0, 5)
      .map((demand) => ({
        ...demandRow(demand),
        bigclass: classPath(world, demand.classId)[0]?.name,
        fabutime: dateText(demand.publishedAt),
      })),
} satisfies Controller
