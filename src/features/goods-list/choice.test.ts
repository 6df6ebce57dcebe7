/*
 * Checks how a choice of filters and sorting becomes request fields. `checkPrices` corrects the
 * prices in place and returns a message, `choiceFields` leaves out what isn't chosen, and
 * `sortFields` depends on the keys of the list.
 */
import { expect, test } from 'vitest'
import { catalogueSortKeys, checkPrices, choiceFields, noChoice, sortFields, storeSortKeys } from './choice'

test.each([
  ['50', '150', '', '50', '150'],
  ['0.5', '1', '', '0.5', '1'],
  // As numbers, not as texts.
  ['9', '10', '', '9', '10'],
  ['150', '50', '输入最高价必须大于最低价', '150', ''],
  ['50', '50', '输入最高价必须大于最低价', '50', ''],
  ['0', '', '输入最低价必须大于0', '', ''],
  ['十', '20', '输入最低价必须大于0', '', ''],
  ['', '20', '', '', ''],
])('prices from "%s" to "%s"', (priceFrom, priceTo, fault, from, to) => {
  const choice = { ...noChoice(), priceFrom, priceTo }
  // Must run before the prices are compared, as it changes `choice` itself: 150 to 50 keeps the
  // 150 and empties the upper price.
  expect(checkPrices(choice)).toBe(fault)
  expect([choice.priceFrom, choice.priceTo]).toEqual([from, to])
})

test('only what is chosen is sent', () => {
  // A lower price alone is not sent, nor are marked promises while `ci` is empty.
  expect(choiceFields({ ...noChoice(), priceFrom: '50', promises: ['3'] })).toEqual({})
  expect(choiceFields({ priceFrom: '50', priceTo: '150', areaId: 330000, switches: ['gift'], promises: ['1', '3'], ci: '1_3_' })).toEqual({
    price_from: '50', price_to: '150', area_id: 330000, gift: 1, ci: '1_3_',
  })
})

test('each list has its own numbers for the same sorts', () => {
  expect(sortFields('usual', catalogueSortKeys)).toEqual({})
  // Both price sorts share one key; only `order` tells them apart.
  expect(sortFields('cheapest', catalogueSortKeys)).toEqual({ key: '3', order: '1' })
  expect(sortFields('sold', catalogueSortKeys)).toEqual({ key: '1', order: '2' })
  expect(sortFields('dearest', storeSortKeys)).toEqual({ key: '2', order: '2' })
  expect(sortFields('popular', storeSortKeys)).toEqual({ key: '5', order: '2' })
})
