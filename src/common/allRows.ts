import { asFailure, learn, lostText, mapReply, type Reply } from './app'

export type Ask<Row> = (page: number) => Promise<Reply<Row[]>>

/** Longer lists aren't read to their end: what they hold can't be told. */
const mostPages = 10

/** The rows of a list through all its pages, up to one that `isLast`. */
export async function allRows<Row>(ask: Ask<Row>, isLast: (row: Row) => unknown = () => false): Promise<Reply<Row[]>> {
  const rows: Row[] = []
  for (let page = 1; ; page++) {
    const reply = await ask(page)
    if (!reply.ok) return reply
    rows.push(...reply.datas)
    if (!reply.hasmore || !reply.datas.length || reply.datas.some(isLast)) return mapReply(reply, () => rows)
    if (page === mostPages) return asFailure(reply, 'unknown', lostText)
  }
}

/** The row of a list that is like this, or null; nothing while that can't be told. */
export const findRow = <Row>(ask: Ask<Row>, isLike: (row: Row) => unknown): Promise<Row | null | undefined> =>
  learn(allRows(ask, isLike), (rows) => rows.find(isLike) ?? null)

/** Whether a list has such a row; nothing while that can't be told. */
export const hasRow = <Row>(ask: Ask<Row>, isLike: (row: Row) => unknown): Promise<boolean | undefined> =>
  learn(allRows(ask, isLike), (rows) => rows.some(isLike))
