/*
 * Pins how much of a code is shown, and how the wording of its state is weighed against a moment.
 */
import { expect, test } from 'vitest'
import { isUsedSince, maskedCode } from './records'

test('no code can be used by who reads it in the store', () => {
  expect(['203240870730', '20324087073012345', '1234567890', '12345678', '12'].map(maskedCode)).toEqual(['203240870***', '203240870***', '1234567***', '12345***', '***'])
})

test('whether a code was used just now stands in the back end’s words, or nowhere', () => {
  // Months count from 0: this is 12 March, 04:00 UTC, thus 12:00 at +08:00.
  const noon = Date.UTC(2026, 2, 12, 4)
  const words = ['已使用，使用时间 2026-03-12 12:00:09', '2026-03-12 12:01 已使用', '已使用，使用时间 2026-03-12 11:59:00', '已使用', '未使用']
  expect(words.map((one) => isUsedSince(noon, one))).toEqual([true, true, undefined, undefined, false])
})
