/*
 * Pins the edge cases of a card: the number 0 means no limit but the text "0.00" is one, and an
 * empty state reads as expired without being spent.
 */
import { expect, test } from 'vitest'
import { readCard } from './cards'

test.each([
  [{ voucher_limit: 100, voucher_state: 1 }, '满100可用', '去使用', false],
  [{ voucher_limit: '0.00', voucher_state: '2' }, '满0.00可用', '已使用', true],
  [{ voucher_limit: 0, voucher_state: '3' }, '不限制金额可用', '已过期', true],
  [{ voucher_limit: null, voucher_state: '' }, '不限制金额可用', '已过期', false],
])('a voucher with %j', (row, limit, state, isSpent) => {
  expect(readCard(row, 'voucher')).toMatchObject({ limit, state, isSpent })
})
