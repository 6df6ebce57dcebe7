import { computed, nextTick, onScopeDispose, ref, watch } from 'vue'
import { answerTo, notice } from '@/platform/dialogs'
import { goBack, usePage } from '@/platform/pages'
import { useSide, type Reply } from './app'
import { useDraft } from './draft'
import type { Fields } from './fields'
import { isSame, onTopOf } from './onTopOf'
import { useSection, type Section } from './sections'
import { soon } from './soon'

/**
 * For a page whose form needs something of the back end first. Where that is refused, its words lead back.
 * What was typed outlives an ended session; another `owner` gets a form of his own, by its key.
 * The record is loaded again whenever he comes back, and when those that are called `kind` have changed.
 */
export function useFormRecord<Data>(ask: () => Promise<Reply<Data>>, kind?: string) {
  const page = usePage()
  const side = useSide()
  const section = useSection(ask)
  const owner = ref<string>()

  async function load(anew = false): Promise<void> {
    await (anew ? section.restart() : section.load())
    if (!section.refusal || !page.shown.value) return
    await notice(section.refusal)
    if (page.shown.value) goBack()
  }
  side.useGate(() => {
    const before = owner.value
    owner.value = side.session.user()
    return load(before !== owner.value)
  }, section.load, ...(kind ? [kind] : []))
  return { section, owner, load: () => load() }
}

const fieldsIn = (text: string) => JSON.parse(text) as Fields

const isSameText = (one: string, other: string) => isSame(fieldsIn(one), fieldsIn(other))

/**
 * The draft of a form that changes what is `stored`. It ends when it has been sent, or when its writer gives it up. Untouched it
 * follows the record. Who comes back to what he had left, or has typed while the record changed, is asked what is to count.
 * The `record` is loaded again before anything is sent, if that can be had; what is new has none, and its draft just waits.
 * `follow` brings what changes by itself into the draft and into what it is compared with: nobody is asked about that.
 */
export function useChanges<Values extends object>(
  name: string,
  stored: () => Values,
  record?: Omit<Section<unknown>, 'restart'>,
  follow?: (now: Values, typed: Values, was: Values) => void,
) {
  const page = usePage()
  const side = useSide()
  const now = () => JSON.stringify(stored())
  const draft = useDraft(name, () => ({ ...(JSON.parse(now()) as Values), origin: now(), page: record ? page.id : '' }))
  const { values } = draft
  const typed = () => JSON.stringify({ ...values, origin: undefined, page: undefined })

  function begin(): void {
    draft.forget()
    draft.open()
  }

  function keepUp(): void {
    if (!follow) return
    const was = JSON.parse(values.origin) as Values
    follow(JSON.parse(now()) as Values, values, was)
    values.origin = JSON.stringify(was)
  }

  /** What was stored before the form was sent, as long as nothing newer has been loaded. */
  let outdated: string | undefined
  let decision: Promise<boolean> | undefined
  /** What he has typed goes on top of what is there now, unless he gives it up. */
  async function decide(isChanged: boolean): Promise<boolean> {
    const text = isChanged ? '这里的内容已在别处更改。继续修改会保留您改过的内容，其余以最新的为准。' : '上次的修改还没有保存。'
    const goesOn = await answerTo({ title: '提示', text, cancelText: '放弃修改', confirmText: '继续修改' })
    if (goesOn === false) begin()
    else Object.assign(values, onTopOf(fieldsIn(now()), fieldsIn(typed()), fieldsIn(values.origin)), { origin: now() })
    return goesOn === true
  }

  /** Whether it can be sent; its writer may have to decide that first. */
  async function compare(wasLeft = false): Promise<boolean> {
    if (now() === outdated) return true
    if ([values.origin, now()].some((text) => isSameText(text, typed()))) {
      begin()
      return true
    }
    const isChanged = !isSameText(values.origin, now())
    if (!record || !(wasLeft || isChanged)) return true
    if (!page.shown.value) return false
    decision ??= decide(isChanged).finally(() => (decision = undefined))
    return decision
  }

  let isClosed = false
  onScopeDispose(() => (isClosed = true))

  draft.open()
  keepUp()
  const wasLeft = Boolean(record) && values.page !== page.id
  if (record) values.page = page.id
  void compare(wasLeft)
  watch(now, () => {
    outdated = undefined
    keepUp()
    void compare()
  })

  return {
    values,
    isBlank: draft.isBlank,
    isTouched: computed(() => !isSameText(typed(), values.origin)),
    async isCurrent(): Promise<boolean> {
      if (!record) return true
      const before = record.data
      await soon(record.load())
      await nextTick()
      if (!side.session.key()) return false
      // Who has left can't be asked, and his form has heard of no change.
      if (isClosed && !isSame(record.data, before)) return false
      // Where nothing new could be learnt, what is here counts.
      return compare()
    },
    hold() {
      const sent = typed()
      const release = draft.hold()
      return (isDone: boolean) => {
        release(isDone)
        if (!isDone) return
        values.origin = sent
        outdated = now()
      }
    },
  }
}
