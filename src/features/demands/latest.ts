/*
 * Fetches the newest demands and the names of stores with recent trades, both silently.
 */
import { guestRequest } from '@/common/app'
import { listOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { readDemand } from './demand'

export type LatestDemand = ReturnType<typeof readLatestDemand>

const readLatestDemand = (row: Fields) => ({
  ...readDemand(row),
  className: textOf(row.bigclass),
  publishedAt: textOf(row.fabutime),
})

/**
 * The rows are the reply's data itself here, not a list under a key as in `latestTrades`.
 */
export const latestDemands = () =>
  guestRequest('demand/indexdemandlist', {}, { silent: true, read: (datas) => rowsOf(datas).map(readLatestDemand) })

/** Names of stores that have just taken an order. */
export const latestTrades = () =>
  guestRequest('default/tradeinfo', {}, { silent: true, read: listOf('list', (row) => textOf(row.storename)) })
