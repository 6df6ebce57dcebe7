/*
 * Checks that the digits around the stars must fit at both ends, and that stars alone decide
 * nothing.
 */
import { expect, test } from 'vitest'
import { isPaidTo } from './useCashOut'

test.each([
  ['6222021234567890', true],
  ['6222021234567891', false],
  ['6222********7890', true],
  ['****7890', true],
  ['6222****7891', false],
  ['****', undefined],
])('a cash-out that names its account as %s', (shown, isThere) => {
  expect(isPaidTo('6222021234567890', shown)).toBe(isThere)
})
