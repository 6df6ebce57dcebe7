/*
 * Takes payment for the instalments of a project, through Alipay, WeChat or a web page. The app
 * and mini program actions and the order's summary pass through due, which lets only an unpaid
 * instalment through.
 */
import { html, refuse, type Call, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { yuan } from '../rows/amounts'
import { forAlipay, forWeChat } from '../rows/orders/payments'
import { ownInstalment, payInstalment } from '../rows/projects/projects'

function due(call: Call) {
  const { state, payNumber, amount } = ownInstalment(call)
  // Must come before the next check, which would otherwise call an instalment that has not begun
  // already paid.
  if (state === 'waiting') refuse('该阶段还未开始')
  if (state !== 'unpaid') refuse('该阶段已付款')
  return { payNumber, due: amount }
}

export default {
  publish_orderinfo(call) {
    const { number, bidId } = ownInstalment(call)
    const { payNumber, due: amount } = due(call)
    // The first amount is that of this instalment, the second the price of the whole bid: 30000 of
    // 100000 cents, say.
    return { order_number: number, pay_number: payNumber, online_pay_amount: yuan(amount), total_amount: yuan(rowOf(call.world.bids, bidId).price) }
  },
  alipay_native_pay_new: (call) => forAlipay(due(call)),
  wx_app_pay_new: (call) => forWeChat(due(call)),
  mini_wx_pay3(call) {
    if (!call.data.code) refuse('微信登录已失效')
    const { payNumber } = due(call)
    // Only the package depends on the instalment; the other values are fixed.
    return { timeStamp: '1', nonceStr: 'sandbox', package: `prepay_id=${payNumber}`, signType: 'MD5', paySign: 'sandbox' }
  },
  /** The page on which browsers pay. It is told an order's number under the name of the payment's. */
  pay_new({ world, member, data }) {
    const one = world.instalments.find(({ number }) => number === data.pay_sn)
    if (!member || !one) refuse('任务不存在')
    // Runs before the state is read for the page, so the answer to the posted button already shows
    // the outcome.
    if (data.pays) payInstalment(one)
    const button = `<form method="post"><button name="pays" value="1">支付 ${yuan(one.amount)} 元</button></form>`
    return html(
      `<!doctype html><html lang="zh"><meta name="viewport" content="width=device-width"><title>网页支付</title>
      <h1>沙盒网页支付</h1>${one.state === 'unpaid' ? button : '<p>支付成功</p>'}<a href="/m/pages/my/publist?state=10">返回</a>`,
    )
  },
} satisfies Controller
