import { allRows, findRow } from '@/common/allRows'
import { asFailure, foundDone, mapReply, memberRequest, quietList, unheard, type ListManner, type Reply } from '@/common/app'
import { fieldsOf, neededFields, textOf } from '@/common/fields'
import { toCents } from '@/common/money'
import { soon } from '@/common/soon'
import type { LogRow } from '@/features/money-log/log'
import { logs, type Purse } from './purses'
import { readCashOut, readPointOrders } from './records'

export const balanceOf = ({ field }: Purse) =>
  memberRequest('member_index/my_asset', { fields: field }, { method: 'GET', read: (datas) => textOf(fieldsOf(datas)[field]) })

export const allAssets = () =>
  memberRequest('member_index/my_asset', {}, {
    method: 'GET',
    read(datas) {
      const { predepoit, available_rc_balance, point } = fieldsOf(datas)
      return { deposit: textOf(predepoit), card: textOf(available_rc_balance), points: textOf(point) }
    },
  })

/** A recharge of this amount that waits to be paid; nothing when none is found in time. */
async function unpaidRecharge(amount: string): Promise<string | undefined> {
  const isLike = (row: LogRow) => row.unpaid && toCents(row.amount.slice(1)) === toCents(amount)
  return (await soon(findRow((page) => logs.recharges.page(page, quietList), isLike)))?.unpaid
}

const addRecharge = (amount: string) =>
  memberRequest('member_fund/pd_add', { amount }, {
    ...unheard,
    read(datas) {
      const number = textOf(fieldsOf(datas).pay_sn)
      if (!number) throw new Error('The new recharge has no number')
      return number
    },
  })

/**
 * The number by which a recharge of this amount is paid. One that was begun and never paid serves first: who comes back
 * from a payment app that has dropped the page may have paid it.
 */
export async function rechargeOf(amount: string): Promise<Reply<string>> {
  const earlier = await unpaidRecharge(amount)
  if (earlier) return mapReply(foundDone, () => earlier)
  const reply = await addRecharge(amount)
  if (reply.outcome !== 'unknown') return reply
  const created = await unpaidRecharge(amount)
  return created ? mapReply(foundDone, () => created) : asFailure(reply, 'unknown', '没有收到回复，充值单可能已经创建，请查看充值记录')
}

/** Field names of the back end. */
interface CashOutForm {
  amount: string
  bankname: string
  bankno: string
  bankuser: string
  password: string
}

export const sendCashOut = (form: CashOutForm) => memberRequest('member_fund/pd_out', { ...form }, unheard)

export const cashOutOf = (id: string) =>
  memberRequest('member_fund/pdcashinfo', { pdc_id: id }, { method: 'GET', read: (datas) => readCashOut(neededFields(fieldsOf(datas).info)) })

export const addCard = (card: { rc_sn: string; captcha: string; codekey: string }) => memberRequest('member_fund/rechargecard_add', card, unheard)

/** Whether the log names the card, in the midst of the back end's words. */
export const isCardUsed = async (number: string): Promise<Reply<boolean>> =>
  mapReply(await allRows((page) => logs.card.page(page, quietList)), (rows) => rows.some(({ text }) => text?.match(/\w+/g)?.includes(number)))

export const pointOrdersPage = (page: number, manner?: ListManner) =>
  memberRequest('member_points/point_order', {}, { method: 'GET', page, ...manner, read: readPointOrders })
