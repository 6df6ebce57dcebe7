import { expect, test } from 'vitest'
import { readPayInfo } from './records'

const infoOf = (fields: object) => readPayInfo({ pay_info: { pay_amount: '80.00', member_available_rcb: '0.00', member_available_pd: '12.5', ...fields } })

test.each([
  ['0.00', ['pd_pay']],
  [0, ['pd_pay']],
  ['20.00', []],
  [undefined, []],
])('after %s paid the balances offered are %j', (payed_amount, offered) => {
  expect(infoOf({ payed_amount }).balances?.map(({ field }) => field)).toEqual(offered)
})

test('known ways keep the order of the back end', () => {
  const payment_list = ['unionpay', 'alipay', 'wxpay_jsapi'].map((payment_code) => ({ payment_code }))
  expect(infoOf({ payment_list }).ways).toEqual(['alipay', 'wxpay'])
  expect(infoOf({ payment_list: null }).ways).toEqual([])
})

test('only an amount that is there and zero says that all is paid', () => {
  const paid = [{ pay_amount: '0.00' }, { pay_amount: 0 }, {}, { pay_amount: undefined }, { pay_amount: '' }].map((fields) => infoOf(fields).isPaid)
  expect(paid).toEqual([true, true, false, false, false])
})
