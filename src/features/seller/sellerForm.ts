import { onBeforeUnmount, ref } from 'vue'
import { sellerSession, useSellerPage, type Reply } from '@/common/app'
import { useDraft } from '@/common/draft'
import { useSection } from '@/common/sections'
import { notice } from '@/platform/dialogs'
import { goBack, usePage } from '@/platform/pages'

/**
 * For a page whose form needs something of the back end first. Where that is refused, its words lead back.
 * What was typed outlives an ended session; another `seller` gets a form of his own, by its key.
 */
export function useSellerForm<Data>(ask: () => Promise<Reply<Data>>) {
  const page = usePage()
  const section = useSection(ask)
  const seller = ref<string>()

  async function load(anew = false): Promise<void> {
    await (anew ? section.restart() : section.load())
    if (!section.refusal || !page.shown.value) return
    await notice(section.refusal)
    if (page.shown.value) goBack()
  }
  useSellerPage(() => {
    const before = seller.value
    seller.value = sellerSession.user()
    return load(before !== seller.value)
  })
  return { section, seller, load: () => load() }
}

/**
 * The draft of a form that changes what is `stored`; it is open from the start. What was typed counts only as long as that
 * is still as it was then. Whoever goes back gives his changes up; a reload or an ended session takes nothing.
 * A new one waits for him.
 */
export function useChanges<Values extends object>(name: string, stored: Values, { isNew }: { isNew: boolean }) {
  const origin = isNew ? '' : JSON.stringify(stored)
  const blank = JSON.stringify({ ...stored, origin })
  const form = useDraft(name, () => JSON.parse(blank) as Values & { origin: string })
  form.open()
  if (form.values.origin !== origin) {
    form.forget()
    form.open()
  }
  onBeforeUnmount(() => void (!isNew && sellerSession.key() && form.forget()))
  return form
}
