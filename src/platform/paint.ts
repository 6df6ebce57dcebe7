import { onMounted, ref, type Ref } from 'vue'

/** Ends once the screen shows what has been changed by now; in a hidden window that is when it is seen again. */
export const painted = (): Promise<void> => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))

/** Ends when the browser has nothing better to do. Not every one says so. */
export const idle = (): Promise<void> =>
  new Promise((resolve) => void ('requestIdleCallback' in window ? requestIdleCallback(() => resolve()) : setTimeout(resolve, 500)))

/** True once the component can be seen. What nobody sees at first then takes no time from what is seen. */
export function useSeen(): Readonly<Ref<boolean>> {
  const seen = ref(false)
  onMounted(async () => {
    await painted()
    seen.value = true
  })
  return seen
}

/** What is still seen of something that was closed is not there for fingers, keys and screen readers. */
export function leaveUnheard(element: Element): void {
  element.toggleAttribute('inert', true)
  element.ariaHidden = 'true'
}
