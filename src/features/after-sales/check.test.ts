/*
 * Pins down which refund forms may be sent, and what a part of the pieces is worth, on a form that
 * the real reader has made from a reply.
 */
import { expect, test } from 'vitest'
import { amountFor, faultOf } from './check'
import { readLineForm } from './records'

/**
 * The reader drops the comma, so the limits are 1012.50 and 3 pieces.
 */
const form = readLineForm({ goods: { goods_num: '3', goods_pay_price: '1,012.50' } })
const amountFault = '退款金额不能为空，或不能超过可退金额'
const quantityFault = '退款数量不能为空，或不能超过可退数量'

// The amount is checked first, then the quantity, then the message.
test.each([
  ['1012.5', '3', '破损', undefined],
  ['12', '1', ' ', undefined],
  ['', '', '', amountFault],
  ['0.00', '1', '破损', amountFault],
  ['1012.51', '1', '破损', amountFault],
  ['5', '', '破损', quantityFault],
  ['5', '0', '破损', quantityFault],
  ['5', '4', '', quantityFault],
  ['5', '1', '', '请填写退款说明'],
])('￥%s for %s pieces because of "%s": %s', (amount, quantity, message, fault) => {
  expect(faultOf({ amount, quantity, message }, form)).toBe(fault)
})

test('an untouched form can be sent, also for a sum that came with a comma', () => {
  expect(faultOf({ amount: form.amount, quantity: form.lines[0]!.quantity, message: '破损' }, form)).toBeUndefined()
})

test('a whole order needs words only, whatever it is worth', () => {
  expect(faultOf({ message: '不需要了' }, { ...form, amount: '0.00' })).toBeUndefined()
})

test('an untouched amount goes along with the pieces that go back', () => {
  // Two of three pieces: 101250 * 2 / 3 = 67500 cents. Without a share between 0 and 1, the amount
  // stays whole.
  expect([undefined, '3', '2', '1', '4', '', '0'].map((quantity) => amountFor(form, quantity))).toEqual([
    '1012.50', '1012.50', '675.00', '337.50', '1012.50', '1012.50', '1012.50',
  ])
})
