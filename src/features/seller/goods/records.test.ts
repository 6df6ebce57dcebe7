/*
 * Follows a goods from the back end's record through readGoods into a draft, and from there
 * through goodsFields into what is sent. The comparison of two drafts works on those sent fields
 * too, so it sees only what an edit would send.
 */
import { expect, test } from 'vitest'
import { blankGoods, goodsFields, isSameGoods, readGoods, type GoodsDraft } from './records'

const read = (record: object) => ({ ...blankGoods(), isOnSale: true, ...readGoods({ goodscommon_info: { goods_name: '花艺课', ...record } }) }) as GoodsDraft

test('an edit sends back what the form doesn’t show, where the record tells it', () => {
  const sent = (record: object) => goodsFields({ ...read(record), arePicturesKnown: false })
  // The record's brand_id comes back as b_id, since unseenOf looks under both names.
  expect(sent({ goods_state: '1', goods_commend: '1', brand_id: '3', is_gv: '1' })).toMatchObject({ g_state: 1, g_commend: 1, b_id: '3', is_gv: '1' })
  expect(sent({ goods_price: '1,280.00', goods_marketprice: '1500元' })).toMatchObject({ g_price: '1280.00', g_marketprice: '1500' })
  const bare = sent({})
  expect(bare).toMatchObject({ g_commend: 0, b_id: '0', is_gv: '0' })
  // Without known pictures both image fields are left out, rather than sent empty.
  expect(bare).not.toHaveProperty('image_all')
})

/**
 * The address differs at each call, which proves that pictures are compared by name alone.
 */
const picture = (name: string) => ({ name, url: `/${name}?sign=${Math.random()}` })
const sent: GoodsDraft = { ...read({ goods_price: '88', goods_barcode: '07', goods_discount: '73', gc_id: '3', gc_name: '乔木>桂花' }), pictures: [picture('a'), picture('b')] }

// Prices match as numbers, so "88" equals "88.00", but a barcode is a word: "07" is not "7". The
// answer is undefined when the only differences are the recommendation or fields that the stored
// draft lacks.
test.each<[string, boolean | undefined, Partial<GoodsDraft>]>([
  ['written otherwise', true, {
    texts: { ...sent.texts, g_price: '88.00', g_name: ' 花艺课', g_discount: '7.3' },
    goodsClass: { id: '3', path: '乔木 > 桂花' },
    pictures: [picture('a'), picture('b')],
    unseen: { ...sent.unseen, starttime: '0' },
  }],
  ['another barcode', false, { texts: { ...sent.texts, g_barcode: '7' } }],
  ['another main picture', false, { pictures: [picture('b'), picture('a')] }],
  ['another class', false, { goodsClass: { ...sent.goodsClass, id: '4' } }],
  ['another place', false, { isOnSale: false }],
  ['no word of its pictures', undefined, { pictures: [], arePicturesKnown: false }],
  ['recommended or not told', undefined, { isRecommended: true }],
])('an edit is known by all that was sent: %s', (_, isSame, stored) => {
  expect(isSameGoods(sent, { ...sent, ...stored })).toBe(isSame)
})
