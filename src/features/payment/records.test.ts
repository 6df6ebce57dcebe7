/*
 * Feeds replies to `readPayInfo` over a base in which 80.00 is due, one balance is empty and the
 * other holds 12.5.
 */
import { expect, test } from 'vitest'
import { readPayInfo } from './records'

const infoOf = (fields: object) => readPayInfo({ pay_info: { pay_amount: '80.00', member_available_rcb: '0.00', member_available_pd: '12.5', ...fields } })

// An amount that isn't told parses to NaN, and NaN <= 0 is false: no balance is offered then, just
// as after 20.00.
test.each([
  ['0.00', ['pd_pay']],
  [0, ['pd_pay']],
  ['20.00', []],
  [undefined, []],
])('after %s paid the balances offered are %j', (payed_amount, offered) => {
  expect(infoOf({ payed_amount }).balances?.map(({ field }) => field)).toEqual(offered)
})

test('known ways keep the order of the back end', () => {
  // 'unionpay' has no entry in the map of ways and drops out.
  const payment_list = ['unionpay', 'alipay', 'wxpay_jsapi'].map((payment_code) => ({ payment_code }))
  expect(infoOf({ payment_list }).ways).toEqual(['alipay', 'wxpay'])
  expect(infoOf({ payment_list: null }).ways).toEqual([])
})

test('only an amount that is zero says that all is paid; without one nothing can be paid', () => {
  expect(['0.00', 0, '80.00'].map((pay_amount) => infoOf({ pay_amount }).isPaid)).toEqual([true, true, false])
  expect(() => infoOf({ pay_amount: undefined })).toThrow()
})
