import type { Controller } from '../frame/controller'
import { className, demandRow, publicDemands } from '../rows/demands'

export default {
  indexdemandlist: ({ world }) =>
    publicDemands(world)
      .slice(0, 5)
      .map((demand) => ({
        ...demandRow(demand),
        bigclass: className(world, demand),
        fabutime: new Date(demand.publishedAt * 1000).toISOString().slice(0, 10),
      })),
} satisfies Controller
