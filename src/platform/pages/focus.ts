import { onBeforeUnmount, type Ref } from 'vue'
import { painted } from '../paint'
import type { OpenPage } from './stack'

/**
 * Keyboards and screen readers go along with the pages: a new page begins at its heading,
 * and one that is seen again goes on where it was left.
 */
export function usePageFocus(page: OpenPage, frame: Readonly<Ref<HTMLElement | null>>): void {
  let left: Element | null = null

  function leave(): void {
    left = document.activeElement
  }
  async function enter(): Promise<void> {
    // Before that the browser would have to lay the page out once more for it.
    await painted()
    const root = frame.value
    const at = document.activeElement
    // A field that the page has chosen itself, or a dialog in front of it, keeps the focus.
    if (!root || !page.shown.value || root.contains(at) || (at !== document.body && !at?.closest('.page-frame'))) return
    // A text field would bring the on-screen keyboard up again, and the tab that led away is not the one that is open.
    const known = root.contains(left) && !left!.matches('input, textarea, .tab-bar-item') ? left : root.querySelector('h1')
    for (const target of [known, root]) {
      if (target instanceof HTMLElement) target.focus({ preventScroll: true })
      if (root.contains(document.activeElement)) return
    }
  }
  const stops = [page.listen('hide', leave), page.listen('show', enter)]
  onBeforeUnmount(() => stops.forEach((stop) => stop()))
}
