import { textOf, type Fields } from '@/common/fields'

/** What somebody looks for, as the lists show it. */
export interface Demand {
  id: string
  title: string
  text: string
  /** Word of the stage's glyph: "toubiaozhong", "jiaofuzhong" … */
  stage: string
  stageText: string
}

interface LatestDemand extends Demand {
  className: string
  publishedAt: string
}

const readDemand = (row: Fields): Demand => ({
  id: textOf(row.id),
  title: textOf(row.title),
  text: textOf(row.context),
  stage: textOf(row.status_rate),
  stageText: textOf(row.status),
})

export const readLatestDemand = (row: Fields): LatestDemand => ({
  ...readDemand(row),
  className: textOf(row.bigclass),
  publishedAt: textOf(row.fabutime),
})
