import { asFailure, foundUndone, memberRequest, payActions, quiet, type FormFields, type Manner, type Reply } from '@/common/app'
import type { PayWay } from '@/platform/payment'
import { readCancelled, readPayInfo, type PayInfo } from './records'

/** By 'code' a member pays who has chosen no way: through WeChat, with a sign-in code of the phone. */
export type Launch = PayWay | 'code'

/** Something that can be paid: how to ask about it, and what begins its payment. */
export interface Payable<Info extends PayInfo = PayInfo> {
  /** Kind and number name the payment for all tabs of the browser. */
  kind: string
  number: string
  /** What is to be paid, or whether it has been. */
  ask: (manner?: Manner) => Promise<Reply<Info>>
  /** For after a payment, when `ask` is refused as a paid number may be: whether all that it was for is known to be cancelled. */
  isCancelled?: () => Promise<boolean>
  /** The actions that begin the payment. A way whose action nobody has named is not available yet. */
  actions: Partial<Record<Launch, string>>
  /** What those actions are sent beside the key and the balances. */
  fields: FormFields
  /** Where a browser without payment apps pays: a page of the back end, and the number that it is told, if any. */
  webPage?: { action: string; number?: string }
  /** What the member reads. */
  words: { missingWay: string }
}

/** What the payment sheet shows. */
export interface SheetPayable extends Payable {
  words: { missingWay: string; caption: string; number: string; paid: string }
}

const orderWords = { missingWay: '请选择在线支付方式', caption: '本次交易需在线支付', number: '交易编号:', paid: '订单支付成功' }
const rechargeWords = { missingWay: '请选择在线充值方式', caption: '本次充值需在线支付', number: '充值编号:', paid: '充值支付成功' }

/** By the controller that knows what is to be paid. `orders` lists those that are paid so. */
const sheetKinds = new Map<string, Pick<SheetPayable, 'actions' | 'words'> & { orders?: string }>([
  ['member_buy', { orders: 'member_order/order_list', words: orderWords, actions: { wxpay: 'member_payment/wx_app_pay3', alipay: 'member_payment/alipay_native_pay' } }],
  ['member_vr_buy', { orders: 'member_vr_order/order_list', words: orderWords, actions: { wxpay: 'member_payment/wx_app_vr_pay3', alipay: 'member_payment/alipay_native_vr_pay' } }],
  ['member_fund', { words: rechargeWords, actions: { wxpay: payActions.rechargeByWeChat, alipay: payActions.rechargeByAlipay } }],
])

/** What a page hands to the payment sheet: the action that knows the amount, and the payment number. */
export interface SheetRequest {
  app: 'member_buy' | 'member_vr_buy' | 'member_fund'
  zeb: string
  paySn: string
  /** Nobody pays for what is being cancelled. */
  isEnding?: () => boolean
}

export function sheetPayable({ app, zeb, paySn, isEnding }: SheetRequest): SheetPayable {
  const fields = { pay_sn: paySn }
  async function ask(manner: Manner = { indicator: true }) {
    if (isEnding?.()) return asFailure(foundUndone, 'refused', '订单正在取消，不能支付')
    return memberRequest(`${app}/${zeb}`, fields, { ...manner, read: readPayInfo })
  }
  const { orders, ...kind } = sheetKinds.get(app)!
  async function isCancelled() {
    if (!orders) return false
    const cancelled = await memberRequest(orders, { state_type: '', order_key: '' }, { page: 1, pageSize: 50, ...quiet, read: readCancelled })
    return cancelled.ok && cancelled.datas.includes(paySn)
  }
  return { ...kind, kind: app, number: paySn, fields, ask, isCancelled }
}
