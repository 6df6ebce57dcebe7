import { isShared, type World } from '../world'

/** For lists whose order nobody promises: what still waits comes first, and what is new is never the first of them. */
export const waitingFirst =
  <Row extends { at: number; id: number }>(waits: (row: Row) => boolean) =>
  (one: Row, other: Row): number =>
    Number(waits(other)) - Number(waits(one)) || one.at - other.at || one.id - other.id

interface Dated {
  id: number
  at?: number
  placedAt?: number
  publishedAt?: number
  addedAt?: number
}
const timeOf = ({ at, placedAt, publishedAt, addedAt }: Dated): number => at ?? placedAt ?? publishedAt ?? addedAt ?? 0

/** For lists in which people look for what they have just done: they find it on top. Roads get the rows as they come here. */
export const latestFirst = <Row extends Dated>(world: World, rows: Row[]): Row[] =>
  isShared(world) ? rows.toSorted((one, other) => timeOf(other) - timeOf(one) || other.id - one.id) : rows
