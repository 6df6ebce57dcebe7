import { computed, onBeforeUnmount, ref } from 'vue'
import { buyerName, type Reply } from '@/common/app'
import { attempt, recordOf } from '@/common/deed'
import { openAnew } from '@/common/leave'
import { modal, notice } from '@/platform/dialogs'
import { goBack, onShow, replacePage, usePage } from '@/platform/pages'

/** A second tap within so many milliseconds belongs to the first. */
const doubleTap = 800

const name = '订单'

/**
 * Places the order of a checkout, once. From then on the page can't send again, also after a reload, unless the back end has
 * refused; what was sent without a reply may exist, so that only the list of orders leads on. Another checkout of the
 * same goods can, for who says so. `goods` tells what is ordered; `list` is the page that shows it.
 */
export function useOrder({ goods, list }: { goods: string; list: string }) {
  const page = usePage()
  const deed = { name: `order of ${goods}`, changes: 'orders' }
  const state = ref<'none' | 'sent' | 'unanswered' | 'placed'>('none')
  const lostText = `没有收到回复，${name}可能已经提交`
  const sameText = {
    placed: '您刚刚提交过同样的订单，确定再买一份吗？',
    unanswered: '同样的订单刚才没有收到回复，可能已经提交。请先查看订单，确定没有再重新提交。',
  }
  const opened = Date.now()
  let sentAt = 0
  let sender = buyerName()
  /** The reply, while it is on its way. */
  let awaited: Promise<unknown> | undefined
  let isClosed = false
  let hasSeenList = false

  /** Puts the list in the place of this page; as soon as it is seen again, when another covers it. */
  function openList(): void {
    if (!page.shown.value) return
    hasSeenList = state.value !== 'sent'
    // Who has just declined to sign in isn't asked again for the list.
    if (buyerName() === undefined) goBack()
    else replacePage(list)
  }

  const wantsList = (text: string) => modal({ title: '提示', text, cancelText: '知道了', confirmText: `查看${name}` })

  /** Who left before the reply came learns what has become of it. */
  async function tellLeaver(refusal = ''): Promise<void> {
    if (![sender, undefined].includes(buyerName())) return
    if (refusal) return void notice(`${name}没有提交：${refusal}`)
    if (hasSeenList || !['placed', 'unanswered'].includes(state.value)) return
    const text = state.value === 'placed' ? `${name}已提交` : lostText
    if (await wantsList(text)) openAnew(list)
  }
  onBeforeUnmount(() => {
    isClosed = true
    void tellLeaver()
  })

  /** Whether this page has sent before the client was started anew. */
  function followRecord(): boolean {
    const earlier = recordOf(deed)
    if (earlier?.by !== page.id) return false
    state.value = earlier.doneAt ? 'placed' : 'unanswered'
    return true
  }
  function giveWay(): void {
    // The stack is still changing while a page is told that it shows.
    queueMicrotask(openList)
    if (state.value === 'unanswered') void notice(`${lostText}，请先查看再决定是否重新提交`)
  }
  const isEarlier = followRecord()
  onShow(() => void ((isEarlier || state.value === 'placed') && giveWay()))

  async function tellUnanswered(): Promise<void> {
    if (await wantsList(`${lostText}，请先查看，不要重复提交`)) openList()
  }

  /** Gives a good reply or a refusal; nothing when no reply came that says either, which the member is told here. */
  async function send<Data>(place: () => Promise<Reply<Data>>): Promise<Reply<Data> | undefined> {
    if (followRecord()) return void giveWay()
    state.value = 'sent'
    sentAt = Date.now()
    sender = buyerName()
    const sendWith = (manner: { since: number } | { isAsked: true }) => {
      const sending = attempt({ ...deed, send: place }, { page: page.id, ...manner })
      awaited = sending
      return sending
    }
    let end = await sendWith({ since: opened })
    if (!end.isNew) {
      // Another page has ordered the same since this one was opened, or nobody knows whether it has.
      const isWanted = !isClosed && (await modal({ title: '提示', text: sameText[end.reply.ok ? 'placed' : 'unanswered'], cancelText: '暂不提交', confirmText: '再次提交' }))
      if (!isWanted || isClosed) return void (state.value = 'none')
      end = await sendWith({ isAsked: true })
    }
    awaited = undefined
    const { reply } = end
    state.value = reply.outcome === 'unknown' ? 'unanswered' : reply.ok ? 'placed' : 'none'
    if (isClosed) void tellLeaver(state.value === 'none' ? reply.error : '')
    else if (state.value === 'unanswered') void tellUnanswered()
    return state.value === 'unanswered' ? undefined : (reply as Reply<Data>)
  }

  async function explain(): Promise<void> {
    if (state.value === 'unanswered') return tellUnanswered()
    if (Date.now() - sentAt < doubleTap) return
    const skips = await modal({ title: '提示', text: '数据处理中,请勿重复点击', cancelText: '继续等待', confirmText: '跳过' }, awaited)
    if (skips) openList()
  }

  return {
    isSent: computed(() => state.value !== 'none'),
    isUnanswered: computed(() => state.value === 'unanswered'),
    send,
    explain,
    openList,
  }
}
