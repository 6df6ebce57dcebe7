import { fieldsOf, listOf, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { commentReader } from '@/features/comments/records'
import { readDemand, readStage } from './demand'

/** How many stores take part, and for how long others can. */
export type MarketDemand = ReturnType<typeof readMarketDemand>

export interface BiddingStore {
  id: string
  name: string
  logo: string
  type: string
  cases: string
  goods: string
}

const readInterest = (row: Fields) => ({
  bidders: textOf(row.count),
  /** "3天后截止"; empty once it is closed. */
  closes: numberOf(row.day) > 0 ? `${textOf(row.day)}天后截止` : '',
})

export const readMarketDemand = (row: Fields) => ({
  ...readDemand(row),
  ...readInterest(row),
  providers: rowsOf(row.servicename).map(({ name }) => textOf(name)),
})

/** Undefined when the back end knows no such demand. */
export function readDemandDetail(datas: unknown) {
  const { publish_info, mytblist } = fieldsOf(datas)
  const info = fieldsOf(publish_info)
  if (!Object.keys(info).length) return undefined
  return {
    ...readInterest(info),
    title: textOf(info.publish_name),
    publisher: { id: textOf(info.member_id), name: textOf(info.member_name), avatar: textOf(info.member_avatar) },
    stage: readStage(info),
    /** HTML, written by the publisher. */
    html: textOf(info.context),
    messageCount: textOf(info.messagecount),
    stores: rowsOf(mytblist).map((row) => ({
      id: textOf(row.store_id),
      name: textOf(row.store_name),
      logo: textOf(row.store_avatar),
      type: textOf(row.store_type),
      cases: textOf(row.picture_num),
      goods: textOf(row.goods_count),
    })),
  }
}

export const readMessage = commentReader({ id: 'message_id', text: 'message_content', ups: 'message_up' })

/** Each level names its ids otherwise. */
export const readTradeClasses = (id: 'cate_id' | 'id' | 'subid') =>
  listOf('list', (row) => ({ id: textOf(row[id]), name: textOf(row.name ?? row.cate_name), picture: textOf(row.pic) }))
export type TradeClass = ReturnType<ReturnType<typeof readTradeClasses>>[number]

/**
 * The order in which the top classes are shown: backwards, then the third and fifth change places, then the fourth
 * and sixth. Where one of two places is missing, the other one's class moves to the end.
 */
export function inShownOrder<Row>(rows: readonly Row[]): Row[] {
  const shown = [...rows].reverse()
  for (const [one, other] of [[2, 4], [3, 5]] as const) {
    if (other < shown.length) [shown[one], shown[other]] = [shown[other]!, shown[one]!]
    else if (one < shown.length) shown.push(...shown.splice(one, 1))
  }
  return shown
}
