import { onBeforeUnmount, ref, watch, type Ref } from 'vue'

export const hideKeyboard = (): void => (document.activeElement as HTMLElement | null)?.blur()

/** How much of the screen's foot the on-screen keyboard covers, in px, where the browser doesn't make room itself. */
export function useKeyboardHeight(active: Ref<boolean>): Readonly<Ref<number>> {
  const height = ref(0)
  const viewport = window.visualViewport

  function measure(): void {
    if (!viewport || viewport.scale > 1.05) return
    height.value = Math.max(0, Math.round(innerHeight - viewport.height - viewport.offsetTop))
  }
  function stop(): void {
    viewport?.removeEventListener('resize', measure)
    viewport?.removeEventListener('scroll', measure)
    height.value = 0
  }
  watch(active, (isActive) => {
    stop()
    if (!isActive) return
    viewport?.addEventListener('resize', measure)
    viewport?.addEventListener('scroll', measure)
    measure()
  })
  onBeforeUnmount(stop)
  return height
}
