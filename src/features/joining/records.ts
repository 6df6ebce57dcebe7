import { fieldsOf, flagOf, neededFields, rowsOf, textOf, type Fields } from '@/common/fields'
import { noArea, type Area } from '@/common/area'
import type { PayInfo } from '@/features/payment/records'
import { readClasses, type ClassPick } from '@/features/store-classes/classes'

/** How a member's application for a store stands. */
export interface JoiningState {
  /** The back end's number; see `useApplication`. */
  state?: number
  /** Nothing when it doesn't say whether joining costs anything. */
  isFree?: boolean
}

const numberIn = (value: unknown) => (textOf(value) === '' ? undefined : Number(value))

export function readJoiningState(datas: unknown): JoiningState {
  const { state, is_shoufei } = fieldsOf(datas)
  return { state: numberIn(state), isFree: new Map([[1, true], [2, false]]).get(Number(is_shoufei)) }
}

/** What the form lets people choose from. */
export type JoiningOptions = ReturnType<typeof readJoiningOptions>

const readChoice = (row: Fields) => ({ id: textOf(row.id), name: textOf(row.name) })

export function readJoiningOptions(datas: unknown) {
  const { advpic, list1, list2, list3, list4, list5, list6 } = fieldsOf(datas)
  return {
    banner: textOf(advpic),
    grades: rowsOf(list1).map((row) => ({ ...readChoice(row), price: textOf(row.total_price) })),
    years: rowsOf(list2).map(({ id, year }) => ({ id: textOf(id), name: textOf(year) })),
    storeClasses: rowsOf(list3).map(readChoice),
    services: rowsOf(list4).map(readChoice),
    tags: rowsOf(list5).map(readChoice),
    productClasses: readClasses(list6),
  }
}

/** What is typed and chosen. Without a grade or a class the first of the list counts. */
export interface JoiningDraft {
  isCompany: boolean
  company: string
  licence: string
  contacts: string
  phone: string
  area: Area
  address: string
  store: string
  about: string
  gradeId: string
  yearId: string
  storeClassId: string
  serviceIds: string[]
  tagIds: string[]
  picks: ClassPick[]
}

export const blankJoining = (): JoiningDraft => ({
  isCompany: false,
  company: '',
  licence: '',
  contacts: '',
  phone: '',
  area: noArea(),
  address: '',
  store: '',
  about: '',
  gradeId: '',
  yearId: '',
  storeClassId: '',
  serviceIds: [],
  tagIds: [],
  picks: [],
})

/** An approved application, and what it costs. */
export interface JoiningFee extends PayInfo {
  isCompany: boolean
  /** Labels with what stands behind them: who applies, and for which store. */
  applicant: [label: string, text: string][]
  store: [label: string, text: string][]
}

export function readJoiningFee(datas: unknown): Omit<JoiningFee, 'isPaid'> {
  const { is_state, personal, company } = fieldsOf(datas)
  const isCompany = !['0', ''].includes(is_state === undefined || is_state === null ? 'none' : textOf(is_state))
  const row = neededFields(isCompany ? company : personal)
  const rows = (...named: [label: string, field: string][]) => named.map(([label, field]): [string, string] => [label, textOf(row[field])])
  const ofCompany = (label: string, field: string) => (flagOf(row.is_state) ? rows([label, field]) : [])
  return {
    isCompany,
    applicant: [
      ...ofCompany('企业名称', 'company_name'),
      ...rows(['所在地区', 'area_info'], ['详细地址', 'address_detail'], ['联系人', 'contacts'], ['联系电话', 'phone']),
      ...ofCompany('执照编号', 'licence_number'),
      ...rows(['商家账号', 'seller_user']),
    ],
    store: rows(['店铺名称', 'store_name'], ['店铺等级', 'store_grade'], ['开店时长', 'join_time'], ['店铺分类', 'store_class']),
    amount: textOf(row.price),
    ways: ['alipay', 'wxpay'],
  }
}
