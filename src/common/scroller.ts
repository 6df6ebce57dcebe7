import { nextTick, onScopeDispose, toValue, watch, type MaybeRefOrGetter } from 'vue'
import { onPageScroll, onReachBottom, onShow, usePage } from '@/platform/pages'

/** What a list scrolls in: its page, or a pane of its own. */
export interface Scroller {
  readonly isPane: boolean
  isNearEnd(): boolean
  scrollTo(top: number, animated?: boolean): void
  onScroll(handler: (top: number) => void): void
  /** Its end has come near, by scrolling or since its size has changed. */
  onEnd(handler: () => void): void
}

/** In px, as a page's own. */
const nearEnd = 50

/** `pane` is an element that scrolls by itself; without one it is the page. A pane may come later, or go. */
export function useScroller(pane?: MaybeRefOrGetter<HTMLElement | null | undefined>): Scroller {
  if (!pane) {
    const page = usePage()
    return { isPane: false, isNearEnd: () => page.isNearEnd(), scrollTo: (top, animated) => page.scrollTo(top, animated), onScroll: onPageScroll, onEnd: onReachBottom }
  }

  const scrollHandlers = new Set<(top: number) => void>()
  const endHandlers = new Set<() => void>()
  function isNearEnd(): boolean {
    const element = toValue(pane)
    return Boolean(element?.clientHeight) && element!.scrollHeight - element!.scrollTop - element!.clientHeight <= nearEnd
  }
  let top = 0
  function scrollTo(wanted: number, animated = false): void {
    top = wanted
    toValue(pane)?.scrollTo({ top, behavior: animated ? 'smooth' : 'instant' })
  }
  // Browsers forget how far a hidden element was scrolled.
  onShow(() => void nextTick(() => scrollTo(top)))

  const watchEnd = () => void (isNearEnd() && endHandlers.forEach((handler) => handler()))
  function scrolled(event: Event) {
    // Scrollers inside the pane don't count.
    if (event.target !== event.currentTarget) return
    top = (event.target as HTMLElement).scrollTop
    scrollHandlers.forEach((handler) => handler(top))
    watchEnd()
  }
  const size = new ResizeObserver(watchEnd)
  watch(
    () => toValue(pane),
    (element, _, onCleanup) => {
      if (!element) return
      element.addEventListener('scroll', scrolled, { passive: true })
      size.observe(element)
      onCleanup(() => {
        element.removeEventListener('scroll', scrolled)
        size.disconnect()
      })
    },
    { immediate: true, flush: 'post' },
  )
  onScopeDispose(() => size.disconnect())

  function keep<Handler>(handlers: Set<Handler>, handler: Handler): void {
    handlers.add(handler)
    onScopeDispose(() => void handlers.delete(handler))
  }

  return {
    isPane: true,
    isNearEnd,
    scrollTo,
    onScroll: (handler) => keep(scrollHandlers, handler),
    onEnd: (handler) => keep(endHandlers, handler),
  }
}
