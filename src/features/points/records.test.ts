/*
 * Checks the rules for offers that points buy: the share already given out, the reason a member is
 * refused, and the wording of the question. Vouchers pass through `readOffer` first, so the
 * prefixed field names are exercised along with the rules.
 */
import { expect, test } from 'vitest'
import { goneShare, questionOf, readOffer, refusalOf } from './records'

// 1 of 800 is 0.125 percent and rounds up to 0.13; 0 of 0 is NaN, which counts as wholly gone.
test.each([
  [0, 10, '0.00'],
  [1, 3, '33.33'],
  [2, 3, '66.67'],
  [1, 800, '0.13'],
  [57, 100, '57.00'],
  [12, 10, '120.00'],
  [0, 0, '100.00'],
])('%i given out of %i', (given, total, share) => {
  expect(goneShare({ given: String(given), total: String(total) })).toBe(share)
})

const voucher = (fields = {}) =>
  readOffer(
    { voucher_t_price: 20, voucher_t_limit: '200.00', voucher_t_points: '100', voucher_t_giveout: 1, voucher_t_total: '2', voucher_t_end_date: '2027-01-31', voucher_t_storename: '青禾苗圃', ...fields },
    'voucher',
  )
const member = { points: '100', grade: '2' }

// The order of the checks shows here: the 900-point voucher is also too dear, yet stock is named
// first. An empty total parses to NaN and counts as gone, while "100.9" is cut to 100.
test.each([
  [{}, ''],
  [{ voucher_t_giveout: '2', voucher_t_points: 900 }, '代金券已兑换完'],
  [{ voucher_t_total: '' }, '代金券已兑换完'],
  [{ voucher_t_points: '100.9' }, ''],
  [{ voucher_t_points: 101, voucher_t_mgradelimit: 3 }, '您的积分不足，暂时不能兑换该代金券'],
  [{ voucher_t_mgradelimit: '2' }, ''],
  [{ voucher_t_mgradelimit: '3' }, '您的会员级别不够，暂时不能兑换该代金券'],
])('a voucher with %o', (fields, refusal) => {
  expect(refusalOf(voucher(fields), member)).toBe(refusal)
})

test('what a member is asked names the price, the terms and the quota', () => {
  expect(questionOf(voucher({ voucher_t_eachlimit: '3' }))).toMatchObject({
    text: '您将兑换20元优惠券一张，这将花费您100积分',
    terms: '店铺(青禾苗圃)20元店铺代金券，消费满200.00元减20元，有效期至2027-01-31,每个ID限领取:3张',
  })
  const packet = (points: number) => questionOf(readOffer({ rpacket_t_price: 15, rpacket_t_points: points, rpacket_t_eachlimit: -1 }, 'rpacket'), true)
  expect(packet(0).text).toBe('您将领取15元红包券一张')
  expect(packet(50).text).toBe('您将领取15元红包券一张，这将花费您50积分')
  expect(packet(0).terms).toMatch(/不限量$/)
})
