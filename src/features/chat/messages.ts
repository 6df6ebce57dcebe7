import { computed, onScopeDispose, ref, shallowRef, triggerRef } from 'vue'
import type { ChatMessage } from './records'

export interface Entry extends ChatMessage {
  key: number
  isOwn: boolean
  /** It came while the screen was open. */
  isNew: boolean
}

/** So many of the latest are drawn; a tap brings as many more. */
const step = 200

const same = (one: Entry, other: Entry) => one.isOwn === other.isOwn && one.text === other.text

/** What has arrived beside the history, without what the history holds. */
export function missingIn(history: Entry[], arrivals: Entry[]): Entry[] {
  const ids = new Set(history.map(({ id }) => id))
  if (!ids.has(undefined) && arrivals.every(({ id }) => id)) return arrivals.filter(({ id }) => !ids.has(id))
  for (let held = Math.min(history.length, arrivals.length); held > 0; held--) {
    const end = history.slice(-held)
    if (end.every((entry, place) => same(entry, arrivals[place]!))) return arrivals.slice(held)
  }
  return arrivals
}

/** What a conversation's screen shows. `added` runs whenever something has come in. */
export function useMessages(added: (entries: Entry[]) => void) {
  const all = shallowRef<Entry[]>([])
  const drawn = ref(step)

  function add(...entries: Entry[]): void {
    if (!entries.length) return
    for (const entry of entries) {
      // What was missed stands before what has come since.
      const next = entry.id ? all.value.findIndex(({ id = 0 }) => id > entry.id!) : -1
      all.value.splice(next < 0 ? all.value.length : next, 0, entry)
    }
    triggerRef(all)
    // The screen goes to its end.
    drawn.value = step
    added(entries)
  }
  function replace(entries: Entry[]): void {
    all.value = entries
    drawn.value = step
  }

  return {
    all,
    latest: computed(() => all.value.slice(-drawn.value)),
    hasEarlier: computed(() => all.value.length > drawn.value),
    showEarlier: () => void (drawn.value += step),
    add,
    replace,
  }
}

/** Runs `step` once for all calls within a frame, or at once by `now`. */
export function useOncePerFrame(step: () => void) {
  let frame = 0
  function now(): void {
    cancelAnimationFrame(frame)
    frame = 0
    step()
  }
  onScopeDispose(() => cancelAnimationFrame(frame))
  return { soon: () => void (frame ||= requestAnimationFrame(now)), now }
}
