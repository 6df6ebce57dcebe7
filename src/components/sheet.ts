import { nextTick, onBeforeUnmount, shallowRef, useTemplateRef, watch, type Component, type Ref } from 'vue'
import { loadLater } from '@/platform/dialogs'
import { useKeyboardHeight } from '@/platform/keyboard'
import { useOverlay } from '@/platform/pages'
import { turnInside } from '@/platform/tabKey'

/**
 * What every sheet does beside showing itself: "back" and Escape close it, focus moves into it and returns,
 * and it stands above the on-screen keyboard, by the returned px. The panel needs `tabindex="-1"`.
 */
export function useSheet(open: Ref<boolean>, close: () => void, panel: Readonly<Ref<HTMLElement | null>>): Readonly<Ref<number>> {
  useOverlay(open, close)

  let before: HTMLElement | null = null

  function pressed(event: KeyboardEvent): void {
    if (event.key === 'Escape') {
      event.stopPropagation()
      close()
    } else if (event.key === 'Tab') {
      turnInside(panel.value!, event)
    }
  }

  function enter(): void {
    before = document.activeElement as HTMLElement | null
    panel.value?.addEventListener('keydown', pressed)
    if (!panel.value?.contains(before)) panel.value?.focus({ preventScroll: true })
  }
  function leave(): void {
    panel.value?.removeEventListener('keydown', pressed)
    if (panel.value?.contains(document.activeElement)) before?.focus({ preventScroll: true })
    before = null
  }
  // The panel can take the focus once it is drawn open, and give it back while it still is.
  watch(open, (isOpen) => isOpen && enter(), { flush: 'post' })
  watch(open, (isOpen) => isOpen || leave(), { flush: 'sync' })
  onBeforeUnmount(() => open.value && leave())

  const keyboard = useKeyboardHeight(open)
  // What is typed into stays in sight where the keyboard leaves the sheet little room.
  watch(keyboard, (height) => height && panel.value?.querySelector(':focus')?.scrollIntoView({ block: 'nearest' }), { flush: 'post' })
  return keyboard
}

/**
 * A sheet that few people open: its code is loaded the first time. The page places it as
 * `<component :is="Sheet" ref="name">`; `show` opens it.
 */
export function useLaterSheet<Sheet extends Component>(name: string, load: () => Promise<{ default: Sheet }>) {
  const Sheet = shallowRef<Sheet>()
  const placed = useTemplateRef<{ show(): void }>(name)
  async function show(): Promise<void> {
    Sheet.value ??= (await loadLater(load))?.default
    if (!Sheet.value) return
    await nextTick()
    placed.value?.show()
  }
  return { Sheet, show }
}
