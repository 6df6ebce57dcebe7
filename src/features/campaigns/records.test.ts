/*
 * Runs campaign replies with missing, textual or extreme values through the readers, which fall
 * back to 0, an empty text or an empty list.
 */
import { expect, test } from 'vitest'
import { readGroup } from './groups'
import { readFlash, readSpikes } from './records'

test.each([[3600, 3600], ['60', 60], [0, 0], ['0', 0], [-5, 0], ['', 0], [undefined, 0]])('a group with %j seconds left is open for %d', (sent, left) =>
  expect(readGroup({ pintuan_info: { log_id: 1, pintuan_end_time: sent } }).secondsLeft).toBe(left),
)

test('campaigns without goods are shown without them', () => {
  // The spike '8' finds its goods under the key 8, and its 120 percent is capped at 100.
  const [first, second] = readSpikes({ spike_list: [{ spike_id: 7 }, { spike_id: '8' }], recommend_goods: { 8: [{ goods_id: 1, spike_price: '9', spike_percent: '120' }] } })
  expect(first?.goods).toEqual([])
  expect(second?.goods).toMatchObject([{ id: '1', price: '9', sold: 100 }])
  expect(readFlash({ flash_info: { to_time: '9' } })).toMatchObject({ head: { secondsLeft: 9 }, goods: [] })
})
