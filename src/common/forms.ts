import { onBeforeUnmount, ref } from 'vue'
import { notice } from '@/platform/dialogs'
import { goBack, usePage } from '@/platform/pages'
import { useSide, type Reply } from './app'
import { useDraft } from './draft'
import { useSection } from './sections'

/**
 * For a page whose form needs something of the back end first. Where that is refused, its words lead back.
 * What was typed outlives an ended session; another `owner` gets a form of his own, by its key.
 */
export function useFormRecord<Data>(ask: () => Promise<Reply<Data>>) {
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
  })
  return { section, owner, load: () => load() }
}

/**
 * The draft of a form that changes what is `stored`; it is open from the start. What was typed counts only as long as that
 * is still as it was then. Whoever goes back gives his changes up; a reload or an ended session takes nothing.
 * A new one waits for him.
 */
export function useChanges<Values extends object>(name: string, stored: Values, { isNew = false } = {}) {
  const side = useSide()
  const origin = isNew ? '' : JSON.stringify(stored)
  const blank = JSON.stringify({ ...stored, origin })
  const form = useDraft(name, () => JSON.parse(blank) as Values & { origin: string })
  form.open()
  if (form.values.origin !== origin) {
    form.forget()
    form.open()
  }
  onBeforeUnmount(() => void (!isNew && side.session.key() && form.forget()))
  return form
}
