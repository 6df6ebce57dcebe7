import { computed, onScopeDispose, ref, shallowRef, triggerRef } from 'vue'
import type { ChatMessage } from './records'

export interface Entry extends ChatMessage {
  key: number
  isOwn: boolean
  /** It came while the screen was open. */
  isNew: boolean
}

/** So many of the latest are drawn; a tap brings as many more. */
const drawnAtOnce = 200

const same = (one: Entry, other: Entry) => one.isOwn === other.isOwn && one.text === other.text

/** What has arrived beside the history, without what the history holds. */
export function missingIn(history: Entry[], arrivals: Entry[]): Entry[] {
  for (let held = Math.min(history.length, arrivals.length); held > 0; held--) {
    const end = history.slice(-held)
    if (end.every((entry, place) => same(entry, arrivals[place]!))) return arrivals.slice(held)
  }
  return arrivals
}

/** What has been said since the end of `before`, as the history knows it; of that `later` is shown already. */
export function since(before: Entry[], later: Entry[], history: Entry[]): Entry[] {
  /** So many that are shown end at this place of the history. */
  const held = (place: number) => {
    let count = 0
    while (count < before.length && count <= place && same(history[place - count]!, before.at(-1 - count)!)) count++
    return count
  }
  const places = history.map((_, place) => held(place))
  const news = history.slice(places.lastIndexOf(Math.max(1, ...places)) + 1)
  const left = [...later]
  const merged = news.map((entry) => {
    const place = left.findIndex((shown) => same(shown, entry))
    return place < 0 ? entry : left.splice(place, 1)[0]!
  })
  return [...merged, ...left]
}

/** What a conversation's screen shows. `added` runs whenever something has come in. */
export function useMessages(added: (entries: Entry[]) => void) {
  const all = shallowRef<Entry[]>([])
  const drawn = ref(drawnAtOnce)

  function add(...entries: Entry[]): void {
    if (!entries.length) return
    all.value.push(...entries)
    triggerRef(all)
    // The screen goes to its end.
    drawn.value = drawnAtOnce
    added(entries)
  }
  function replace(entries: Entry[]): void {
    all.value = entries
    drawn.value = drawnAtOnce
  }

  return {
    all,
    latest: computed(() => all.value.slice(-drawn.value)),
    hasEarlier: computed(() => all.value.length > drawn.value),
    showEarlier: () => void (drawn.value += drawnAtOnce),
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
