import { refuse } from '../frame/controller'
import type { Demand } from '../records'
import type { World } from '../world'

const stages: Record<Demand['state'], string> = {
  daishenhe: '待审核',
  toubiaozhong: '投标中',
  xuanbiaozhong: '选标中',
  jiaofuzhong: '交付中',
  yijieshu: '已结束',
}

/** What every list of demands says of one. */
export const demandRow = (demand: Demand) => ({
  id: demand.id,
  title: demand.title,
  context: demand.text,
  status_rate: demand.state,
  status: stages[demand.state],
})

export const className = (world: World, demand: Demand): string =>
  world.serviceClasses.find((one) => one.id === demand.classId)?.name ?? refuse('分类不存在')

/** Those that the platform has let through, the latest first. */
export const publicDemands = (world: World): Demand[] =>
  world.demands.filter((demand) => demand.state !== 'daishenhe').sort((a, b) => b.publishedAt - a.publishedAt)
