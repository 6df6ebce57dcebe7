import { memberRequest, showMemberError, unheard, type Reply } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { endOf, mayTravel } from '@/common/deed'
import { fieldsOf } from '@/common/fields'
import { byNumber } from '@/common/status'
import { hasOpenPayments, paymentRecord } from '@/features/payment/paymentRecord'
import { notice, type ModalOptions } from '@/platform/dialogs'
import type { OrderAction } from './actions'
import { isRemoved, orderFields, payNumberOf } from './calls'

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

/** The client may know of a payment that the back end hasn't heard of: why the order isn't cancelled then. */
const paymentReasons = {
  open: '订单正在支付，现在不能取消',
  done: '订单已支付，正在等待支付平台确认，现在不能取消',
}

async function paymentOf(action: string, order: OrderAtHand): Promise<keyof typeof paymentReasons | undefined> {
  const kind = action.startsWith('member_vr') ? 'member_vr_buy' : 'member_buy'
  if (!cancellations.includes(action) || !hasOpenPayments(kind)) return undefined
  const number = order.payNumber ?? (await payNumberOf(kind, order.id))
  // It may be the one that is being paid.
  if (number === undefined) return 'open'
  return number ? paymentRecord({ kind, number }).state() : undefined
}

/** Sends a buyer's commands to an order, as `useDeed` takes them. */
export function orderCommand(order: () => OrderAtHand) {
  /** He has read that a payment has no end yet. */
  let isWarned = false
  return {
    perTap: true,
    name: ({ command }: OrderAction) => nameOf(command!.action, order().id),
    what: '操作',
    success: '操作成功',
    stays: true,
    // A cancelled one gives back what paid for it.
    changes: ['orders', 'cards', 'money'],
    async question({ command }: OrderAction): Promise<ModalOptions | undefined> {
      const { action, title, question } = command!
      const payment = await paymentOf(action, order())
      isWarned = payment === 'open'
      if (isWarned) return { title, text: '这笔订单的支付还没有结果。如果您已经付款，请不要取消。', cancelText: '暂不取消', confirmText: '仍要取消' }
      return payment ? void notice(paymentReasons[payment]) : { title, text: question(order().number) }
    },
    /** It may have been paid while he read the question. */
    async objection({ command }: OrderAction) {
      const payment = await paymentOf(command!.action, order())
      return payment && !(payment === 'open' && isWarned) ? paymentReasons[payment] : undefined
    },
    send: async ({ command }: OrderAction) => byNumber(await memberRequest(command!.action, { order_id: order().id }, unheard)),
    async isThere(_: unknown, { command }: OrderAction) {
      if (!command?.isDone) return isRemoved(order().id)
      const now = await orderFields(command.action.split('/')[0]!, order().id)
      return now && Boolean(command.isDone(fieldsOf(now)))
    },
    /** Most refusals mean that the order has moved on since it was drawn. */
    failed(reply: Reply) {
      showMemberError(reply)
      if (reply.outcome === 'refused') recordChanged('orders')
    },
  }
}
