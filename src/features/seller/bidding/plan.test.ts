/*
 * Checks `wrongIn` for each way of paying; only the shares that a plan asks for count, so
 * leftovers in the other fields do no harm.
 */
import { expect, test } from 'vitest'
import { wrongIn } from './plan'

const deposit = '定金比例不得大于100'
const instalments = '分期比例相加需要等于100'

// A blank share counts as 0, while one that is no number makes the sum NaN, which fails the test
// for 100.
test.each([
  ['1', '2', ['900', '', ''], undefined],
  ['2', '2', ['100', '5', ''], undefined],
  ['2', '2', ['', '', ''], undefined],
  ['2', '2', ['100.5', '', ''], deposit],
  ['3', '2', ['60', '40', '7'], undefined],
  ['3', '2', ['', '100', ''], undefined],
  ['3', '2', ['50', '40', '10'], instalments],
  ['3', '2', ['六十', '40', ''], instalments],
  ['3', '3', ['50', '50', ''], undefined],
  ['3', '3', ['1.1', '66.1', '32.8'], undefined],
  ['3', '3', ['30', '30', '40.01'], instalments],
])('plan %s in %s parts of %j', (payType, parts, [one, two, three], wrong) => {
  expect(wrongIn({ payType, instalments: parts, shares: { one: one!, two: two!, three: three! } })).toBe(wrong)
})
