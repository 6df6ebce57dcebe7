import { fieldsOf, flagOf, listOf, neededFields, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { toCents, priceText } from '@/common/money'
import { readArea, type Area } from '@/common/area'
import { readStage } from '@/features/demands/demand'
import type { PayInfo } from '@/features/payment/records'

/** A demand that a buyer has published, as its owner follows it. */
export type Project = ReturnType<typeof readProject>

/** What names an instalment to the back end. */
export interface InstalmentNames {
  id: string
  order_sn: string
  pay_sn: string
}

export interface Instalment {
  names: InstalmentNames
  plan: string
  amount: string
  /** What the buyer does next; nothing while others are at work. */
  next?: 'pay' | 'accept' | 'review'
}

/** The work that a buyer has ordered from the store whose bid won. */
export type Task = ReturnType<typeof readTask>

export interface Bid {
  id: string
  storeId: number
  store: string
  logo: string
  price: string
  award: string
  plan: string
  at: string
  canBeChosen: boolean
}

export type BidGroup = ReturnType<typeof readBidGroups>[number]

const readProject = (row: Fields) => ({
  id: textOf(row.id),
  name: textOf(row.fabu_name),
  stage: readStage(row),
  providers: rowsOf(row.servicename).map(({ name }) => textOf(name)),
  begins: textOf(row.fabu_times),
  ends: textOf(row.fabu_endtime),
})

const steps = new Map([[10, 'pay'], [20, 'accept'], [40, 'review']] as const)

const readTask = (row: Fields) => ({
  name: textOf(row.order_name),
  store: textOf(row.store_name),
  state: textOf(row.order_state),
  instalments: rowsOf(row.list).map((one) => ({
    names: { id: textOf(one.id), order_sn: textOf(one.order_sn), pay_sn: textOf(one.pay_sn) },
    plan: textOf(one.pay_fangshi),
    amount: priceText(textOf(one.total_amount)),
    next: steps.get(numberOf(one.state) as 10),
  })),
})

/** A row of the project list, which shows projects under its first tab and tasks under the others. */
type ProjectRow = { project: Project; task?: undefined } | { task: Task; project?: undefined }

export const readProjectRows = (state: string) => listOf('list', (row): ProjectRow => (state === '1' ? { project: readProject(row) } : { task: readTask(row) }))

/** The back end names the bid that may be chosen by this very word. */
const mayBeChosen = '已中标'

export const readBidGroups = listOf('list', (group) => ({
  name: textOf(group.tb_name),
  stage: textOf(group.status),
  isOpen: flagOf(group.open_list),
  bids: rowsOf(group.list).map((row) => ({
    id: textOf(row.id),
    storeId: numberOf(row.store_id),
    store: textOf(row.store_name),
    logo: textOf(row.store_logo),
    price: priceText(textOf(row.total_price)),
    award: textOf(row.is_zhongbaio),
    plan: textOf(row.pay_fangshi),
    at: textOf(row.tb_time),
    canBeChosen: row.is_zhongbaio === mayBeChosen,
  })),
}))

export interface Attachment {
  /** Names it to the back end. */
  file: string
  address: string
  isPicture: boolean
}

/** What the owner of a project can change. */
export interface ProjectDraft {
  name: string
  contacts: string
  phone: string
  address: string
  demand: string
  area: Area
  /** "2026-03-12" */
  endDate: string
  /** "18:30" */
  endHour: string
}

export type ProjectRecord = ReturnType<typeof readProjectRecord>

export function readProjectRecord(datas: unknown) {
  const row = neededFields(datas)
  return {
    draft: {
      name: textOf(row.name),
      contacts: textOf(row.contacts),
      phone: textOf(row.phone),
      address: textOf(row.address),
      demand: textOf(row.demand),
      area: readArea(row),
      endDate: textOf(row.end_time_date),
      endHour: textOf(row.end_time_hour),
    },
    type: textOf(row.type),
    begins: textOf(row.start_time),
    attachments: rowsOf(row.file)
      .filter(({ type }) => ['1', '2'].includes(textOf(type)))
      .map((file) => ({ file: textOf(file.file_name), address: textOf(file.name), isPicture: numberOf(file.type) === 1 })),
  }
}

/** What is to be paid of a project now. */
export interface InstalmentInfo extends PayInfo {
  orderNumber: string
  payNumber: string
  total: string
}

export function readInstalmentInfo(datas: unknown): InstalmentInfo {
  const row = fieldsOf(datas)
  const [due, total] = [textOf(row.online_pay_amount), textOf(row.total_amount)]
  if (!due) throw new Error('The reply names no amount to pay.')
  return {
    orderNumber: textOf(row.order_number),
    payNumber: textOf(row.pay_number),
    total: priceText(total),
    amount: priceText(due),
    isPaid: toCents(due) <= 0,
    ways: ['alipay', 'wxpay'],
  }
}

/** What buyer and store evaluate; either is told some of it. */
export function readFinishedWork(datas: unknown) {
  const row = neededFields(datas)
  return {
    title: textOf(row.name),
    payment: textOf(row.paytype ?? row.status),
    price: priceText(textOf(row.price ?? row.total_amount)),
    publisher: textOf(row.fabu_name),
    publishedAt: textOf(row.fabu_time),
  }
}
