import { memberRequest, type Reply } from '@/common/app'
import { fieldsOf, rowsOf } from '@/common/fields'
import { readCard, readCashOutRow, readDeposit, readPoints, readRecharge, readSignIn, type LogRow, type ReadRow } from './records'

/** What a member has a balance of. */
export interface Purse {
  /** Its field in the asset summary. */
  field: 'predepoit' | 'available_rc_balance' | 'point'
  label: string
  glyph: string
  look: 'deposit' | 'card' | 'points'
}

export const purses = {
  deposit: { field: 'predepoit', label: '我的余额', glyph: 'jinbi', look: 'deposit' },
  card: { field: 'available_rc_balance', label: '充值卡余额', glyph: 'yinhangqia', look: 'card' },
  points: { field: 'point', label: '我的积分', glyph: 'qiandao', look: 'points' },
} satisfies Record<string, Purse>

export interface Log {
  title: string
  page: (page: number) => Promise<Reply<LogRow[]>>
}

const log = (title: string, action: string, name: string, readRow: ReadRow): Log => ({
  title,
  page: (page) =>
    memberRequest(action, {}, {
      method: 'GET',
      page,
      indicator: false,
      read: (datas) => rowsOf(fieldsOf(datas)[name]).map((row, place) => ({ id: `${page}-${place}`, ...readRow(row) })),
    }),
})

export const logs = {
  deposit: log('余额明细', 'member_fund/predepositlog', 'list', readDeposit),
  recharges: log('充值记录', 'member_fund/pdrechargelist', 'list', readRecharge),
  cashOuts: log('提现记录', 'member_fund/pdcashlist', 'list', readCashOutRow),
  card: log('充值卡记录', 'member_fund/rcblog', 'log_list', readCard),
  points: log('积分明细', 'member_points/pointslog', 'log_list', readPoints),
  signIns: log('签到日志', 'member_signin/signin_list', 'signin_list', readSignIn),
}
