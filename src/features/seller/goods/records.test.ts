import { expect, test } from 'vitest'
import { goodsFields, readGoods } from './records'

test('an edit sends back what the form doesn’t show, where the record tells it', () => {
  const sent = (record: object, state?: string) =>
    goodsFields({ ...readGoods({ goodscommon_info: { goods_name: '花艺课', ...record } }, state), pictures: [], arePicturesKnown: false })
  expect(sent({ goods_state: '1', goods_commend: '1', brand_id: '3', is_gv: '1' }, '0')).toMatchObject({ g_state: 1, g_commend: 1, b_id: '3', is_gv: '1' })
  expect(sent({ goods_price: '1,280.00', goods_marketprice: '1500元' })).toMatchObject({ g_price: '1280.00', g_marketprice: '1500' })
  const bare = sent({}, '0')
  expect(bare).toMatchObject({ g_state: 0, g_commend: 0, b_id: '0', is_gv: '0' })
  expect(bare).not.toHaveProperty('image_all')
})
