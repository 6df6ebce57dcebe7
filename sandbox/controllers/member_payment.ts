import type { Call, Controller } from '../frame/controller'
import { yuan } from '../rows/amounts'
import { beginPayment } from '../rows/payments'

/** Orders that balances have paid whole leave nothing for the payment company. */
function forWeChat(call: Call) {
  const { payNumber, due } = beginPayment(call)
  return due ? { appid: 'sandbox', prepayid: `sandbox-${payNumber}`, out_trade_no: payNumber, total_fee: String(due) } : []
}

function forAlipay(call: Call) {
  const { payNumber, due } = beginPayment(call)
  return { signStr: due ? new URLSearchParams({ out_trade_no: payNumber, total_amount: yuan(due), sign: 'sandbox' }).toString() : '' }
}

export default {
  wx_app_pay3: forWeChat,
  wx_app_vr_pay3: forWeChat,
  alipay_native_pay: forAlipay,
  alipay_native_vr_pay: forAlipay,
} satisfies Controller
