import type { Controller } from '../frame/controller'
import { beginPayment, forAlipay, forWeChat } from '../rows/orders/payments'

export default {
  wx_app_pay3: (call) => forWeChat(beginPayment(call)),
  wx_app_vr_pay3: (call) => forWeChat(beginPayment(call)),
  alipay_native_pay: (call) => forAlipay(beginPayment(call)),
  /** Whether browsers may go to a web page to pay. */
  checkpayjump: ({ member }) => Number(Boolean(member)),
  alipay_native_vr_pay: (call) => forAlipay(beginPayment(call)),
} satisfies Controller
