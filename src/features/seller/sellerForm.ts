import { ref } from 'vue'
import { sellerSession, useSellerPage, type Reply } from '@/common/app'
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
