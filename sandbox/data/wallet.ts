import type { Earning, Order } from '../records'
import { gifts } from './gifts'
import { day, now } from './random'

/** What a member owns: money on the balance, on recharge cards and held back for a cash-out; points; what a promoter has earned. */
export type Purse = 'deposit' | 'card' | 'frozen' | 'points' | 'commission' | 'frozenCommission'

/** Where money waits that has been asked for. */
export const frozenPurses = { deposit: 'frozen', commission: 'frozenCommission' } as const
const purseWords = { deposit: '预存款', commission: '佣金' }

/** One change of a purse. A balance is the sum of its entries and stands nowhere else. */
export interface Entry {
  id: number
  memberId: number
  purse: Purse
  /** In cents, or in points; below 0 for what went out. */
  amount: number
  text: string
  /** What sort of change it was, in words: "签到". */
  sort: string
  at: number
  /** The payment number of the orders that it paid. */
  payNumber?: string
}

/** Money that a member puts on the balance. */
export interface Recharge {
  id: number
  number: string
  memberId: number
  amount: number
  isPaid: boolean
  at: number
}

export interface CashOut {
  id: number
  /** Out of which purse. */
  from: keyof typeof frozenPurses
  number: string
  memberId: number
  amount: number
  bank: string
  account: string
  holder: string
  state: 'waiting' | 'paid' | 'refused'
  at: number
  paidAt?: number
}

interface RechargeCard {
  number: string
  amount: number
  usedBy?: number
}

/** Gifts that a member took for points. */
export interface PointOrder {
  id: number
  number: string
  memberId: number
  state: string
  at: number
  gifts: { giftId: number; name: string; picture: string; points: number; quantity: number }[]
  /** Where it goes, and what the member said to it; those of earlier years don't tell. */
  addressId?: number
  message?: string
}

export const rechargeText = ({ number }: Recharge) => `充值，充值单号: ${number}`
export const cashOutText = ({ number, from }: CashOut) => `申请提现，冻结${purseWords[from]}，提现单号: ${number}`
export const cashOutEndText = ({ state, number, from }: CashOut) =>
  `${state === 'paid' ? '提现成功' : `提现未通过，解冻${purseWords[from]}`}，提现单号: ${number}`
export const commissionText = ({ number }: Pick<Order, 'number'>) => `分销佣金，订单号: ${number}`
export const cardText = ({ number }: RechargeCard) => `使用平台充值卡，卡号: ${number}`
export const pointsOf = ({ gifts }: PointOrder) => gifts.reduce((sum, { points, quantity }) => sum + points * quantity, 0)
export const exchangeSort = '积分兑换'
export const giftsText = ({ number }: Pick<PointOrder, 'number'>) => `兑换礼品，兑换单号: ${number}`
export const signInSort = '签到'
export const signInPoints = 20

const recharges = (): Recharge[] => [
  { id: 1, number: '700000000001', memberId: 1, amount: 500000, isPaid: true, at: now() - 40 * day },
  { id: 2, number: '700000000002', memberId: 1, amount: 20000, isPaid: false, at: now() - day },
  ...Array.from({ length: 10 }, (_, place) => ({
    id: place + 3,
    number: `7000000000${String(place + 3).padStart(2, '0')}`,
    memberId: 1,
    amount: 30000,
    isPaid: true,
    at: now() - (380 - place * 30) * day,
  })),
]

const cashOuts = (): CashOut[] => {
  const own = { memberId: 1, from: 'deposit', bank: '中国建设银行杭州西湖支行', account: '6217001540012345678', holder: '张园' } as const
  const alipay = { ...own, bank: '支付宝', account: '13800000001' }
  return [
    { id: 1, number: '600000000001', amount: 100000, ...own, state: 'paid', at: now() - 200 * day, paidAt: now() - 198 * day },
    { id: 2, number: '600000000002', amount: 60000, ...alipay, state: 'refused', at: now() - 90 * day },
    { id: 3, number: '600000000003', amount: 150000, ...own, state: 'paid', at: now() - 30 * day, paidAt: now() - 29 * day },
    { id: 4, number: '600000000004', amount: 50000, ...alipay, state: 'waiting', at: now() - 2 * day },
    { id: 5, number: '600000000005', amount: 12000, ...own, from: 'commission', state: 'paid', at: now() - 12 * day, paidAt: now() - 11 * day },
    { id: 6, number: '600000000006', amount: 5000, ...own, from: 'commission', state: 'waiting', at: now() - day },
  ]
}

/** The last two wait for somebody to use them. */
const rechargeCards = (): RechargeCard[] => [
  { number: 'RC2026050001', amount: 10000, usedBy: 1 },
  { number: 'RC2026050002', amount: 10000, usedBy: 1 },
  { number: 'RC2026060003', amount: 10000 },
  { number: 'RC2026060004', amount: 50000 },
]

const pointOrders = (): PointOrder[] =>
  Array.from({ length: 12 }, (_, place) => ({
    id: place + 1,
    number: `5000000000${String(place + 1).padStart(2, '0')}`,
    memberId: 1,
    state: place < 10 ? '已完成' : '待发货',
    at: now() - (360 - place * 30) * day,
    gifts: [place, ...(place % 4 === 3 ? [place + 2] : [])].map((choice) => {
      const { id: giftId, name, picture, points } = gifts()[choice % 5]!
      return { giftId, name, picture, points, quantity: 1 + (place % 3 === 2 ? 1 : 0) }
    }),
  }))

type Past = Omit<Entry, 'id'>

/** How the members came to what they have. */
function history(wallet: { recharges: Recharge[]; cashOuts: CashOut[]; rechargeCards: RechargeCard[]; pointOrders: PointOrder[] }, earnings: [Order, Earning][]): Entry[] {
  const money = { sort: '' }
  const points = { purse: 'points', memberId: 1 } as const
  const entries: Past[] = [
    ...wallet.recharges.filter(({ isPaid }) => isPaid).map((one): Past => ({ ...money, memberId: one.memberId, purse: 'deposit', amount: one.amount, text: rechargeText(one), at: one.at })),
    ...wallet.cashOuts.flatMap((one): Past[] => {
      const { memberId, amount, from } = one
      const asked = { ...money, memberId, text: cashOutText(one), at: one.at }
      const ended = { ...money, memberId, text: cashOutEndText(one), at: one.paidAt ?? one.at + day }
      return [
        { ...asked, purse: from, amount: -amount },
        { ...asked, purse: frozenPurses[from], amount },
        ...(one.state === 'waiting' ? [] : [{ ...ended, purse: frozenPurses[from], amount: -amount }]),
        ...(one.state === 'refused' ? [{ ...ended, purse: from, amount }] : []),
      ]
    }),
    ...wallet.rechargeCards.flatMap((one, place): Past[] =>
      one.usedBy ? [{ ...money, memberId: one.usedBy, purse: 'card', amount: one.amount, text: cardText(one), at: now() - (80 - place * 20) * day }] : [],
    ),
    { ...points, amount: 5640, sort: '其他', text: '会员系统升级，原有积分转入', at: now() - 400 * day },
    ...wallet.pointOrders.map((one): Past => ({ ...points, amount: -pointsOf(one), sort: exchangeSort, text: giftsText(one), at: one.at })),
    ...Array.from({ length: 24 }, (_, place): Past => ({ ...points, amount: signInPoints, sort: signInSort, text: '每日签到', at: now() - (48 - place * 2) * day })),
    { ...points, memberId: 2, amount: 120, sort: '注册', text: '注册会员', at: now() - 10 * day },
  ]
  for (const [order, { promoterId, amount }] of earnings) {
    entries.push({ ...money, memberId: promoterId, purse: 'commission', amount, text: commissionText(order), at: order.finishedAt! })
  }
  return entries.sort((one, other) => one.at - other.at).map((entry, place) => ({ id: place + 1, ...entry }))
}

/** With what promoters got for orders that have been received. */
export function wallet(earnings: [Order, Earning][]) {
  const own = { recharges: recharges(), cashOuts: cashOuts(), rechargeCards: rechargeCards(), pointOrders: pointOrders() }
  return { ...own, ledger: history(own, earnings) }
}
