/*
 * Checks how yuan amounts become whole cents and are written back.
 */
import { expect, test } from 'vitest'
import { formatCents, priceText, toCents } from './money'

// '1.005' is read as 1.005e2 = 100.5 and rounds to 101; 1.005 * 100 falls just below 100.5 and
// would give 100.
test.each([
  ['12.50', 1250],
  [12.5, 1250],
  [19.9, 1990],
  ['1.005', 101],
  ['1,280.00', 128000],
  ['-0.07', -7],
  ['', 0],
  [undefined, 0],
  ['面议', NaN],
])('%j yuan are %d cents', (yuan, cents) => expect(toCents(yuan)).toBe(cents))

test('amounts are written in yuan with two places', () => {
  expect([toCents('0.1') + toCents('0.2'), 3 * toCents('19.9'), -7, NaN].map(formatCents)).toEqual(['0.30', '59.70', '-0.07', '--'])
})

test('amounts of the back end get two places, unless they are none', () => {
  expect(['44.5', '1,280', '面议', ''].map(priceText)).toEqual(['44.50', '1280.00', '面议', ''])
})
