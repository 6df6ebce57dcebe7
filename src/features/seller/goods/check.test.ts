/*
 * Covers the two calculations behind the goods form: the first reason that stops it from being
 * sent, and the discount shown beside the prices.
 */
import { expect, test } from 'vitest'
import { discount, wrongWith } from './check'
import { blankGoods } from './records'

test('a goods needs a picture, a name and a price that is no higher than the market price', () => {
  const check = (g_name: string, g_price: string, g_marketprice: string, pictures = [{ name: '1.jpg', url: '' }]) =>
    wrongWith({ pictures, arePicturesKnown: true, texts: { ...blankGoods().texts, g_name, g_price, g_marketprice } })
  const price = '商品价格需小于或等于市场价，且都不得小于0.01'
  // The first case also has too short a name: the picture is checked before it. "9元" becomes NaN,
  // which fails every comparison.
  expect([
    check('桂', '', '', []),
    check('桂花', '', ''),
    check('老桂花', '0.009', '1'),
    check('老桂花', '1', ''),
    check('老桂花', '9.01', '9'),
    check('老桂花', '9元', '10'),
    check('老桂花', '0.01', '0.01'),
  ]).toEqual(['至少上传一张主图', '商品名称至少需要输入三个字', price, price, price, price, undefined])
})

// With the market price typed, 99.9 counts as 99: 9900 * 100 / 12000 is 82.5, cut to 82.
test.each([
  ['88.8', '100', 'g_price', '88'],
  ['99.9', '120', 'g_marketprice', '82'],
  ['29', '100', 'g_price', '29'],
  ['5', '0.5', 'g_price', '0'],
  ['5', '', 'g_marketprice', '0'],
  ['五', '10', 'g_price', '0'],
] as const)('%s of %s is a discount of %s %s', (price, marketPrice, typed, percent) => {
  expect(discount(price, marketPrice, typed)).toBe(percent)
})
