/*
 * Turns back-end rows into the texts that the wallet's pages show. Rows that carry a change get
 * their amount and gain from `signed`; sign-ins, recharges and cash-outs set both themselves. A
 * cash-out in the log goes through `readCashOut`, which reads the single one as well, so the two
 * can't differ.
 */
import { listOf, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { signed, type LogRow, type ReadRow } from '@/features/money-log/log'
import { route } from '@/platform/pages'

export const readDeposit: ReadRow = (row) => ({ text: textOf(row.lg_desc), ...signed(row.lg_av_amount), time: textOf(row.lg_add_time_text) })

export const readCard: ReadRow = (row) => ({ text: textOf(row.description), ...signed(row.available_amount), time: textOf(row.add_time_text) })

export const readPoints: ReadRow = (row) => ({
  title: textOf(row.stagetext),
  text: textOf(row.pl_desc),
  ...signed(row.pl_points),
  time: textOf(row.addtimetext),
})

export const readSignIn: ReadRow = (row) => ({
  title: '会员积分',
  amount: `+${textOf(row.sl_points)}`,
  isGain: true,
  time: `${textOf(row.sl_addtime_text)}日签到获得`,
})

/**
 * `unpaidRecharge` cuts the plus off the amount with `slice(1)` before it compares: one can't
 * change without the other.
 */
export function readRecharge(row: Fields): LogRow {
  const number = textOf(row.pdr_sn)
  // Stays text so that a missing state, here '', can be told from 0. State '0' gives `unpaid`, '1'
  // gives `isGain`, and '' gives neither.
  const state = textOf(row.pdr_payment_state)
  return {
    id: number,
    title: `状态:${textOf(row.pdr_payment_state_text)}`,
    text: `充值单号：${number}`,
    amount: `+${textOf(row.pdr_amount)}`,
    isGain: numberOf(state) > 0,
    time: textOf(row.pdr_add_time_text),
    ...(state !== '' && Number(state) === 0 && { unpaid: number }),
  }
}

/**
 * The amount bears no sign, since `isCashOutFiled` compares it as it stands with what was asked
 * for.
 */
export const readCashOutRow: ReadRow = (row) => {
  const { id, number, amount, state, time } = readCashOut(row)
  return {
    id,
    title: `提现状态:${state}`,
    text: `提现单号：${number}`,
    amount,
    isGain: false,
    time,
    to: route('/pages/my/pdcashinfo', { id }),
  }
}

export type CashOut = ReturnType<typeof readCashOut>

/**
 * `account` may come with stars in it, which `isPaidTo` allows for.
 */
export const readCashOut = (row: Fields) => ({
  id: textOf(row.pdc_id),
  number: textOf(row.pdc_sn),
  amount: textOf(row.pdc_amount),
  bank: textOf(row.pdc_bank_name),
  account: textOf(row.pdc_bank_no),
  holder: textOf(row.pdc_bank_user),
  time: textOf(row.pdc_add_time_text),
  state: textOf(row.pdc_payment_state_text),
  /** When it was approved or paid; may be empty. */
  paidAt: textOf(row.pdc_payment_time_text),
})

export const readPointOrders = listOf('order_list', (row) => ({
  number: textOf(row.point_ordersn),
  state: textOf(row.point_orderstatetext),
  time: textOf(row.add_time),
  /** In points. */
  total: textOf(row.point_allpoint),
  gifts: rowsOf(row.prodlist).map((gift) => ({
    name: textOf(gift.point_goodsname),
    picture: textOf(gift.point_goodsimage),
    points: textOf(gift.point_goodspoints),
    quantity: textOf(gift.point_goodsnum),
  })),
}))
