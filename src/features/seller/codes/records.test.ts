import { expect, test } from 'vitest'
import { maskedCode, timeIn } from './records'

test('no code can be used by who reads it in the store', () => {
  expect(['203240870730', '20324087073012345', '1234567890', '12345678', '12'].map(maskedCode)).toEqual(['203240870***', '203240870***', '1234567***', '12345***', '***'])
})

test('when a code was used stands in the back end’s words', () => {
  const noon = Date.UTC(2026, 2, 12, 4)
  expect(['已使用，使用时间 2026-03-12 12:00:00', '2026-03-12 12:00 已使用', '未使用', '已使用'].map(timeIn)).toEqual([noon, noon, undefined, undefined])
})
