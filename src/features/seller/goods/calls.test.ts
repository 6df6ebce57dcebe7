/*
 * Checks what is concluded about a goods from two sources that may disagree: its own record and
 * the store's lists. A faked back end answers by the end of the action's name, so the requests for
 * the record and for the pictures get the same reply.
 */
import { beforeEach, expect, test } from 'vitest'
import { fakeBackEnd, openSomePage } from '@/common/app/testing'
import { goodsToEdit, isEdited } from './calls'
import { blankGoods, readGoods } from './records'

beforeEach(openSomePage)

test.each([
  ['on sale', '1', true, true],
  ['still on sale', '1', false, false],
  ['still in the warehouse', '0', true, false],
  ['under the platform’s eyes', '10', false, true],
])('an edit whose reply got lost is known by where the goods stands: %s', async (_, goods_state, isOnSale, isThere) => {
  // The record leaves out goods_state, so only the list can tell where the goods stands. State
  // "10" maps to neither place, and isEdited then takes the place that was sent.
  const datas = { goodscommon_info: { goods_name: '桂花' } }
  fakeBackEnd(({ action }) => ({ code: 200, datas: action.endsWith('goods_list') ? { goods_list: [{ goods_commonid: '4', goods_state }] } : datas }))
  expect(await isEdited('4', { ...blankGoods(), ...readGoods(datas), isOnSale })).toBe(isThere)
})

// The sources are tried in this order: record, lists, earlier draft, opening list. In the last row
// there is no earlier draft, so the lists aren't asked and their "1" doesn't count.
test.each<[string, { record?: string; listed?: string; before?: boolean; state?: string }, boolean]>([
  ['its record', { record: '1', listed: '0', before: false }, true],
  ['the store’s lists', { listed: '0', before: true, state: '1' }, false],
  ['how it was known, while the platform looks at it', { listed: '10', before: false, state: '1' }, false],
  ['how it was known, while the lists are refused', { before: false, state: '1' }, false],
  ['the list it was opened from', { listed: '1', state: '0' }, false],
])('whether a goods is on sale is told by %s', async (_, { record, listed, before, state }, isOnSale) => {
  fakeBackEnd(({ action }) => {
    if (!action.endsWith('goods_list')) return { code: 200, datas: { goodscommon_info: { goods_name: '桂花', goods_state: record } } }
    return { code: 200, datas: listed ? { goods_list: [{ goods_commonid: '4', goods_state: listed }] } : { error: '暂无记录' } }
  })
  const known = before === undefined ? undefined : { ...blankGoods(), isOnSale: before }
  expect(await goodsToEdit('4', state, known)).toMatchObject({ datas: { isOnSale } })
})

test('goods that a colleague has taken off are found however many others are on sale', async () => {
  fakeBackEnd(({ action, fields }) => {
    if (!action.endsWith('goods_list')) return { code: 200, datas: { goodscommon_info: { goods_name: '桂花' } } }
    const isWarehouse = fields.goods_type === 'offline'
    // Every list but the warehouse claims a further page and never holds goods 4. The draft was on
    // sale, so goodsToEdit asks the warehouse alone.
    return { code: 200, hasmore: !isWarehouse, datas: { goods_list: [isWarehouse ? { goods_commonid: '4', goods_state: '0' } : { goods_commonid: '5', goods_state: '1' }] } }
  })
  expect(await goodsToEdit('4', '1', { ...blankGoods(), isOnSale: true })).toMatchObject({ datas: { isOnSale: false } })
})
