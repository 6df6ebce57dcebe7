import { actionPath, ApiUrl, buyerSession, isEmptyObject, memberRequest, unheard } from '@/common/app'
import { fieldsOf, flagOf } from '@/common/fields'
import type { Launch, Payable } from './kinds'
import type { Balance } from './records'

export const checkPayPassword = (password: string) => memberRequest('member_buy/check_pd_pwd', { password }, { indicator: true })

/** The balances that pay first, with the fields that an order's submission has for them. */
const balanceFields = (used: Balance[], password: string) =>
  used.length ? { rcb_pay: 0, pd_pay: 0, ...Object.fromEntries(used.map(({ field }) => [field, 1])), password } : {}

/** What a payment by sign-in code hands to WeChat; the other ways hand over what they get. */
const codeParameters = ['timeStamp', 'nonceStr', 'package', 'signType', 'paySign']

/** What the payment app wants to know; undefined when there is no more to pay online. */
function readParameters(datas: unknown, by: Launch): unknown {
  const fields = fieldsOf(datas)
  if (by === 'alipay') return fields.signStr || undefined
  if (isEmptyObject(fields)) return undefined
  return by === 'code' ? Object.fromEntries(codeParameters.map((name) => [name, fields[name]])) : datas
}

export const launchPayment = ({ actions, fields }: Payable, by: Launch, used: Balance[], password: string) =>
  memberRequest(actions[by]!, { ...fields, ...balanceFields(used, password) }, { ...unheard, read: (datas) => readParameters(datas, by) })

/** Whether the back end lets browsers pay on its web pages. */
export const mayPayOnWeb = () => memberRequest('member_payment/checkpayjump', {}, { method: 'GET', indicator: true, read: flagOf })

/** That page reads the member's key from its address, so the address is for nobody else. */
export const webPayment = ({ action, number }: NonNullable<Payable['webPage']>) =>
  `${ApiUrl}${actionPath(action)}&${new URLSearchParams({ key: buyerSession.key() ?? '', ...(number && { pay_sn: number }) })}`
