import { expect, test } from 'vitest'
import { maskedCode } from './records'

test('no code can be used by who reads it in the store', () => {
  expect(['203240870730', '20324087073012345', '1234567890', '12345678', '12'].map(maskedCode)).toEqual(['203240870***', '203240870***', '1234567***', '12345***', '***'])
})
