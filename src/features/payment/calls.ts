import { isEmptyObject, memberRequest } from '@/common/app'
import { fieldsOf } from '@/common/fields'
import type { PayWay } from '@/platform/payment'
import { readPayInfo, type Balance } from './records'

/** What is to be paid: the action that knows its amount, and its payment number. */
export interface Payable {
  app: string
  zeb: string
  paySn: string
}

export const payInfoOf = ({ app, zeb, paySn }: Payable) => memberRequest(`${app}/${zeb}`, { pay_sn: paySn }, { read: readPayInfo })

export const checkPayPassword = (password: string) => memberRequest('member_buy/check_pd_pwd', { password })

const launches: Record<PayWay, { goods: string; codes: string }> = {
  wxpay: { goods: 'wx_app_pay3', codes: 'wx_app_vr_pay3' },
  alipay: { goods: 'alipay_native_pay', codes: 'alipay_native_vr_pay' },
}

/** The balances that pay first, with the fields that an order's submission has for them. */
const balanceFields = (used: Balance[], password: string) =>
  used.length ? { rcb_pay: 0, pd_pay: 0, ...Object.fromEntries(used.map(({ field }) => [field, 1])), password } : {}

/**
 * Begins a payment. The reply holds what the payment app wants to know, untouched, and nothing when there is
 * no more to pay online.
 */
export function launchPayment({ app, paySn }: Payable, way: PayWay, used: Balance[], password: string) {
  const action = launches[way][app === 'member_buy' ? 'goods' : 'codes']
  return memberRequest(`member_payment/${action}`, { pay_sn: paySn, ...balanceFields(used, password) }, {
    read: (datas) => {
      if (way === 'alipay') return fieldsOf(datas).signStr || undefined
      return isEmptyObject(fieldsOf(datas)) ? undefined : datas
    },
  })
}
