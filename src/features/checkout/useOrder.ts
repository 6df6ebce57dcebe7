import { computed, ref } from 'vue'
import { buyerName, type Reply } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { recordOf } from '@/common/deed'
import { useDeed } from '@/common/useDeed'
import { modal, notice } from '@/platform/dialogs'
import { goBack, onShow, usePage } from '@/platform/pages'

/** A second tap within so many milliseconds belongs to the first. */
const doubleTap = 800

const lostText = '没有收到回复，订单可能已经提交'

/**
 * Places the order of a checkout, once. From then on the page can't send again, also after a reload, unless the back end has
 * refused: only the list of orders leads on. Another checkout of the same goods can, for who says so. `goods` tells what is
 * ordered; `list` is the page that shows it.
 */
export function useOrder({ goods, list }: { goods: string; list: string }) {
  const page = usePage()
  const name = `order of ${goods}`
  const earlier = recordOf({ name })
  /** This page has sent before the client was started anew. */
  const isEarlier = earlier?.by === page.id
  const isUnanswered = ref(isEarlier && !earlier.doneAt)
  let sentAt = 0

  async function offerList(text: string): Promise<void> {
    if (await modal({ title: '提示', text, cancelText: '知道了', confirmText: '查看订单' })) deed.openList()
  }
  function tellUnanswered(): Promise<void> {
    isUnanswered.value = true
    return offerList(`${lostText}，请先查看，不要重复提交`)
  }

  const deed = useDeed<unknown, unknown, () => Promise<Reply>>({
    // Another checkout of the same is another order: nobody goes along with it.
    perTap: true,
    name: () => name,
    what: '订单',
    changes: ['orders', 'goods'],
    list,
    repeats: true,
    send: (place) => place(),
    // The checkout tells it, and shows how things stand now.
    failed: () => {},
    unanswered: tellUnanswered,
    left: () => offerList('订单已提交'),
  })

  /** Puts the list in the place of this page; as soon as it is seen again, when another covers it. */
  function openList(): void {
    if (!page.shown.value) return
    // Who has just declined to sign in isn't asked again for the list.
    if (buyerName() === undefined) goBack()
    else deed.openList()
  }
  onShow(() => {
    if (!isEarlier && deed.state.value !== 'done') return
    // The stack is still changing while a page is told that it shows.
    queueMicrotask(openList)
    // It may have arrived while he read: he is to look at the list as it is then.
    if (isUnanswered.value) void notice(`${lostText}，请先查看再决定是否重新提交`).then(() => recordChanged('orders'))
  })

  /** Gives a good reply or a refusal; nothing when the member has been told all there is to say. */
  async function send<Data>(place: () => Promise<Reply<Data>>): Promise<Reply<Data> | undefined> {
    sentAt = Date.now()
    const reply = await deed.run(place)
    if (reply?.ok && !reply.datas) return void openList()
    return reply?.ok || reply?.outcome === 'refused' ? (reply as Reply<Data>) : undefined
  }

  async function explain(): Promise<void> {
    if (isUnanswered.value) return tellUnanswered()
    if (Date.now() - sentAt < doubleTap) return
    const skips = await modal({ title: '提示', text: '数据处理中,请勿重复点击', cancelText: '继续等待', confirmText: '跳过' }, deed.replied())
    if (skips) openList()
  }

  return {
    isSent: computed(() => isEarlier || isUnanswered.value || deed.busy.value),
    isUnanswered: computed(() => isUnanswered.value),
    send,
    explain,
    openList,
  }
}
