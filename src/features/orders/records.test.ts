/*
 * Pins how the order readers treat raw replies: which states a redeem code gets, which actions an
 * order offers in a list and on its own page, and what comes out when fields are absent. The
 * replies are written by hand and no request is sent.
 */
import { expect, test } from 'vitest'
import { readGoodsOrder, readGroups, readRedeemOrder } from './records'

// An undefined state isn't taken for 0, so such a code is void. With state 1 and refund 1 both
// states apply, and their order in the array counts for the match.
test.each([
  [0, 0, ['valid']],
  ['0', '1', ['refunding']],
  [1, 1, ['refunding', 'void']],
  ['0', 2, ['void']],
  ['1', undefined, ['void']],
  [undefined, undefined, ['void']],
])('a code in the state %s with the refund %s is said to be %s', (vr_state, refund_lock, states) => {
  const order = readRedeemOrder({ order_info: { order_id: '7', code_list: [{ vr_code: '1', vr_state, refund_lock }] } })
  expect(order?.codes[0]).toMatchObject({ states, isUsable: states[0] === 'valid' })
})

test('an order offers what its flags allow, each in its place', () => {
  const row = { order_id: '1', if_delete: 1, if_cancel: true, if_refund_cancel: '1', if_receive: 0, if_deliver: null, if_evaluation: '' }
  const [group] = readGroups({ order_group_list: [{ pay_amount: 0, order_list: [row] }] })
  // `pay_amount` 0 is turned into an empty text before it is priced, so nothing due isn't shown as
  // a zero price.
  expect(group!.due).toBe('')
  expect(group!.orders[0]!.actions.map(({ text }) => text)).toEqual(['移除', '取消订单'])
  expect(readGoodsOrder({ order_info: row })!.actions.map(({ text }) => text)).toEqual(['取消订单', '订单退款'])
})

test('an order may lack whatever is not its own', () => {
  // `promotion` is keyed by 3 and 5 instead of being an array, and the second text of each entry
  // becomes the discount. A `pay_time` of '0' counts as unpaid, so there is no group buy despite
  // type 4.
  const row = { order_id: '1', order_sn: '800', promotion: { 3: ['满减', '满100减10'], 5: ['券', '代金券5'] }, order_type: '4', pintuan_info: { log_id: 7, buyer_id: 9, pay_time: '0' } }
  const order = readGoodsOrder({ order_info: row })
  expect(order).toMatchObject({ discounts: ['满100减10', '代金券5'], gifts: [], notes: [], times: [['订单编号：', '800']], groupBuy: undefined })
  expect(readGoodsOrder({ order_info: { ...row, pintuan_info: { log_id: 7, buyer_id: 9, pay_time: '1700000000' } } })?.groupBuy).toEqual({ pid: '7', bid: '9' })
  expect(readGoodsOrder({ error: '订单不存在' })).toBeUndefined()
})
