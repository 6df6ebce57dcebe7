/*
 * Checks `inShownOrder` with three to eight classes, handing it their numbers in ascending order.
 */
import { expect, test } from 'vitest'
import { inShownOrder } from './records'

test.each([
  [[3, 2, 1]],
  [[4, 3, 1, 2]],
  [[5, 4, 1, 3, 2]],
  [[6, 5, 2, 1, 4, 3]],
  [[8, 7, 4, 3, 6, 5, 2, 1]],
])('the top classes stand in the order %j', (shown) => {
  expect(inShownOrder(shown.toSorted())).toEqual(shown)
})
