import { nextTick, ref, type Ref } from 'vue'
import { onShow } from '@/platform/pages'

/** Panes side by side in a track that snaps to them: `index` is the one in sight, by a swipe or by `show`. */
export function useSidePages(track: Readonly<Ref<HTMLElement | null>>, index: Ref<number>) {
  /** Where a tapped tab leads: the panes on the way there don't count. */
  const heading = ref<number>()

  function turn(to: number, behavior: ScrollBehavior): void {
    const element = track.value
    element?.scrollTo({ left: to * element.clientWidth, behavior })
  }
  function show(wanted: number): void {
    if (wanted === index.value) return
    // An index that belongs to the component above has its new value only later.
    index.value = heading.value = wanted
    turn(wanted, 'smooth')
  }
  function scrolled(): void {
    // The last word of a scroll may come after its page has gone.
    const { scrollLeft = 0, clientWidth } = track.value ?? {}
    if (!clientWidth) return
    const pane = scrollLeft / clientWidth
    if (heading.value === undefined) index.value = Math.round(pane)
    else if (Math.abs(pane - heading.value) < 0.02) heading.value = undefined
  }
  // Browsers forget how far a hidden element was scrolled.
  onShow(() => void nextTick(() => turn(index.value, 'instant')))

  return { show, scrolled, grabbed: () => void (heading.value = undefined) }
}
