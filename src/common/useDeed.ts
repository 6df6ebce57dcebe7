import { computed, nextTick, onBeforeUnmount, onMounted, ref, shallowRef, watch } from 'vue'
import { modal, notice, toast, type ModalOptions } from '@/platform/dialogs'
import { onHide, onShow, replacePage, usePage } from '@/platform/pages'
import { foundDone, foundOther, foundUndone, useSide, type Reply } from './app'
import { attempt, endOf, follow, phaseOf, placeOf, recordOf, type Deed, type DeedEnd, type DeedName } from './deed'
import { openAnew } from './leave'

type BadReply = Extract<Reply, { ok: false }>

/** What a form or a button does; what isn't said here stands at `Deed`. */
interface DeedOfPage<Data, Mark, Input> extends Pick<Deed<Data, Mark>, 'changes'> {
  name?: (input: Input) => string
  /** Each tap brings an input of its own, as rows' buttons do: before one there is nothing to look back at. */
  perTap?: boolean
  /** In words, for whoever is told how it ended: "申请". */
  what: string
  /** What people read of a good end who have left the page; "申请已提交" when left out. */
  success?: string
  send: (input: Input) => Promise<Reply<Data>>
  mark?: (input: Input) => Promise<Reply<Mark>>
  isThere?: (mark: Mark, input: Input) => Promise<boolean | undefined>
  objection?: (input: Input) => Promise<string | undefined>
  /** Asked before anything is sent; without one it isn't sent. */
  question?: (input: Input) => ModalOptions | undefined | Promise<ModalOptions | undefined>
  /** Once it is done and the page is in front; without `datas` when that had to be found out. */
  done?: (datas: Data | undefined, input: Input) => unknown
  /** In place of the usual word after a refusal. */
  failed?: (reply: BadReply, input: Input) => unknown
  /**
   * Where another page may have said something else: what there is to do then, once that has been told. What stands here stays.
   */
  differs?: () => unknown
  /** In place of the usual word when nobody knows whether it has happened. */
  unanswered?: () => unknown
  /** In place of the short word about a good end, for who has left the page. */
  left?: () => unknown
  /** The text that is sent, as `useDraft` gives it: a copy of it is the input of these functions. */
  draft?: {
    values: Input
    hold: () => (isDone: boolean) => void
    isBlank: () => boolean
    /** Asked before it is sent: false when the writer has to look at something first. */
    isCurrent?: () => Promise<boolean>
  }
  /** The page that shows what has come of it, for who can't be told. */
  list?: string
  /** It can be done again from this page: a board for messages, buttons in a list. A form that leads on is done with. */
  stays?: boolean
  /** Another one just like it may be wanted: he is asked when another page did the first since this one was opened. */
  repeats?: boolean
  /** It can happen once at all: what another page has done and told is refused here. */
  isSingle?: boolean
}

const words = { idle: undefined, sending: '正在提交…', confirming: '正在确认…', done: undefined }

/**
 * A button or a form that does something once. `busy` also while another page or tab is at the same, and while it is being
 * found out what became of it; `label('提交')` is what the button says.
 */
export function useDeed<Data = unknown, Mark = unknown, Input = void>(plan: DeedOfPage<Data, Mark, Input>) {
  const { what, list, success = `${what}已提交` } = plan
  const page = usePage()
  const side = useSide()
  /** Who has sent it. */
  let member = side.session.user()
  const isClosed = ref(false)
  const opened = Date.now()
  const known = () => (plan.isSingle ? Infinity : Date.now())
  /** What had been done by then is known to the member. */
  let since = known()
  let hasBeenAway = false
  const isRunning = ref(false)
  const isDone = ref(false)
  let sending: Promise<unknown> | undefined
  const current = shallowRef<DeedName>()
  /** Names alone can't say that another member, or another tab, has made a difference. */
  const looks = ref(0)

  const deedFor = (input: Input): Deed<Data, Mark> => ({
    name: plan.name?.(input),
    text: plan.differs && !plan.draft?.isBlank() ? JSON.stringify(input) : undefined,
    send: () => plan.send(input),
    isThere: plan.isThere && ((mark) => plan.isThere!(mark, input)),
    mark: plan.mark && (() => plan.mark!(input)),
    objection: plan.objection && (() => plan.objection!(input)),
    changes: plan.changes,
    hold: plan.draft?.hold,
    session: side.session,
  })
  const ownInput = () => (plan.draft && JSON.parse(JSON.stringify(plan.draft.values))) as Input
  const own = () => (plan.name && !plan.perTap ? deedFor(ownInput()) : undefined)

  const state = computed(() => {
    void looks.value
    if (isRunning.value) return (current.value && phaseOf(current.value)) ?? 'sending'
    const mine = own()
    return (mine && phaseOf(mine)) ?? (isDone.value ? 'done' : 'idle')
  })

  function openList(): void {
    if (page.shown.value && !plan.stays) replacePage(list!)
    else openAnew(list!)
  }

  async function tellUncertain(): Promise<unknown> {
    if (plan.unanswered) return plan.unanswered()
    const text = `没有收到回复，${what}可能已经提交。`
    if (!list) return notice(`${text}${plan.name ? '再次提交前我们会先确认，不会重复提交。' : '请核对，没有成功时可以重新提交。'}`)
    if (await modal({ title: '提示', text: `${text}请先查看，不要重复提交。`, cancelText: '知道了', confirmText: '去查看' })) openList()
  }

  /** Who has gone on learns the end in a short word; another member nothing. */
  function tellLeaver(reply: Reply): void {
    if (![member, undefined].includes(side.session.user())) return
    if (reply.ok) void (plan.left ?? (() => toast(success)))()
    else if (reply.outcome === 'unknown') void tellUncertain()
    else void notice(`${what}${reply === foundUndone ? '' : '没有提交：'}${reply.error}`)
  }

  async function inFront(): Promise<void> {
    let stop = () => {}
    await new Promise<void>((resolve) => (stop = watch(() => page.shown.value || isClosed.value, (isOver) => void (isOver && resolve()), { immediate: true })))
    stop()
  }

  async function hear({ reply }: DeedEnd<Data>, input: Input): Promise<void> {
    since = known()
    if (isClosed.value) return tellLeaver(reply)
    if (reply.ok) {
      isDone.value = !plan.stays
      if (!page.shown.value) toast(success)
      await inFront()
      if (!isClosed.value) await plan.done?.(reply.datas, input)
    } else if (reply === foundOther) {
      await notice(`${what}${reply.error}`)
      if (page.shown.value) await plan.differs?.()
    } else if (reply.outcome === 'unknown') {
      await tellUncertain()
    } else if (plan.failed && reply.outcome === 'refused') {
      await plan.failed(reply, input)
    } else {
      side.showError(reply)
    }
  }

  /** Nobody can say what became of the last one: then it is his decision. */
  const wantsAgain = () =>
    modal({ title: '提示', text: `上一次没有收到回复，${what}可能已经提交。请确认没有提交成功，再重新提交。`, cancelText: '暂不提交', confirmText: '重新提交' })

  /** Another page or tab has done the same: whether that is enough can't be guessed. */
  const wantsAnother = () =>
    modal({ title: '提示', text: `相同的${what}已经在其他页面提交成功，是否再提交一次？`, cancelText: '不再提交', confirmText: '再次提交' })

  /** How it ended, after whatever there is to say about it; nothing when it wasn't sent. */
  async function run(given?: Input): Promise<Reply<Data | undefined> | undefined> {
    if (state.value !== 'idle') return undefined
    isRunning.value = true
    member = side.session.user()
    try {
      if (plan.draft?.isCurrent && !(await plan.draft.isCurrent())) {
        if (isClosed.value) toast(`${what}没有提交`)
        return undefined
      }
      const input = given ?? ownInput()
      if (plan.question) {
        const question = await plan.question(input)
        if (!question || !(await modal(question))) return undefined
      }
      const deed = deedFor(input)
      current.value = { name: deed.name, session: deed.session }
      const send = (manner: { since: number } | { isAsked: true }) => (sending = attempt(deed, { page: page.id, ...manner }))
      let end = await send({ since })
      if (!end.isNew && end.reply.outcome === 'unknown' && !isClosed.value) {
        if (!(await wantsAgain())) return undefined
        end = await send({ isAsked: true })
      } else if (plan.repeats && end.reply.ok && !isClosed.value && recordOf(deed)?.by !== page.id) {
        // What the other page was answered, such as what there is to pay, is no answer to this one.
        end = (await wantsAnother()) ? await send({ isAsked: true }) : { reply: foundDone, isNew: false }
      }
      await hear(end, input)
      return end.reply
    } finally {
      isRunning.value = false
    }
  }

  let isFollowing = false
  /** Goes along with what another page, another tab or this form before a reload has begun. */
  async function lookBack(): Promise<void> {
    // The page's load may be what fills the form.
    await nextTick()
    looks.value++
    const input = ownInput()
    const deed = own()
    if (isClosed.value || isRunning.value || isDone.value || isFollowing) return
    const record = deed && recordOf(deed)
    const isNews = record && (!record.doneAt || record.doneAt > since)
    if (!deed || (!isNews && !phaseOf(deed))) {
      // What other pages have done is known to whoever comes back from them: the same again is wanted.
      if (hasBeenAway) since = known()
      hasBeenAway = false
      return
    }
    isFollowing = true
    const end = await follow(deed, since).finally(() => void (isFollowing = false))
    if (isClosed.value || isRunning.value) return
    if (end.reply.ok) {
      // What has been sent is no draft any more.
      plan.draft?.hold()(true)
      toast(success)
      await hear(end, input)
    } else if (end.reply === foundOther) {
      await hear(end, input)
    } else if (end.reply === foundUndone && !recordOf(deed)) {
      toast(`上次的${what}没有提交成功，请重新提交`)
    }
  }
  onShow(() => void lookBack())
  onHide(() => void (hasBeenAway = true))
  // Some forms are drawn only when their page has loaded something.
  onMounted(() => void (page.shown.value && lookBack()))
  const listen = ({ key }: StorageEvent) => {
    const deed = own()
    if (deed && key === placeOf(deed)) void lookBack()
  }
  addEventListener('storage', listen)
  onBeforeUnmount(() => {
    isClosed.value = true
    removeEventListener('storage', listen)
  })

  return {
    run,
    state,
    busy: computed(() => state.value !== 'idle'),
    /** Done since this was drawn: the button shows how things were before. */
    isOver: (input: Input) => endOf(deedFor(input), opened) !== undefined,
    label: (text: string) => words[state.value] ?? text,
    openList,
    /** Ends with the reply that is awaited. */
    replied: () => sending,
  }
}
