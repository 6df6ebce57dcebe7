import { beforeEach, expect, test } from 'vitest'
import { fakeBackEnd, openSomePage } from '@/common/app/testing'
import { isEdited } from './calls'
import { blankGoods, readGoods } from './records'

beforeEach(openSomePage)

test.each([
  ['on sale', '1', true, true],
  ['still on sale', '1', false, false],
  ['still in the warehouse', '0', true, false],
  ['under the platform’s eyes', '10', false, true],
])('an edit whose reply got lost is known by where the goods stands: %s', async (_, goods_state, isOnSale, isThere) => {
  const datas = { goodscommon_info: { goods_name: '桂花' } }
  fakeBackEnd(({ action }) => ({ code: 200, datas: action.endsWith('goods_list') ? { goods_list: [{ goods_commonid: '4', goods_state }] } : datas }))
  expect(await isEdited('4', { ...blankGoods(), ...readGoods(datas), isOnSale })).toBe(isThere)
})
