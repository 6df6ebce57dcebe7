import { computed, onBeforeUnmount, ref } from 'vue'
import type { Reply } from '@/common/app'
import { modal } from '@/platform/dialogs'
import { onShow, pushPage, replacePage, usePage } from '@/platform/pages'
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'

/** A second tap within so many milliseconds belongs to the first. */
const doubleTap = 800

/** The checkout that has sent its order last. Phones often close the client while the payment app is open. */
const lastSender = 'checkout_sent'

/**
 * Sends an order once. From then on the page can't send another, unless the back end has refused this one;
 * an order whose reply never came may exist, so that only the list of orders leads on.
 */
export function useSubmission(orderList: string) {
  const page = usePage()
  const state = ref<'none' | 'sent' | 'unanswered' | 'placed'>(readStorage(lastSender) === page.id ? 'placed' : 'none')
  let sentAt = 0
  let isClosed = false
  let hasSeenOrders = false

  /** Puts the buyer's orders in the place of this page; as soon as it is seen again, when another covers it. */
  function openOrders(): void {
    if (!page.shown.value) return
    hasSeenOrders = true
    replacePage(orderList)
  }

  /** Who left before the reply came must not think that nothing was ordered. */
  async function tellLeaver(): Promise<void> {
    if (hasSeenOrders || !['placed', 'unanswered'].includes(state.value)) return
    const text = state.value === 'placed' ? '订单已提交' : '没有收到回复，订单可能已经提交'
    if (await modal({ title: '提示', text, cancelText: '知道了', confirmText: '查看订单' })) pushPage(orderList)
  }
  onBeforeUnmount(() => {
    isClosed = true
    void tellLeaver()
  })
  // The stack is still changing while a page is told that it shows.
  onShow(() => void (state.value === 'placed' && queueMicrotask(openOrders)))

  /** Gives a good reply or a refusal; nothing when no reply came that says either. */
  async function send<Data>(place: () => Promise<Reply<Data>>): Promise<Reply<Data> | undefined> {
    state.value = 'sent'
    writeStorage(lastSender, page.id)
    sentAt = Date.now()
    const reply = await place()
    state.value = reply.ok ? 'placed' : reply.outcome === 'unknown' ? 'unanswered' : 'none'
    if (state.value === 'none') removeStorage(lastSender)
    if (isClosed) void tellLeaver()
    return state.value === 'unanswered' ? undefined : reply
  }

  async function explain(): Promise<void> {
    if (state.value !== 'unanswered' && Date.now() - sentAt < doubleTap) return
    const skips = await modal({ title: '提示', text: '数据处理中,请勿重复点击', cancelText: '继续等待', confirmText: '跳过' })
    if (skips) openOrders()
  }

  return {
    isSent: computed(() => state.value !== 'none'),
    isUnanswered: computed(() => state.value === 'unanswered'),
    send,
    explain,
    openOrders,
  }
}
