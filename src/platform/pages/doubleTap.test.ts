/*
 * Feeds `stopLateTap` hand-made clicks and takes a call of `stopPropagation` as a tap that was
 * stopped.
 */
import { expect, it, vi } from 'vitest'
import { stopLateTap } from './doubleTap'
import { pushPage } from './stack'
import { onTestPage } from './testPage'

/** Whether a tap arrives, so many milliseconds from now. */
function tap(x: number, later = 0): boolean {
  const stopPropagation = vi.fn()
  stopLateTap({ detail: 1, timeStamp: performance.now() + later, clientX: x, clientY: 800, preventDefault() {}, stopPropagation } as unknown as MouseEvent)
  return !stopPropagation.mock.calls.length
}

it('keeps the second tap of a double tap from the page that the first has opened', () => {
  onTestPage(() => {})
  expect([tap(300), tap(300)]).toEqual([true, true])
  pushPage('/pages/other')
  // A stopped tap keeps the old page on record, so the second is stopped too; the third comes
  // after the 350 ms limit.
  expect([tap(300), tap(305), tap(300, 1000)]).toEqual([false, false, true])
  pushPage('/pages/test')
  expect(tap(100)).toBe(true)
})
