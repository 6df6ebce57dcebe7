import { allRows, type Ask } from './allRows'
import { learn, mapReply } from './app'

/**
 * How a deed tells that the back end has what was sent: a row like it that wasn't in the list before. Few lists promise an
 * order, so all of it is read. Where a look at the row itself is needed, `isLike` may take its time, or not know.
 */
export function newRow<Row extends { id: string }>(ask: Ask<Row>, isLike: (row: Row) => boolean | undefined | Promise<boolean | undefined>) {
  return {
    mark: async () => mapReply(await allRows(ask), (rows) => rows.map(({ id }) => id)),
    async isThere(before: string[]): Promise<boolean | undefined> {
      const rows = await learn(allRows(ask), (all) => all.filter(({ id }) => !before.includes(id)))
      const answers = rows && (await Promise.all(rows.map(isLike)))
      if (answers?.includes(true)) return true
      return answers && !answers.includes(undefined) ? false : undefined
    },
  }
}
