/*
 * Shows a member's application for a store and takes its joining fee. Each way of paying reads the
 * application through `own`; the app payments also go through `due`, which lets only an approved
 * application with a fee pass. The browser page pays directly by `payJoining`.
 */
import { html, refuse, type Call, type Controller } from '../frame/controller'
import { yuan } from '../rows/amounts'
import { applicationOf, applicationRecord, payJoining } from '../rows/joining'
import { forAlipay, forWeChat } from '../rows/orders/payments'

const own = ({ world, member }: Call) => applicationOf(world, member) ?? refuse('您还没有提交入驻申请')

/**
 * A fee of 0 is refused too, as there is nothing to pay.
 */
function due(call: Call) {
  const { state, payNumber, fee } = own(call)
  if (state !== 'approved' || !fee) refuse('当前没有待支付的入驻费用')
  return { payNumber, due: fee }
}

export default {
  search_join_info(call) {
    const record = applicationRecord(own(call))
    // `is_state` also picks the key under which the record is sent: 'company' if it is truthy,
    // otherwise 'personal'.
    return { is_state: record.is_state, [record.is_state ? 'company' : 'personal']: record }
  },
  join_alipay: (call) => forAlipay(due(call)),
  join_weixinpay: (call) => forWeChat(due(call)),
  join_mini_wx_pay3(call) {
    if (!call.data.code) refuse('微信登录已失效')
    return { timeStamp: '1', nonceStr: 'sandbox', package: `prepay_id=${due(call).payNumber}`, signType: 'MD5', paySign: 'sandbox' }
  },
  /** The page on which browsers pay. */
  pay_new(call) {
    // Uses `own`, not `due`, so that the page can still be shown once the fee is paid.
    const one = own(call)
    // Paying comes before the page is built, so the state read below is already the new one and
    // the button can give way to the success text.
    if (call.data.pays) payJoining(one)
    const button = `<form method="post"><button name="pays" value="1">支付 ${yuan(one.fee)} 元</button></form>`
    return html(
      `<!doctype html><html lang="zh"><meta name="viewport" content="width=device-width"><title>网页支付</title>
      <h1>沙盒网页支付</h1>${one.state === 'approved' ? button : '<p>支付成功</p>'}<a href="/m/pages/my/join">返回</a>`,
    )
  },
} satisfies Controller
