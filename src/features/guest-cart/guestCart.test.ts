/*
 * Checks the guest's cart by what it leaves in storage: adding merges lines and stops at the
 * stock, and changes and removals keep `cart_count` in step.
 */
import { beforeEach, expect, test } from 'vitest'
import { readStorage, writeStorage } from '@/platform/storage'
import { addGuestLine, changeGuestLine, guestLines, removeGuestLine } from './guestCart'

beforeEach(() => localStorage.clear())

// Goods that are added to move to the end, as in `12,1|11,3`; an add that the stock rules out
// writes nothing, so the order stays. In the last cart only 11 is readable: its two lines sum to
// 2.
test.each([
  { cart: undefined, adds: [11, 2, 9], becomes: '11,2', added: 2 },
  { cart: '11,2|12,1', adds: [11, 1, 10], becomes: '12,1|11,3', added: 1 },
  { cart: '11,2|12,1', adds: [11, 3, 4], becomes: '12,1|11,4', added: 2 },
  { cart: '11,2|12,1', adds: [11, 1, 2], becomes: '11,2|12,1', added: 0 },
  { cart: '5,11', adds: [11, 1, 9], becomes: '5,11|11,1', added: 1 },
  { cart: '11%2C2%7C12%2C1', adds: [12, 1, 9], becomes: '11,2|12,2', added: 1 },
  { cart: '|x,1|11,1|7|8,-2|9,0|%|11,1|', adds: [12, 1, 9], becomes: '11,2|12,1', added: 1 },
])('$cart and $adds (goods, quantity, stock) make $becomes', ({ cart, adds, becomes, added }) => {
  writeStorage('goods_cart', cart)
  expect(addGuestLine(...(adds as [number, number, number]))).toBe(added)
  expect(readStorage('goods_cart')).toBe(becomes)
})

test('the count of lines follows every change', () => {
  addGuestLine(11, 2, 9)
  addGuestLine(12, 1, 9)
  changeGuestLine(11, 5)
  expect([readStorage('cart_count'), guestLines()]).toEqual([2, [{ goodsId: 11, quantity: 5 }, { goodsId: 12, quantity: 1 }]])
  removeGuestLine(11)
  removeGuestLine(12)
  expect([readStorage('cart_count'), guestLines()]).toEqual([0, []])
})
