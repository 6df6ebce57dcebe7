/*
 * Names the balances, and binds each log to its title, its back-end call and the reader that turns
 * its rows into log rows.
 */
import { moneyLog } from '@/features/money-log/log'
import { readCard, readCashOutRow, readDeposit, readPoints, readRecharge, readSignIn } from './records'

/** What a member has a balance of. */
export interface Purse {
  /** Its field in the asset summary. */
  field: 'predepoit' | 'available_rc_balance' | 'point'
  label: string
  glyph: string
  look: 'deposit' | 'card' | 'points'
}

/**
 * `satisfies` checks the entries against `Purse` but keeps their own keys known to the compiler.
 */
export const purses = {
  deposit: { field: 'predepoit', label: '我的余额', glyph: 'jinbi', look: 'deposit' },
  card: { field: 'available_rc_balance', label: '充值卡余额', glyph: 'yinhangqia', look: 'card' },
  points: { field: 'point', label: '我的积分', glyph: 'qiandao', look: 'points' },
} satisfies Record<string, Purse>

/**
 * These aren't only shown: `rechargeOf` looks in `recharges` for an unpaid one, and `isCardUsed`
 * looks for the card's number in the texts of `card`.
 */
export const logs = {
  deposit: moneyLog('余额明细', 'member_fund/predepositlog', 'list', readDeposit),
  recharges: moneyLog('充值记录', 'member_fund/pdrechargelist', 'list', readRecharge),
  cashOuts: moneyLog('提现记录', 'member_fund/pdcashlist', 'list', readCashOutRow),
  card: moneyLog('充值卡记录', 'member_fund/rcblog', 'log_list', readCard),
  points: moneyLog('积分明细', 'member_points/pointslog', 'log_list', readPoints),
  signIns: moneyLog('签到日志', 'member_signin/signin_list', 'signin_list', readSignIn),
}
