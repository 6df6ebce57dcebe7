import { onBeforeUnmount, shallowReactive, watch, type Ref } from 'vue'
import { usePage } from './hooks'

interface Overlay {
  id: string
  close: () => void
}

/** Dialogs, sheets and previews that are open, the frontmost last. Going back closes them before any page. */
export const overlays = shallowReactive<Overlay[]>([])

export const hasOverlay = (): boolean => overlays.length > 0

let last = 0

/** Puts something in front of the page; returns what to call when it has closed. */
export function openOverlay(close: () => void): () => void {
  const overlay = { id: `overlay-${++last}`, close }
  overlays.push(overlay)
  return () => {
    const index = overlays.indexOf(overlay)
    if (index >= 0) overlays.splice(index, 1)
  }
}

/** For a component that is in front of its page while `open` is true. Where another page covers both, it is in nobody's way. */
export function useOverlay(open: Ref<boolean>, close: () => void): void {
  const { shown } = usePage()
  let closed: (() => void) | undefined
  watch(
    () => open.value && shown.value,
    (isOpen) => {
      closed?.()
      closed = isOpen ? openOverlay(close) : undefined
    },
    { immediate: true, flush: 'sync' },
  )
  onBeforeUnmount(() => closed?.())
}
