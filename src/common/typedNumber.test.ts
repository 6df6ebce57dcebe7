/*
 * Pins down which typed texts are read as a number and which are turned away, and the words a
 * field answers with.
 */
import { expect, test } from 'vitest'
import { faultIn, readTyped } from './typedNumber'

test.each([
  // As typed, as an amount, as a whole number.
  ['8', '8', '8'],
  ['0.00', '0.00', undefined],
  ['012', '012', '012'],
  ['12.50', '12.50', undefined],
  ['１２．５', '12.5', undefined],
  ['12。5', '12.5', undefined],
  [' 1 200 ', '1200', '1200'],
  ['\u202d88\u202c', '88', '88'],
  ['￥12元', '12', '12'],
  ['¥ 1,200.50', '1200.50', undefined],
  ['1，234，567', '1234567', '1234567'],
  ['12元5', undefined, undefined],
  ['12,5', undefined, undefined],
  ['0,200', undefined, undefined],
  ['1,2000', undefined, undefined],
  ['12.345', undefined, undefined],
  ['12。', '12', '12'],
  ['.5', '0.5', undefined],
  ['1.2.3', undefined, undefined],
  ['-5', undefined, undefined],
  ['－5', undefined, undefined],
  ['5-8', undefined, undefined],
  ['1e3', undefined, undefined],
  ['五', undefined, undefined],
  ['', undefined, undefined],
])('"%s" is meant as %s, or as %s pieces', (typed, amount, pieces) => {
  // The first reading allows up to two decimals, the second digits alone, so "0.00" passes only as
  // an amount.
  expect([readTyped(typed), readTyped(typed, true)]).toEqual([amount, pieces])
})

test('a field says what it takes', () => {
  const days = { whole: true, least: 1, most: 30 }
  // The bounds themselves are allowed: 30 passes where `most` is 30, while 0 falls below a `least`
  // of 1. An empty text has no fault.
  expect([faultIn('12,5', {}), faultIn('1.5', days), faultIn('0', days), faultIn('31', days), faultIn('30', days), faultIn('', days)]).toEqual([
    '请输入金额，最多两位小数', '请输入整数', '不得小于1', '不得大于30', undefined, undefined,
  ])
})
