import { refuse, type Controller } from '../frame/controller'
import { yuan } from '../rows/amounts'
import { paymentList } from '../rows/payments'

export default {
  pd_pay({ world, member, data }) {
    const recharge = world.recharges.find((one) => one.number === data.pay_sn && one.memberId === member.id)
    if (!recharge) refuse('充值单不存在')
    if (recharge.isPaid) refuse('充值单已支付')
    return { pay_info: { pay_amount: yuan(recharge.amount), payment_list: paymentList } }
  },
} satisfies Controller
