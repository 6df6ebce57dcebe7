import { textOf, type Fields } from '@/common/fields'

/** How far a demand or project has come. */
export interface Stage {
  /** Word of its glyph: "toubiaozhong", "jiaofuzhong" … */
  name: string
  text: string
}

/** What somebody looks for, as the lists show it. */
export type Demand = ReturnType<typeof readDemand>

export const readStage = (row: Fields): Stage => ({ name: textOf(row.status_rate), text: textOf(row.status) })

export const readDemand = (row: Fields) => ({
  id: textOf(row.id),
  title: textOf(row.title),
  text: textOf(row.context),
  stage: readStage(row),
})
