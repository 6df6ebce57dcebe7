import { memberRequest, unheard } from '@/common/app'
import { fieldsOf, textOf } from '@/common/fields'
import type { Purse } from './purses'
import { readCashOut, readPointOrders } from './records'

const quietly = { method: 'GET', indicator: false } as const

export const balanceOf = ({ field }: Purse) =>
  memberRequest('member_index/my_asset', { fields: field }, { ...quietly, read: (datas) => textOf(fieldsOf(datas)[field]) })

export const allAssets = () =>
  memberRequest('member_index/my_asset', {}, {
    ...quietly,
    read(datas) {
      const { predepoit, available_rc_balance, point } = fieldsOf(datas)
      return { deposit: textOf(predepoit), card: textOf(available_rc_balance), points: textOf(point) }
    },
  })

/** Answers the number of the new recharge, by which it is paid. */
export const addRecharge = (amount: string) =>
  memberRequest('member_fund/pd_add', { amount }, {
    read(datas) {
      const number = textOf(fieldsOf(datas).pay_sn)
      if (!number) throw new Error('The new recharge has no number')
      return number
    },
  })

export const cashOutOf = (id: string) =>
  memberRequest('member_fund/pdcashinfo', { pdc_id: id }, { ...quietly, read: (datas) => readCashOut(fieldsOf(fieldsOf(datas).info)) })

export const addCard = (card: { rc_sn: string; captcha: string; codekey: string }) => memberRequest('member_fund/rechargecard_add', card, unheard)

export const pointOrdersPage = (page: number) => memberRequest('member_points/point_order', {}, { ...quietly, page, read: readPointOrders })
