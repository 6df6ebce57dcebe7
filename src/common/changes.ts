import { onBeforeUnmount } from 'vue'
import { onShow, usePage } from '@/platform/pages'

/** How often records of a kind have changed in this run. */
const changes = new Map<string, number>()
/** What looks at them now. */
const watchers = new Set<(kind: string) => void>()

/** Tells the pages that they show something old: the one in front at once, the others when they are seen next. */
export function recordChanged(kind: string): void {
  changes.set(kind, (changes.get(kind) ?? 0) + 1)
  for (const watcher of [...watchers]) watcher(kind)
}

/**
 * Runs when records of this kind have changed: at once while the page is in front, else when it comes there.
 * `onReturn: false` is for pages that load again on every return.
 */
export function onChangedRecords(kind: string, reload: () => unknown, { onReturn = true } = {}): void {
  const page = usePage()
  let seen = changes.get(kind)
  function look(): void {
    if (seen === changes.get(kind)) return
    seen = changes.get(kind)
    reload()
  }
  if (onReturn) onShow(look)
  const watcher = (changed: string) => void (changed === kind && page.shown.value && look())
  watchers.add(watcher)
  onBeforeUnmount(() => watchers.delete(watcher))
}
