import { type Reply, sellerRequest, unheard } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { byNumber } from '@/common/status'
import { useDeed } from '@/common/useDeed'
import { notice, showInFront } from '@/platform/dialogs'
import ReasonPanel from './ReasonPanel.vue'
import { noReason, reasonText, type Reason } from './reasons'

interface OrderToCancel {
  id: string
  /** Shown to the seller. */
  number: string
}

const say = (text: string) => notice(text, { title: '', confirmText: '我知道了' })

/**
 * Cancels orders of the store: `cancel(order)` asks for the reason and sends it. Pages that show 'orders' load again.
 * `action` takes the order's id and the reason; `isCancelled` says after a lost reply how the order stands, or nothing when that can't be told.
 */
export function useOrderCancelling({ action, isCancelled }: { action: string; isCancelled: (id: string) => Promise<boolean | undefined> }) {
  /** What was chosen for an order that could not be cancelled is there when he tries again. */
  let last = { id: '', reason: noReason }

  const { run, busy, isOver } = useDeed({
    perTap: true,
    name: ({ id }: OrderToCancel) => `${action} ${id}`,
    what: '取消订单',
    success: '订单已取消',
    stays: true,
    changes: 'orders',
    send: async ({ id }) => byNumber(await sellerRequest(action, { order_id: id, reason: reasonText(last.reason) }, unheard)),
    isThere: (_: unknown, { id }) => isCancelled(id),
    done: () => void (last = { id: '', reason: noReason }),
    /** Most refusals mean that the order has moved on since it was drawn. */
    failed(reply: Reply) {
      recordChanged('orders')
      void say(reply.error)
    },
  })

  async function cancel(order: OrderToCancel): Promise<void> {
    if (busy.value) return
    const before = last.id === order.id ? last.reason : noReason
    const reason = await showInFront<Reason>(ReasonPanel, { label: '操作订单', props: { number: order.number, before } })
    last = { id: order.id, reason: reason ?? noReason }
    if (!reason) return
    if (reason.kind) await run(order)
    else await say('请选择退款原因或选择其他原因填写')
  }
  /** Until the page shows what has become of it. */
  const isBusy = (order: OrderToCancel) => busy.value || isOver(order)
  return { cancel, isBusy }
}
