import { fieldsOf, isGiven, rowsOf, textOf } from '@/common/fields'
import { toCents, priceText } from '@/common/money'
import type { PayWay } from '@/platform/payment'

export interface Balance {
  /** The field that says whether it is used. */
  field: 'rcb_pay' | 'pd_pay'
  name: string
  cents: number
}

/** What is to pay, and how it can be paid. */
export interface PayInfo {
  /** In yuan. */
  amount: string
  isPaid: boolean
  /** Balances can only be used by who has one. */
  hasPayPassword?: boolean
  balances?: Balance[]
  /** In the back end's order: the first one is proposed. */
  ways: PayWay[]
}

const ways = new Map<string, PayWay>([['alipay', 'alipay'], ['wxpay_jsapi', 'wxpay']])

export function readPayInfo(datas: unknown): PayInfo {
  const info = fieldsOf(fieldsOf(datas).pay_info)
  const amount = textOf(info.pay_amount)
  if (!amount) throw new Error('The reply names no amount to pay.')
  const balances: Balance[] = [
    { field: 'rcb_pay', name: '充值卡支付', cents: toCents(textOf(info.member_available_rcb)) },
    { field: 'pd_pay', name: '预存款支付', cents: toCents(textOf(info.member_available_pd)) },
  ]
  // Balances pay first or not at all: once something has been paid, the rest is paid online.
  const isUntouched = Number.parseFloat(textOf(info.payed_amount)) <= 0
  return {
    amount: priceText(amount),
    isPaid: toCents(amount) <= 0,
    hasPayPassword: isGiven(info.member_paypwd),
    balances: isUntouched ? balances.filter(({ cents }) => cents > 0) : [],
    ways: rowsOf(info.payment_list).flatMap((row) => ways.get(textOf(row.payment_code)) ?? []),
  }
}

const isCancelled = (state: unknown): boolean => textOf(state).includes('已取消')

/** The payment numbers in a list of orders of which nothing but cancelled ones is left; an order of redeem codes is paid by its own. */
export function readCancelled(datas: unknown): string[] {
  const { order_group_list, order_list } = fieldsOf(datas)
  const groups = rowsOf(order_group_list).map(({ pay_sn, order_list }) => ({ number: pay_sn, states: rowsOf(order_list).map(({ state_desc }) => state_desc) }))
  const single = rowsOf(order_list).map(({ order_sn, order_state_text }) => ({ number: order_sn, states: [order_state_text] }))
  return [...groups, ...single].filter(({ states }) => states.length && states.every(isCancelled)).map(({ number }) => textOf(number))
}
