/*
 * Feeds one made-up reply through readConfirmation and checks the records that come of it, then
 * the totals and texts that are made from them. The tests share this confirmation and none changes
 * it. readPurchase is tried separately, on page queries alone.
 */
import { expect, test } from 'vitest'
import { messagesText, readPurchase, redPacketText, totalOf, voucherText } from './order'
import { readConfirmation } from './records'

const confirmation = readConfirmation({
  store_cart_list: {
    12: { store_name: '苗圃', goods_list: [{ transport_id: 7 }, { transport_id: 8 }], store_voucher_info: [] },
    3: { store_name: '花市', store_voucher_info: { voucher_t_id: 5, voucher_price: '10.00', voucher_store_id: 3 } },
  },
  store_final_total_list: { 12: '100.10', 3: 25.2 },
  jjgValidSkus: { 2: [{ store_id: '12', name: '花剪' }], 1: [{ store_id: 12, name: '手套' }] },
  rpt_info: { rpacket_t_id: '9', rpacket_price: '5.50' },
  address_api: { no_send_tpl_ids: ['8'] },
  address_info: [],
})
const { stores, redPacket } = confirmation

test('stores come by their ids, each with its own goods', () => {
  expect(stores.map(({ name }) => name)).toEqual(['花市', '苗圃'])
  // The goods under key 1 come before those under key 2, and a store_id matches as text or as
  // number.
  expect(stores[1]!.exchange.map(({ name }) => name)).toEqual(['手套', '花剪'])
  expect(stores[1]!.goods.map((goods) => goods.isUndeliverable)).toEqual([false, true])
  expect(confirmation).toMatchObject({ address: undefined, isUndeliverable: true })
})

test('the total is exact, with and without the red packet', () => {
  // 10010 + 2520 = 12530 cents, and the red packet takes off 550. The voucher is not subtracted.
  expect([totalOf(stores), totalOf(stores, redPacket)]).toEqual([12530, 11980])
})

test('a total is not known while a part of it is missing', () => {
  expect([totalOf([]), totalOf([...stores, { ...stores[0]!, total: '' }])]).toEqual([NaN, NaN])
})

test('texts for the back end', () => {
  expect(voucherText(stores)).toBe('5|3|10.00')
  expect([redPacketText(redPacket), redPacketText(undefined)]).toEqual(['9|5.5', ''])
  // Store 3 has no message but keeps its entry, with nothing between bar and comma.
  expect(messagesText(stores, { 12: '周末送,谢谢|张' })).toBe('3|,12|周末送，谢谢｜张,')
})

// The second row has ifcart without cartId, so it buys one goods. The last has logId without
// buyerId, so both ids become "0".
test.each([
  [{ ifcart: '1', cartId: '101|2,105|1', jjg: '3|2|88' }, { ifcart: '1', cart_id: '101|2,105|1', jjg: '3|2|88' }],
  [{ ifcart: '1', goodsId: '7', buynum: '2' }, { ifcart: '', cart_id: '7|2' }],
  [{ goodsId: '7', buynum: '1', pintuan: '1', logId: '4', buyerId: '6' }, { pintuan: '1', log_id: '4', buyer_id: '6' }],
  [{ goodsId: '7', buynum: '1', logId: '4' }, { pintuan: '0', log_id: '0', buyer_id: '0' }],
])('the purchase that a page is opened with: %o', (query, purchase) => {
  expect(readPurchase(query as Record<string, string>)).toMatchObject(purchase)
})
