/*
 * Checks how `readGoods` turns loosely shaped back-end data into a record, and how `variantWith`
 * finds a variant in it. The samples mix texts and numbers, and write emptiness in several ways.
 */
import { expect, test } from 'vitest'
import { readGoods, variantWith } from './records'

const info = (fields: Record<string, unknown>) => readGoods({ goods_info: fields })

test('specifications, their values and the variants belong together, in the order of the ids', () => {
  const goods = readGoods({
    goods_info: {
      spec_name: { 10: '土球', 2: '胸径', 30: '无值' },
      spec_value: { 2: { 100: '12公分', 25: '8公分' }, 10: { 3: '常规' } },
      goods_spec: { 100: '12公分', 3: '常规' },
    },
    spec_list: { '3|25': '7', '3|100': 8 },
  })
  // Ids sort as numbers: 2 before 10, and 25 before 100. Specification 30 has no values and is
  // dropped.
  expect(goods.specifications.map(({ name, values }) => [name, values.map((value) => [value.name, value.current])])).toEqual([
    ['胸径', [['8公分', false], ['12公分', true]]],
    ['土球', [['常规', true]]],
  ])
  // Only `3|100` contains 100, which gives goods 8; no key contains 9, which gives undefined.
  expect([variantWith(goods, 100, [25, 3])?.id, variantWith(goods, 25, [100, 3])?.id, variantWith(goods, 9, [25, 3])]).toEqual([8, 7, undefined])
})

// A promotion limit above 0 lowers the other one: 5 and 3 give 3. At 0 it doesn't count, so 5
// stays.
test.each([
  [5, 3, 3],
  ['5', '8', 5],
  [5, 0, 5],
  [0, 3, 0],
])('redeem codes limited to %j, and to %j in the promotion: %d for one purchase', (virtual_limit, upper_limit, limit) =>
  expect(info({ is_virtual: '1', virtual_limit, upper_limit }).redeem?.limit).toBe(limit),
)

test('what is empty or missing is absent, however the back end writes it', () => {
  const goods = readGoods({ goods_image: '', gift_array: [], mansong_info: [], voucher: '0', goods_info: { goods_spec: null, promotion_type: '' } })
  expect(goods).toMatchObject({ pictures: [], gifts: [], fullGifts: [], hasVouchers: false, hasChoice: false, promotion: undefined })
  expect(readGoods({ goods_info: { goods_id: 1 } })).toMatchObject({ stock: 0, specifications: [], groupBuy: undefined })
  // `goods_info` is the one part that must be there; an empty list in its place throws.
  expect(() => readGoods({ goods_info: [] })).toThrow()
})
