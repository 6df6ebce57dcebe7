/*
 * Sets up one rule for store 2 with two levels; variant 1302 is the second variant of goods 13.
 */
import type { ExchangeRule } from '../records'

export const exchangeRules: ExchangeRule[] = [
  {
    id: 3,
    storeId: 2,
    goodsIds: [3, 13, 14],
    levels: [
      { from: 9900, plus: 990, most: 1, items: [{ variantId: 1401, price: 990 }, { variantId: 1302, price: 1500 }] },
      { from: 29900, plus: 990, most: 2, items: [{ variantId: 1401, price: 990 }, { variantId: 1302, price: 990 }, { variantId: 301, price: 5900 }] },
    ],
  },
]
