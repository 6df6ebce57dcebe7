import { computed, onScopeDispose, reactive, ref } from 'vue'
import { useAction } from '@/common/action'
import { useDraft } from '@/common/draft'
import { idEntriesOf } from '@/common/fields'
import { useLatest } from '@/common/latest'
import { looseEqual } from '@/common/looseEqual'
import { useSection } from '@/common/sections'
import { notice, modal, toast } from '@/platform/dialogs'
import { goBack, onShow, usePage } from '@/platform/pages'
import { chatOf, type Side } from './calls'
import { useChatLine } from './line'
import { readMessage, type ChatGoods, type ChatMessage } from './records'

export interface Entry extends ChatMessage {
  key: number
  isOwn: boolean
  /** It came while the screen was open. */
  isNew: boolean
}

const same = (one: Entry, other: Entry) => one.isOwn === other.isOwn && one.text === other.text

/** What came while the history was on its way, without what the history ends with. */
export function missingIn(history: Entry[], arrivals: Entry[]): Entry[] {
  for (let held = Math.min(history.length, arrivals.length); held > 0; held--) {
    const end = history.slice(-held)
    if (end.every((entry, place) => same(entry, arrivals[place]!))) return arrivals.slice(held)
  }
  return arrivals
}

/** One conversation with one partner. `changed` runs whenever something has been added at the end. */
export function useConversation(side: Side, partnerId: string, goodsId: string, changed: () => void) {
  const page = usePage()
  const chat = chatOf(side)
  const room = useSection(() => chat.room(partnerId, goodsId))
  const entries = ref<Entry[]>([])
  const goods = ref<ChatGoods>()
  const draft = useDraft(`chat ${side} ${partnerId}`, () => ({ text: '' }))
  const latest = useLatest()

  let count = 0
  const entryOf = (message: ChatMessage, isNew: boolean): Entry => ({ ...message, key: ++count, isOwn: !looseEqual(message.fromId, partnerId), isNew })

  function add(message: ChatMessage): void {
    entries.value.push(entryOf(message, true))
    if (side === 'seller' && message.about) goods.value = message.about
    changed()
  }

  const shownIds = new Set<number>()
  let lastId = 0
  let acknowledged = 0
  const line = useChatLine((batch) => {
    for (const [id, value] of idEntriesOf(batch)) {
      const message = readMessage(value)
      if (!looseEqual(message.fromId, partnerId)) continue
      lastId = Math.max(lastId, id)
      // What nobody has acknowledged comes again with each connection.
      if (shownIds.has(id)) acknowledged = 0
      else add(message)
      shownIds.add(id)
    }
    acknowledge()
  })
  /** Only what somebody can see counts as read. */
  function acknowledge(): void {
    if (lastId <= acknowledged || !page.shown.value || document.hidden) return
    acknowledged = lastId
    line.acknowledge(lastId, partnerId)
  }
  onShow(acknowledge)
  document.addEventListener('visibilitychange', acknowledge)
  onScopeDispose(() => document.removeEventListener('visibilitychange', acknowledge))

  const connect = () => void (room.data && line.open(room.data.server, room.data.user))

  async function load(ask = room.load): Promise<void> {
    await ask()
    if (!room.data) return
    page.window.title = room.data.partner.title
    if (!room.data.isOpen) {
      await notice('在线聊天系统暂时未启用', { confirmText: '好的' })
      if (page.shown.value) goBack()
      return
    }
    if (side === 'buyer') goods.value = room.data.goods
    connect()
  }

  /** Another member must not see what was here. */
  function restart(): Promise<void> {
    line.close()
    entries.value = []
    goods.value = undefined
    shownIds.clear()
    lastId = acknowledged = 0
    draft.open(chat.userName())
    return load(room.restart)
  }
  if (partnerId) chat.useGate(restart, () => void (room.state === 'failed' && load()))

  /** Puts the latest history in the place of what is shown; false when it can't be had, which a quiet call leaves to its caller. */
  async function fetchHistory({ quiet = false } = {}): Promise<boolean> {
    // What waits for the user comes with the connection, and stands in the history too.
    await Promise.race([line.settled(), new Promise((done) => setTimeout(done, 2000))])
    const before = entries.value.length
    const forRoom = room.data
    const reply = await latest(chat.history(partnerId, !quiet))
    if (!reply || room.data !== forRoom) return false
    if (!reply.ok) {
      if (reply.outcome === 'signedOut') chat.showError(reply)
      else if (!reply.lost && !quiet) void modal({ text: reply.error, cancel: false })
      return false
    }
    if (!reply.datas.length) return true
    const history = reply.datas.map((message) => entryOf(message, false))
    entries.value = [...history, ...missingIn(history, entries.value.slice(before))]
    return true
  }
  const { run: showHistory } = useAction(async () => {
    if (room.data && (await fetchHistory()) && !entries.value.length) toast('暂无聊天记录')
  })

  const lastOwn = () => entries.value.findLast(({ isOwn }) => isOwn)?.text

  /** No reply came: the message may be there or not, and only the history knows. */
  async function findOut(text: string): Promise<void> {
    const before = lastOwn()
    if (!(await fetchHistory({ quiet: true }))) return toast('没有收到回复，请稍后在“历史”里看看是否已发出')
    if (lastOwn() !== text) return toast('消息没有发出，请重试')
    if (before === undefined || before === text) return toast('这条消息可能已经发出，请看上面的记录')
    forget(text)
  }
  /** While it was on its way more may have been typed. */
  function forget(sent: string): void {
    if (draft.values.text.startsWith(sent)) draft.values.text = draft.values.text.slice(sent.length)
  }

  const { run: send, busy: isSending } = useAction(async () => {
    const { text } = draft.values
    if (!text) return toast('请输入要对话的内容')
    const forRoom = room.data
    if (!forRoom) return
    const reply = await chat.send(partnerId, forRoom.partner.name, text, goodsId)
    // Somebody else has signed in here.
    if (room.data !== forRoom) return
    if (reply.outcome === 'unknown') return findOut(text)
    if (!reply.ok) return chat.showError(reply)
    forget(text)
    line.relay(reply.datas)
    add({ ...readMessage(reply.datas), fromId: '' })
  })

  return reactive({
    room, entries, goods, draft: draft.values, isSending, send, showHistory, load: () => load(), connect,
    isDeaf: computed(() => line.state.value === 'lost'),
  })
}
