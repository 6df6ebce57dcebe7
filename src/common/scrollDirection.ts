import { readonly, ref, type Ref } from 'vue'
import { onPageScroll } from '@/platform/pages'

/** For heads that make room while the page is read: whether it has left its top, and whether it moves back there. */
export function useScrollDirection(after = 30): { isDown: Readonly<Ref<boolean>>; isRising: Readonly<Ref<boolean>> } {
  const isDown = ref(false)
  const isRising = ref(false)
  let last = 0
  onPageScroll((top) => {
    if (top === last) return
    isDown.value = top > after
    isRising.value = isDown.value && top < last
    last = top
  })
  return { isDown: readonly(isDown), isRising: readonly(isRising) }
}
