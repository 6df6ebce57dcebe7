import { onShow } from '@/platform/pages'

/** How often records of a kind have changed in this run. */
const changes = new Map<string, number>()

/** Tells the pages beneath that they show something old. */
export const recordChanged = (kind: string): void => void changes.set(kind, (changes.get(kind) ?? 0) + 1)

/** Runs when the page comes to the front and records of this kind have changed since it was last there. */
export function onChangedRecords(kind: string, reload: () => unknown): void {
  let seen = changes.get(kind)
  onShow(() => {
    if (seen === changes.get(kind)) return
    seen = changes.get(kind)
    reload()
  })
}
