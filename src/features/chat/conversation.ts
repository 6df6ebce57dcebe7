import { computed, onScopeDispose, reactive, ref } from 'vue'
import { foundDone, foundUndone, mapReply, sameMember, type Reply, type SideName } from '@/common/app'
import { useAction } from '@/common/action'
import { useDraft } from '@/common/draft'
import { idEntriesOf } from '@/common/fields'
import { useLatest } from '@/common/latest'
import { looseEqual } from '@/common/looseEqual'
import { useSection } from '@/common/sections'
import { notice, modal, toast } from '@/platform/dialogs'
import { goBack, onShow, usePage } from '@/platform/pages'
import { chatOf } from './calls'
import { useChatLine } from './line'
import { missingIn, useMessages, useOncePerFrame, type Entry } from './messages'
import { readMessage, type ChatGoods, type ChatMessage } from './records'

/** A message that has been sent, as long as its end isn't known. */
interface Sent {
  text: string
  /** The member's last message before it, 0 where there was none. As long as this is missing, it hasn't been sent. */
  after?: { id?: number; text?: string }
  /** It may have been lost: its words stand in the field again. */
  isBack?: boolean
}

/** What became of it, for who comes back to a conversation that he left too early to see. */
const replies = new Map<string, Promise<Reply | undefined>>()

/** The open screens of each conversation: it can lie on the page stack twice. */
const screens = new Map<string, Set<(record: unknown) => void>>()

const unheardText = '没有收到回复，请稍后在“历史”里看看是否已发出'

/** One conversation with one partner. `changed` runs whenever something has been added at the end. */
export function useConversation(side: SideName, partnerId: string, goodsId: string, changed: () => void) {
  const page = usePage()
  const chat = chatOf(side)
  const room = useSection(() => chat.room(partnerId, goodsId))
  const goods = ref<ChatGoods>()
  const draft = useDraft(`chat ${side} ${partnerId}`, () => ({ text: '', sent: undefined as Sent | undefined }))
  const conversation = () => [chat.userName(), side, partnerId].join(' ')
  const latest = useLatest()

  const messages = useMessages((added) => {
    if (side === 'seller') goods.value = [...added].reverse().find(({ about }) => about)?.about ?? goods.value
    changed()
  })
  let count = 0
  const entryOf = (message: ChatMessage, isNew: boolean): Entry => ({ ...message, key: ++count, isOwn: !looseEqual(message.fromId, partnerId), isNew })

  function addOwn(record: unknown): void {
    arrive()
    const message = readMessage(record)
    if (message.id ? shownIds.has(message.id) : messages.all.value.some((entry) => entry.record === record)) return
    if (message.id) shownIds.add(message.id)
    messages.add({ ...entryOf({ ...message, fromId: '' }, true), record })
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
    const lastShown = messages.all.value.reduce((last, { id = 0 }) => Math.max(last, id), 0)
    if (!lastShown) return
    await line.settled()
    const reply = await chat.history(partnerId, { silent: true })
    if (!reply.ok || room.data !== forRoom || isLeft) return
    const missed = reply.datas.filter(({ id = 0 }) => id > lastShown && !shownIds.has(id))
    for (const { id } of missed) shownIds.add(id!)
    messages.add(...missed.map((message) => entryOf(message, true)))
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
    return Promise.race([line.settled(), new Promise((done) => setTimeout(done, 2000))])
  }

  async function load(ask = room.load): Promise<void> {
    await ask()
    if (!room.data) return
    page.window.title = room.data.partner.title
    if (!room.data.isOpen) {
      await notice('在线聊天系统暂时未启用', { confirmText: '好的' })
      if (page.shown.value) goBack()
      return
    }
    connect()
    // It stands below what waited for the user.
    if (side === 'buyer') void listen().then(() => void (goods.value = room.data?.goods))
    if (draft.values.sent) void act(followUp)
  }
  // The same conversation may have lain over this page, with the same text in its field.
  onShow(() => {
    if (speaker === undefined || speaker !== chat.userName() || isBusy.value) return
    draft.open(speaker)
    if (room.data && draft.values.sent) void act(followUp)
  })

  let speaker: string | undefined
  /** Who signs in again goes on where he was; another member must not see what was here. */
  function restart(): Promise<void> {
    if (speaker !== undefined && speaker === chat.userName()) return load()
    speaker = chat.userName()
    line.close()
    arrivals = []
    messages.replace([])
    goods.value = undefined
    shownIds.clear()
    lastId = acknowledged = 0
    isAhead = false
    draft.open(speaker)
    for (const shows of screens.values()) shows.delete(addOwn)
    screens.set(conversation(), (screens.get(conversation()) ?? new Set()).add(addOwn))
    return load(room.restart)
  }
  if (partnerId) chat.useGate(restart, () => void (room.state === 'failed' && load()))

  /** Puts the latest history in the place of what is shown; false when it can't be had, which a quiet call leaves to its caller. */
  async function fetchHistory({ quiet = false } = {}): Promise<boolean> {
    // What waits for the user comes with the connection, and stands in the history too.
    await listen()
    arrive()
    const before = messages.all.value.length
    const forRoom = room.data
    const reply = await latest(chat.history(partnerId, quiet ? { silent: true } : { indicator: true }))
    if (!reply || room.data !== forRoom) return false
    if (!reply.ok) {
      if (reply.outcome === 'signedOut') chat.showError(reply)
      else if (!reply.lost && !quiet) void modal({ text: reply.error, cancel: false })
      return false
    }
    if (!reply.datas.length) return true
    const history = reply.datas.map((message) => entryOf(message, false))
    for (const { id } of history) if (id) shownIds.add(id)
    isAhead = line.state.value !== 'open' && history.some(({ id }) => !id)
    arrive()
    messages.replace([...history, ...missingIn(history, messages.all.value.slice(before))])
    return true
  }

  /** The member's own last message, which tells the next one from it; nobody has to have looked at the history. */
  async function lastOwn(): Promise<Reply<Sent['after']>> {
    const isOwn = ({ fromId }: ChatMessage) => !looseEqual(fromId, partnerId)
    const markOf = (all: ChatMessage[]) => {
      const last = [...all].reverse().find(isOwn)
      return last ? { id: last.id, text: last.text } : { id: 0 }
    }
    if (messages.all.value.some(isOwn)) return mapReply(foundDone, () => markOf(messages.all.value))
    const reply = await chat.history(partnerId, { silent: true })
    return reply.outcome === 'unknown' ? foundUndone : mapReply(reply, markOf)
  }

  /** What wasn't sent stands before what has been typed since. */
  function giveBack(sent: Sent): void {
    if (!sent.isBack) draft.values.text = [sent.text, draft.values.text].filter(Boolean).join(' ')
    sent.isBack = true
  }

  /** It has arrived after all. Words that were added to it meanwhile are a message of their own. */
  function settle({ text, isBack }: Sent): void {
    draft.values.sent = undefined
    if (isBack && draft.values.text === text) draft.values.text = ''
  }

  /** No reply came: the message may be there or not, and only the history knows. True when it is certain that it isn't. */
  async function isMissing(sent: Sent): Promise<boolean> {
    const { text, after } = sent
    if (!after) {
      giveBack(sent)
      return true
    }
    if (!(await fetchHistory({ quiet: true }))) {
      if (isLeft) return false
      giveBack(sent)
      toast(unheardText)
      return false
    }
    const own = messages.all.value.filter(({ isOwn }) => isOwn)
    const later = after.id === undefined ? own.slice(-1) : own.filter(({ id = Infinity }) => id > after.id!)
    const found = later.reverse().find((entry) => entry.text === text)
    if (found && (after.id !== undefined || after.text !== text)) {
      settle(sent)
      line.relay(found.record)
      return false
    }
    giveBack(sent)
    if (!found) return true
    draft.values.sent = undefined
    toast('这条消息可能已经发出，请看上面的记录')
    return false
  }

  /** Who left or reloaded the page while a message was on its way must not send it twice. */
  async function followUp(): Promise<void> {
    const sent = draft.values.sent!
    const forRoom = room.data
    // Where somebody else has signed in meanwhile, there was none.
    const reply = await replies.get(conversation())?.catch(() => undefined)
    if (room.data !== forRoom) return
    if (reply?.ok) {
      settle(sent)
      addOwn(reply.datas)
    } else if (reply && reply.outcome !== 'unknown') {
      giveBack(sent)
      draft.values.sent = undefined
    } else {
      // It may still arrive: the next tap on "send" asks once more.
      await isMissing(sent)
    }
  }

  async function say(): Promise<void> {
    const { text, sent: earlier } = draft.values
    if (!text) return toast('请输入要对话的内容')
    const forRoom = room.data
    if (!forRoom) return
    if (earlier && text.startsWith(earlier.text) && !(await isMissing(earlier))) return
    draft.values.sent = { text }
    const sent = draft.values.sent
    // What is typed from now on is the next message.
    draft.values.text = ''
    // Somebody else may sign in here at any time.
    const isOurs = () => room.data === forRoom
    const check = sameMember()
    const sending = Promise.all([lastOwn(), listen()]).then(([last]) => {
      check()
      if (!isOurs()) return undefined
      if (!last.ok) return last
      sent.after = last.datas
      return chat.send(partnerId, forRoom.partner.name, text, goodsId)
    })
    replies.set(conversation(), sending)
    const reply = await sending
    if (!reply || !isOurs()) return
    if (reply.ok) {
      line.relay(reply.datas)
      settle(sent)
      screens.get(conversation())?.forEach((show) => show(reply.datas))
    } else if (reply.outcome === 'unknown') {
      if (isLeft) toast(unheardText)
      else if (await isMissing(sent)) toast('消息没有发出，请重试')
    } else {
      giveBack(sent)
      draft.values.sent = undefined
      chat.showError(reply)
    }
  }

  // One at a time: a message that is on its way might stand in the history too.
  const { run: act, busy: isBusy } = useAction((step: () => Promise<void>) => step())
  const showHistory = () =>
    act(async () => {
      if (room.data && (await fetchHistory()) && !messages.all.value.length) toast('暂无聊天记录')
    })
  let acting: Promise<void> = Promise.resolve()
  const send = () => void (isBusy.value || (acting = act(say)))
  // What is on its way is still handed on to the partner's screen. Servers drop what comes in one breath with the farewell.
  onScopeDispose(() => {
    isLeft = true
    for (const shows of screens.values()) shows.delete(addOwn)
    void acting.catch(() => {}).then(line.settled).then(() => setTimeout(line.close, 1000))
  })

  return reactive({
    room, goods, draft: draft.values, isBusy, send, showHistory, connect,
    load: () => load(),
    messages: messages.latest,
    hasEarlier: messages.hasEarlier,
    showEarlier: messages.showEarlier,
    isDeaf: computed(() => line.state.value === 'lost'),
  })
}
