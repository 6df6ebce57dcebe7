import { refuse } from './controller'

/** The row with an id that came in a field or from another row; without one the action is refused. */
export function rowOf<Row extends { id: number }>(rows: readonly Row[], id: string | number | undefined, missing = '数据不存在'): Row {
  return rows.find((row) => row.id === Number(id)) ?? refuse(missing)
}

export const nextId = (rows: readonly { id: number }[]): number => Math.max(0, ...rows.map((row) => row.id)) + 1

/** Of a record only what is named: an action tells no more than it has promised. */
export const only = (row: object, ...names: string[]) => Object.fromEntries(names.map((name) => [name, (row as Record<string, unknown>)[name]]))

/** The record but for what is named: where nearly all of it is promised. */
export const without = (row: object, ...names: string[]) => Object.fromEntries(Object.entries(row).filter(([name]) => !names.includes(name)))
