import { memberRequest, showMemberError, unheard, type Reply } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { endOf, mayTravel } from '@/common/deed'
import { fieldsOf } from '@/common/fields'
import { byNumber } from '@/common/status'
import { hasOpenPayments, paymentRecord } from '@/features/payment/paymentRecord'
import { notice, type ModalOptions } from '@/platform/dialogs'
import type { Command, OrderAction } from './actions'
import { orderFields, payNumberOf } from './calls'

interface OrderAtHand {
  id: string
  number?: string
  payNumber?: string
}

const nameOf = (action: string, id: string) => `${action} ${id}`
const cancellations = ['member_order/order_cancel', 'member_vr_order/order_cancel']

/** Whether the order is being cancelled, or has been since that moment. */
export const isCancelled = (id: string, since: number): boolean =>
  cancellations.some((action) => endOf({ name: nameOf(action, id) }, since) !== undefined)

/** Whether a cancellation, of another tab perhaps, may still reach the back end. */
export const isBeingCancelled = (id: string): boolean => cancellations.some((action) => mayTravel({ name: nameOf(action, id) }))

/** The client may know of a payment that the back end hasn't heard of. Nothing when there is no more to ask. */
async function cancelQuestion({ action, title, question }: Command, order: OrderAtHand): Promise<ModalOptions | undefined> {
  const kind = action.startsWith('member_vr') ? 'member_vr_buy' : 'member_buy'
  const usual = { title, text: question(order.number) }
  if (!hasOpenPayments(kind)) return usual
  const number = order.payNumber ?? (await payNumberOf(kind, order.id))
  const payment = number && paymentRecord({ kind, number }).state()
  if (payment === 'done') return void notice('订单已支付，正在等待支付平台确认，现在不能取消')
  if (payment !== 'open') return usual
  return { title, text: '这笔订单的支付还没有结果。如果您已经付款，请不要取消。', cancelText: '暂不取消', confirmText: '仍要取消' }
}

/** Sends a buyer's commands to an order, as `useDeed` takes them. */
export const orderCommand = (order: () => OrderAtHand) => ({
  name: ({ command }: OrderAction) => nameOf(command!.action, order().id),
  what: '操作',
  success: '操作成功',
  stays: true,
  changes: 'orders',
  question({ command }: OrderAction) {
    const { action, title, question } = command!
    return cancellations.includes(action) ? cancelQuestion(command!, order()) : { title, text: question(order().number) }
  },
  send: async ({ command }: OrderAction) => byNumber(await memberRequest(command!.action, { order_id: order().id }, unheard)),
  async isThere(_: unknown, { command }: OrderAction) {
    if (!command?.isDone) return undefined
    const now = await orderFields(command.action.split('/')[0]!, order().id)
    return now && Boolean(command.isDone(fieldsOf(now)))
  },
  /** Most refusals mean that the order has moved on since it was drawn. */
  failed(reply: Reply) {
    showMemberError(reply)
    if (reply.outcome === 'refused') recordChanged('orders')
  },
})
