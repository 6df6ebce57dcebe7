import { computed, nextTick, ref, watch } from 'vue'
import { modal, notice } from '@/platform/dialogs'
import { goBack, usePage } from '@/platform/pages'
import { useSide, type Reply } from './app'
import { useDraft } from './draft'
import { useSection } from './sections'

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
    owner.value = side.userName()
    return load(before !== owner.value)
  }, section.load, ...(kind ? [kind] : []))
  return { section, owner, load: () => load() }
}

/**
 * The draft of a form that changes what is `stored`. It ends when it has been sent, or when its writer gives it up. Untouched it
 * follows the record. Who comes back to what he had left, or has typed while the record changed, is asked what is to count.
 * `renew` loads the record again before anything is sent; a new one has none, and its draft just waits.
 */
export function useChanges<Values extends object>(name: string, stored: () => Values, renew?: () => Promise<unknown>) {
  const page = usePage()
  const side = useSide()
  const now = () => JSON.stringify(stored())
  const draft = useDraft(name, () => ({ ...(JSON.parse(now()) as Values), origin: now(), page: renew ? page.id : '' }))
  const { values } = draft
  const typed = () => JSON.stringify({ ...values, origin: undefined, page: undefined })

  function begin(): void {
    draft.forget()
    draft.open()
  }

  /** What was stored before the form was sent, as long as nothing newer has been loaded. */
  let outdated: string | undefined
  let isAsked = false
  /** False when the writer has to decide first. */
  async function compare(wasLeft = false): Promise<boolean> {
    if (now() === outdated) return true
    if ([values.origin, now()].includes(typed())) begin()
    else if (renew && (wasLeft || values.origin !== now())) {
      if (isAsked || !page.shown.value) return false
      isAsked = true
      const text = values.origin === now() ? '上次的修改还没有保存。' : '这里的内容已在别处更改。继续修改并提交，会以您填写的为准。'
      if (await modal({ title: '提示', text, cancelText: '继续修改', confirmText: '放弃修改' })) begin()
      else values.origin = now()
      isAsked = false
      return false
    }
    return true
  }

  draft.open()
  const wasLeft = Boolean(renew) && values.page !== page.id
  if (renew) values.page = page.id
  void compare(wasLeft)
  watch(now, () => {
    outdated = undefined
    void compare()
  })

  return {
    values,
    isBlank: draft.isBlank,
    isTouched: computed(() => typed() !== values.origin),
    async isCurrent(): Promise<boolean> {
      if (!renew) return true
      await renew()
      await nextTick()
      return Boolean(side.session.key()) && compare()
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
