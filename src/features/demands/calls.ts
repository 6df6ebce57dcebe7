import { guestRequest, memberRequest } from '@/common/app'
import { fieldsOf, rowsOf, textOf } from '@/common/fields'
import { readLatestDemand } from './records'

export const latestDemands = () =>
  guestRequest('demand/indexdemandlist', {}, { visible: false, read: (datas) => rowsOf(datas).map(readLatestDemand) })

/** Names of stores that have just taken an order. */
export const latestTrades = () =>
  guestRequest('default/tradeinfo', {}, { visible: false, read: (datas) => rowsOf(fieldsOf(datas).list).map((row) => textOf(row.storename)) })

export const publishDemand = (demand: { title: string; phone: string }) => memberRequest('publish/fabu', demand)
