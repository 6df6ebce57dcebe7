/*
 * Holds down how a change gets its sign and which recharges can still be paid.
 */
import { expect, test } from 'vitest'
import { readDeposit, readRecharge } from './records'

test.each([
  ['25.00', '+25.00', true],
  [25, '+25', true],
  ['1,280.00', '+1,280.00', true],
  ['0.00', '0.00', false],
  ['-20.00', '-20.00', false],
  [null, '', false],
])('a change of %s reads %s', (lg_av_amount, amount, isGain) => {
  expect(readDeposit({ lg_av_amount })).toMatchObject({ amount, isGain })
})

// Zero counts as a number or as text. A missing or empty state must not, though `Number('')` is 0
// too.
test('only a recharge that the back end calls unpaid can be paid', () => {
  const unpaid = [0, '0', 1, '1', undefined, ''].map((pdr_payment_state) => readRecharge({ pdr_sn: '7', pdr_payment_state }).unpaid)
  expect(unpaid).toEqual(['7', '7', undefined, undefined, undefined, undefined])
})
