import type { Reply } from './app'

/** The row of a list that is like this, or null; nothing while that can't be told. */
export async function findRow<Row>(ask: (page: number) => Promise<Reply<Row[]>>, isLike: (row: Row) => unknown): Promise<Row | null | undefined> {
  for (let page = 1; ; page++) {
    const reply = await ask(page)
    if (!reply.ok) return undefined
    const row = reply.datas.find(isLike)
    if (row || !reply.hasmore || !reply.datas.length) return row ?? null
  }
}
