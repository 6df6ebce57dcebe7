import { computed, onScopeDispose, reactive, ref, shallowRef, watch } from 'vue'
import { quiet, type SideName } from '@/common/app'
import { useAction } from '@/common/action'
import { useDraft } from '@/common/draft'
import { idEntriesOf } from '@/common/fields'
import { useLatest } from '@/common/latest'
import { looseEqual } from '@/common/looseEqual'
import { useSection } from '@/common/sections'
import { soon } from '@/common/soon'
import { notice, modal, toast } from '@/platform/dialogs'
import { goBack, onShow, usePage } from '@/platform/pages'
import { chatOf } from './calls'
import { deliveryTo, timesSaid } from './delivery'
import { useChatLine } from './line'
import { missingIn, since, useMessages, useOncePerFrame, type Entry } from './messages'
import { newLetter, outboxOf, type Outbox } from './outbox'
import { readMessage, type ChatGoods, type ChatMessage } from './records'

/** One conversation with one partner. `changed` runs whenever something has been added at the end. */
export function useConversation(side: SideName, partnerId: string, goodsId: string, changed: () => void) {
  const page = usePage()
  const chat = chatOf(side)
  const room = useSection(() => chat.room(partnerId, goodsId))
  const goods = ref<ChatGoods>()
  const draft = useDraft(`chat ${side} ${partnerId}`, () => ({ text: '' }))
  const outbox = shallowRef<Outbox>()
  const latest = useLatest()

  const messages = useMessages((added) => {
    if (side === 'seller') goods.value = [...added].reverse().find(({ about }) => about)?.about ?? goods.value
    changed()
  })
  let count = 0
  const entryOf = (message: ChatMessage, isNew: boolean): Entry => ({ ...message, key: ++count, isOwn: !looseEqual(message.fromId, partnerId), isNew })

  function addOwn(record: unknown): void {
    arrive()
    // It has moved in as it was sent.
    messages.add(entryOf({ ...readMessage(record), fromId: '' }, false))
  }

  const shownIds = new Set<number>()
  let lastId = 0
  let acknowledged = 0
  let isLeft = false
  /** The history came before the connection: it may hold what still waits to be delivered, known by its words only. */
  let isAhead = false
  let arrivals: Entry[] = []
  let haveWaited = false
  const line = useChatLine((batch, mayHaveWaited) => {
    if (isLeft) return
    haveWaited ||= mayHaveWaited
    for (const [id, value] of idEntriesOf(batch)) {
      const message = { ...readMessage(value), id }
      if (!looseEqual(message.fromId, partnerId)) continue
      lastId = Math.max(lastId, id)
      // What nobody has acknowledged comes again with each connection.
      if (shownIds.has(id)) acknowledged = 0
      else arrivals.push(entryOf(message, true))
      shownIds.add(id)
    }
    showArrivals()
  })
  // A busy partner's messages come faster than a phone can draw them one by one.
  const { soon: showArrivals, now: arrive } = useOncePerFrame(() => {
    const partners = isAhead && haveWaited && arrivals.length ? messages.all.value.filter(({ isOwn }) => !isOwn) : []
    messages.add(...missingIn(partners, arrivals))
    if (arrivals.length) isAhead = false
    arrivals = []
    haveWaited = false
    acknowledge()
  })
  /** Only what somebody can see counts as read. */
  function acknowledge(): void {
    if (isLeft || lastId <= acknowledged || !page.shown.value || document.hidden) return
    acknowledged = lastId
    line.acknowledge(lastId, partnerId)
  }

  function connect(): void {
    if (!room.data) return
    const isAgain = line.state.value !== 'closed'
    line.open(room.data.server, room.data.user)
    if (isAgain) void catchUp()
  }
  /** What the member has read or written on another phone meanwhile doesn't come with the connection. */
  async function catchUp(): Promise<void> {
    const forRoom = room.data
    const before = messages.all.value.length
    if (!before) return
    await line.settled()
    const reply = await chat.history(partnerId, quiet)
    if (!reply.ok || room.data !== forRoom || isLeft) return
    arrive()
    const [earlier, later] = [messages.all.value.slice(0, before), messages.all.value.slice(before)]
    const now = since(earlier, later, entriesOf(reply.datas, true))
    if (now.length === later.length) return
    isAhead ||= line.state.value !== 'open'
    messages.replace([...earlier, ...now])
    changed()
  }
  /** The user is back at the page, at the app, or has a network again. */
  function comeBack(): void {
    if (!page.shown.value || document.hidden) return
    if (line.isDoubtful()) connect()
    acknowledge()
  }
  onShow(comeBack)
  document.addEventListener('visibilitychange', comeBack)
  addEventListener('online', comeBack)
  onScopeDispose(() => {
    document.removeEventListener('visibilitychange', comeBack)
    removeEventListener('online', comeBack)
  })
  /** Whoever writes or looks for messages wants to hear the answer too, and first what waited for him. */
  function listen(): Promise<unknown> {
    if (line.isDoubtful()) connect()
    return soon(line.settled())
  }

  async function load(ask = room.load): Promise<void> {
    await ask()
    if (!room.data) return
    if (!room.data.isOpen) {
      await notice('在线聊天系统暂时未启用', { confirmText: '好的' })
      if (page.shown.value) goBack()
      return
    }
    page.window.title = room.data.partner.title
    connect()
    // It stands below what waited for the user.
    if (side === 'buyer') void listen().then(() => void (goods.value = room.data?.goods))
  }

  /** The member whose conversation is on the page. */
  let speaker: string | undefined
  const isHere = () => speaker !== undefined && speaker === chat.session.user()
  // The same conversation may have lain over this page, with the same text in its field.
  onShow(() => void (isHere() && draft.open(speaker)))

  /** Who signs in again goes on where he was; another member must not see what was here. */
  function restart(): Promise<void> {
    if (isHere()) return load()
    speaker = chat.session.user()
    line.close()
    arrivals = []
    messages.replace([])
    goods.value = undefined
    shownIds.clear()
    lastId = acknowledged = 0
    isAhead = false
    draft.open(speaker)
    outbox.value?.screens.delete(addOwn)
    outbox.value = outboxOf(speaker ?? '', `${side} ${partnerId}`)
    outbox.value.screens.add(addOwn)
    outbox.value.unseen.splice(0).forEach(addOwn)
    return load(room.restart)
  }
  if (partnerId) chat.useGate(restart, () => void (room.state === 'failed' && load()))

  /** Puts the latest history in the place of what is shown. */
  const { run: showHistory } = useAction(async () => {
    if (!room.data) return
    // What waits for the user comes with the connection, and stands in the history too.
    await listen()
    arrive()
    const before = messages.all.value.length
    const forRoom = room.data
    const reply = await latest(chat.history(partnerId, { indicator: true }))
    if (!reply || room.data !== forRoom) return
    if (!reply.ok) {
      if (reply.outcome === 'signedOut') chat.showError(reply)
      else if (!reply.lost) void modal({ text: reply.error, cancel: false })
      return
    }
    arrive()
    if (reply.datas.length) {
      const history = entriesOf(reply.datas, false)
      isAhead = line.state.value !== 'open'
      messages.replace([...history, ...missingIn(history, messages.all.value.slice(before))])
    } else if (!messages.all.value.length) toast('暂无聊天记录')
  })

  /** What is on its way may stand there already: it is shown when it is known to have arrived. */
  function entriesOf(history: ChatMessage[], isNew: boolean): Entry[] {
    const entries = history.map((message) => entryOf(message, isNew))
    const out = outbox.value?.letters.find(({ isOut }) => isOut)
    if (out && timesSaid(partnerId, history, out.text) > (out.before ?? 0)) entries.splice(entries.map(({ isOwn }) => isOwn).lastIndexOf(true), 1)
    return entries
  }

  const { deliver, takeBack } = deliveryTo(partnerId, { chat, shown: messages.all, listen, relay: line.relay })

  let delivery: Promise<unknown> = Promise.resolve()
  function send(): void {
    const { text } = draft.values
    if (!text) return toast('请输入要对话的内容')
    if (!room.data || !outbox.value) return
    outbox.value.letters.push(newLetter(text, goodsId))
    // What is typed from now on is the next message.
    draft.values.text = ''
    changed()
    delivery = Promise.all([delivery, deliver(outbox.value, room.data.partner.name)])
  }

  watch(
    () => page.shown.value && room.data && outbox.value?.letters.length && !outbox.value.isBusy,
    (isLeftOver) => void (isLeftOver && takeBack(outbox.value!, draft.values)),
  )

  // What is on its way is still handed on to the partner's screen. Servers drop what comes in one breath with the farewell.
  onScopeDispose(() => {
    isLeft = true
    outbox.value?.screens.delete(addOwn)
    void delivery.catch(() => {}).then(line.settled).then(() => setTimeout(line.close, 1000))
  })

  return reactive({
    room, goods, draft: draft.values, send, showHistory, connect,
    load: () => load(),
    messages: messages.latest,
    /** Those on their way. */
    letters: computed(() => outbox.value?.letters ?? []),
    hasEarlier: messages.hasEarlier,
    showEarlier: messages.showEarlier,
    isDeaf: computed(() => line.state.value === 'lost'),
  })
}
