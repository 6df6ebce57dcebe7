import { fieldsOf, type Fields } from '@/common/fields'

interface Command {
  action: string
  /** Whether an order shows that it is done; without it the order leaves the list. */
  isDone?: (order: Fields) => unknown
  title: string
  /** What the buyer is asked before: lists name the order's number, its own page doesn't. */
  question: (number?: string) => string
}

/** What can be done with an order while its flag is set. */
export interface OrderAction {
  flag: string
  text: string
  icon?: string
  /** What is expected next. */
  isMain?: boolean
  /** Opens this page, with the order's id as `oid`. */
  page?: string
  /** Is sent, after a question. Without it and a page, whoever draws the button knows what to do. */
  command?: Command
  /** Where it is offered, if not in both. */
  only?: 'list' | 'detail'
}

const cancel = (app: string): OrderAction => ({
  flag: 'if_cancel',
  text: '取消订单',
  command: {
    action: `${app}/order_cancel`,
    // A paid order can't be cancelled any more either.
    isDone: (order) => !order.if_cancel && !order.payment_time,
    title: '提示', question: (number = '') => `确定取消${number}订单？`,
  },
})

export const goodsActions: OrderAction[] = [
  {
    flag: 'if_delete',
    text: '移除',
    icon: 'shanchu',
    command: { action: 'member_order/order_delete', title: '是否移除订单', question: () => '电脑端订单回收站可找回订单！' },
    only: 'list',
  },
  cancel('member_order'),
  { flag: 'if_refund_cancel', text: '订单退款', page: '/pages/my/refundall', only: 'detail' },
  { flag: 'if_deliver', text: '查看物流', page: '/pages/my/orderdelivery' },
  {
    flag: 'if_receive',
    text: '确认收货',
    isMain: true,
    command: {
      action: 'member_order/order_receive',
      isDone: (order) => !order.if_receive && order.finnshed_time,
      title: '提示',
      question: (number) => (number ? `确定收到${number}订单？` : '确定收到货物？'),
    },
  },
  { flag: 'if_evaluation', text: '评价订单', page: '/pages/my/evaluation', isMain: true },
  { flag: 'if_evaluation_again', text: '追加评价', page: '/pages/my/evaluationagain' },
]

export const redeemActions: OrderAction[] = [
  cancel('member_vr_order'),
  { flag: 'if_refund', text: '订单退款', page: '/pages/my/refundvr', only: 'detail' },
  { flag: 'if_evaluation', text: '评价订单', page: '/pages/my/evaluationvr', isMain: true },
]

/** Those whose flags an order of the back end has set. */
export const allowedActions = (row: unknown, actions: OrderAction[], place: 'list' | 'detail'): OrderAction[] =>
  actions.filter(({ flag, only = place }) => only === place && fieldsOf(row)[flag])
