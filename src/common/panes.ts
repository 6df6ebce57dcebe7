import { watch } from 'vue'
import { useSection, type Section } from './sections'
import type { Reply } from './app'
import { onPageScroll, onReachBottom, usePage } from '@/platform/pages'

/** Runs whenever a pane comes into sight. */
export const onPaneShow = (isActive: () => boolean, load: () => unknown) =>
  watch(isActive, (now) => void (now && load()), { immediate: true })

/** A pane of one record, which is asked for anew whenever the user opens the pane or comes to its end. */
export function usePaneSection<Data>(isActive: () => boolean, ask: () => Promise<Reply<Data>>): Section<Data> {
  const page = usePage()
  const section = useSection(ask)
  let wasAway = false
  onPaneShow(isActive, section.load)
  onPageScroll(() => void (wasAway ||= !page.isNearEnd()))
  onReachBottom(() => {
    if (!wasAway || !isActive()) return
    wasAway = false
    void section.load()
  })
  return section
}
