import { onBeforeUnmount } from 'vue'
import { onShow, usePage } from '@/platform/pages'
import { writeStorage } from '@/platform/storage'

/** How often records of a kind have changed in this run. */
const changes = new Map<string, number>()
/** How many there have been of any kind. */
export const countChanges = (): number => [...changes.values()].reduce((sum, count) => sum + count, 0)
/** What looks at them now. */
const watchers = new Set<(kind: string) => void>()

/** By which the other tabs hear of it. */
const place = 'changed records'

function tellPages(kind: string): void {
  changes.set(kind, (changes.get(kind) ?? 0) + 1)
  for (const watcher of [...watchers]) watcher(kind)
}

/** Tells the pages of all tabs that they show something old: those in front at once, the others when they are seen next. */
export function recordChanged(kind: string): void {
  tellPages(kind)
  writeStorage(place, { kind, at: Date.now() })
}

/** For the changes that other tabs have made. */
export function followChanges({ key, newValue }: StorageEvent): void {
  if (key === place && newValue) tellPages((JSON.parse(newValue) as { kind: string }).kind)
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
