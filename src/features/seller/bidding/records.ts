import { dateText } from '@/common/dates'
import { fieldsOf, isGiven, listOf, neededFields, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { priceText } from '@/common/money'
import { readArea, type Area } from '@/common/area'
import type { Instalment } from '@/features/projects/records'

/** What every row of the bidding centre says of its demand. A store's bid goes by the demand's id too. */
export interface BiddingHead {
  id: string
  name: string
  stage: string
  /** Who has published it; not every list says. */
  publisherId?: string
}

/** A demand that stores can bid on. */
type OpenDemand = ReturnType<typeof readDemand>

type OwnBid = ReturnType<typeof readOwnBid>

/** Work that the store has won. */
interface WonProject {
  publisher: string
  publishedAt: string
  isUnderway: boolean
  instalments: (Pick<Instalment, 'names' | 'plan' | 'amount'> & { state: string; isToReview: boolean })[]
}

export type BiddingRow = BiddingHead & { demand?: OpenDemand; bid?: OwnBid; won?: WonProject }

/** "0" is a date too, the first there is. */
const endText = (seconds: string) => (seconds ? dateText(numberOf(seconds) || 1) : '')

const readDemand = (row: Fields) => ({
  publisher: textOf(row.user_name),
  area: textOf(row.areatext),
  type: textOf(row.fabu_tpye),
  ends: endText(textOf(row.fabu_endtime)),
  text: textOf(row.fabu_demand),
  bidders: textOf(row.canyu_nums),
})

const readOwnBid = (row: Fields) => ({
  award: textOf(row.is_zb),
  price: textOf(row.total_price),
  days: textOf(row.day),
  at: textOf(row.tb_time),
  text: textOf(row.describe),
})

const readWon = (row: Fields, state: string): WonProject => ({
  publisher: textOf(row.fabu_name),
  publishedAt: textOf(row.fabu_time),
  isUnderway: state === '3',
  instalments: rowsOf(row.list).map((one) => ({
    names: { id: textOf(one.id), order_sn: textOf(one.order_sn), pay_sn: textOf(one.pay_sn) },
    plan: textOf(one.pay_fangshi),
    amount: priceText(textOf(one.total_amount)),
    state: textOf(one.statetext),
    isToReview: one.is_evaluation === true || isGiven(one.is_evaluation),
  })),
})

export const readBiddingRows = (state: string) => listOf('list', (row): BiddingRow => ({
  id: textOf(row.id),
  name: textOf(row.name),
  stage: textOf(row.status),
  publisherId: textOf(row.user_id) || undefined,
  ...(state === '1' ? { demand: readDemand(row) } : state === '2' ? { bid: readOwnBid(row) } : { won: readWon(row, state) }),
}))

/** How the price is paid, in percent as they are typed. */
export interface Shares {
  one: string
  two: string
  three: string
}

export interface BidDraft {
  days: string
  price: string
  area: Area
  /** 1 all at once, 2 with a deposit, 3 in instalments. */
  payType: string
  /** How many of them: 2 or 3. */
  instalments: string
  shares: Shares
  text: string
}

/** A bid as its form begins. */
export type BidRecord = ReturnType<typeof readBidRecord>

/** From the store's bid. */
export function readBidRecord(datas: unknown) {
  const row = neededFields(datas)
  const plan = fieldsOf(row.pay_fangshi)
  const payType = textOf(plan.pay_type) || '1'
  const share = (name: string, ...types: string[]) => (types.includes(payType) ? textOf(plan[name]) : '')
  return {
    publisher: textOf(row.fabu_name),
    project: textOf(row.name),
    draft: {
      days: textOf(row.day),
      price: textOf(row.price),
      area: readArea(row),
      payType,
      instalments: share('payselect', '3') || '2',
      shares: { one: share('one_bili', '2', '3'), two: share('two_bili', '2', '3'), three: share('three_bili', '3') },
      text: textOf(row.desc),
    },
    pictures: rowsOf(row.file)
      .filter(({ type }) => numberOf(type) === 1)
      .map((file) => ({ name: textOf(file.file_name), url: textOf(file.name) })),
    /** What the back end has to know again. */
    status: textOf(row.status),
    stage: { name: textOf(row.status_rate), text: textOf(row.statustxt) },
  }
}

/** A demand fills a part of the form: what else it says of days and prices is its publisher's. */
export function readDemandToBidOn(datas: unknown): BidRecord {
  const { fabu_name, name, desc, area_info, area_id, city_id } = neededFields(datas)
  return readBidRecord({ fabu_name, name, desc, area_info, area_id, city_id })
}
