import { actionPath, memberRequest, zebopt } from '@/common/app'
import { fieldsOf, readDatas, rowsOf, textOf } from '@/common/fields'
import { readLatestDemand } from './records'

export async function latestDemands() {
  const reply = await zebopt({ url: actionPath('demand/indexdemandlist'), method: 'POST', visible: false })
  return readDatas(reply, (datas) => rowsOf(datas).map(readLatestDemand))
}

/** Names of stores that have just taken an order. */
export async function latestTrades() {
  const reply = await zebopt({ url: actionPath('default/tradeinfo'), method: 'POST', visible: false })
  return readDatas(reply, (datas) => rowsOf(fieldsOf(datas).list).map((row) => textOf(row.storename)))
}

export const publishDemand = (demand: { title: string; phone: string }) => memberRequest('publish/fabu', demand)
