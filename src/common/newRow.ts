import { learn, mapReply, type Reply } from './app'

/** How a deed tells that the back end has what was sent: a row like it that wasn't among the `latest` before. */
export const newRow = <Row extends { id: string }>(latest: () => Promise<Reply<Row[]>>, isLike: (row: Row) => boolean) => ({
  mark: async () => mapReply(await latest(), (rows) => rows.map(({ id }) => id)),
  isThere: (before: string[]) => learn(latest(), (rows) => rows.some((row) => !before.includes(row.id) && isLike(row))),
})
