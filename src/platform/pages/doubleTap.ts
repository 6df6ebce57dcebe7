import { watch } from 'vue'
import { topPage, type OpenPage } from './stack'

/** Nobody has seen a page before it has been there for so many milliseconds. */
const unseen = 350
/** Taps that are not further apart, in px, are meant for the same thing. */
const near = 30

let openedAt = 0
watch(topPage, () => void (openedAt = performance.now()), { flush: 'sync' })

let last: { page?: OpenPage; x: number; y: number } | undefined

/**
 * For a listener that hears a tap before what was tapped: the second tap of a double tap, or of somebody who is
 * impatient, is not for what has come into its place.
 */
export function stopLateTap(event: MouseEvent): void {
  // Keys and programs tap nowhere.
  if (!event.detail) return
  const { timeStamp, clientX: x, clientY: y } = event
  const isRepeated = last && last.page !== topPage.value && Math.hypot(x - last.x, y - last.y) < near
  const isLate = isRepeated && timeStamp - openedAt < unseen
  last = { page: isLate ? last!.page : topPage.value, x, y }
  if (!isLate) return
  event.preventDefault()
  event.stopPropagation()
}
