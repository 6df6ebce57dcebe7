/*
 * Checks that a refund whose reply was lost counts as filed or as not filed only when the order
 * and the refund list say the same, and stays undecided otherwise.
 */
import { expect, test } from 'vitest'
import { fakeBackEnd } from '@/common/app/testing'
import { formKinds, isFiled } from './calls'

/**
 * In cents, so 8800 matches the row's 88.00; request 1 was there before.
 */
const mark = { earlier: ['1'], goods: ['月季'], amount: 8800 }
const like = { refund_id: '2', refund_amount: '88.00', goods_list: [{ goods_name: '月季' }] }

test.each([
  ['filed for this order', 0, like, true],
  ['not there', 1, { ...like, refund_id: '1' }, false],
  ['filed for the same goods, perhaps of another order', 1, like, undefined],
  ['filed for something else of this order', 0, { ...like, goods_list: [{ goods_name: '丹桂' }] }, undefined],
])('a lost refund is looked for in its order: %s', async (_, refund, row, isThere) => {
  fakeBackEnd(({ action }) => ({
    code: 200,
    datas: action === 'member_order/order_info' ? { order_info: { order_id: '7', goods_list: [{ rec_id: '3', refund }] } } : { refund_list: [row] },
  }))
  expect(await isFiled(formKinds.refund, { orderId: '7', lineId: '3' }, mark)).toBe(isThere)
})
