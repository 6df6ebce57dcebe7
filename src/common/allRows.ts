import { mapReply, type Reply } from './app'

type Ask<Row> = (page: number) => Promise<Reply<Row[]>>

/** The rows of a list through all its pages, up to one that `isLast`. */
export async function allRows<Row>(ask: Ask<Row>, isLast: (row: Row) => unknown = () => false): Promise<Reply<Row[]>> {
  const rows: Row[] = []
  for (let page = 1; ; page++) {
    const reply = await ask(page)
    if (!reply.ok) return reply
    rows.push(...reply.datas)
    if (!reply.hasmore || !reply.datas.length || reply.datas.some(isLast)) return mapReply(reply, () => rows)
  }
}

/** The row of a list that is like this, or null; nothing while that can't be told. */
export async function findRow<Row>(ask: Ask<Row>, isLike: (row: Row) => unknown): Promise<Row | null | undefined> {
  const reply = await allRows(ask, isLike)
  return reply.ok ? (reply.datas.find(isLike) ?? null) : undefined
}
