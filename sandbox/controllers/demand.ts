import type { Controller } from '../frame/controller'
import { dateText } from '../rows/dates'
import { className, demandRow, publicDemands } from '../rows/demands'

export default {
  indexdemandlist: ({ world }) =>
    publicDemands(world)
      .slice(0, 5)
      .map((demand) => ({
        ...demandRow(demand),
        bigclass: className(world, demand),
        fabutime: dateText(demand.publishedAt),
      })),
} satisfies Controller
