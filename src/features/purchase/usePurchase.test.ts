/*
 * Runs `usePurchase` on a test page against a fake back end and follows three courses: switching
 * variants, a sale refused by the cart, and a sale whose time runs out. The answers come from
 * `detail`, whose three variants leave blue with large unsold. `openSheet` waits for the first
 * load, so each test begins with goods 7, red and small, on show.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeBackEnd } from '@/common/app/testing'
import { shownToast } from '@/platform/dialogs/notes'
import { onTestPage } from '@/platform/pages/testPage'
import { writeStorage } from '@/platform/storage'
import { usePurchase } from './usePurchase'

beforeEach(() => localStorage.clear())

/** Red comes in both sizes, blue in the small one only. */
const detail = (id: string) => ({
  goods_info: {
    goods_id: id,
    goods_storage: '5',
    cart: '1',
    spec_name: { 1: '颜色', 2: '尺寸' },
    spec_value: { 1: { 11: '红', 12: '蓝' }, 2: { 21: '小', 22: '大' } },
    goods_spec: { 7: { 11: '红', 21: '小' }, 8: { 12: '蓝', 21: '小' }, 9: { 11: '红', 22: '大' } }[id],
  },
  spec_list: { '11|21': 7, '12|21': 8, '11|22': 9 },
})

async function openSheet() {
  const changed = vi.fn()
  const { result } = onTestPage(() => usePurchase({ goods: 7, fid: 0, logId: 0, buyerId: 0 }, changed, () => undefined))
  await result.show()
  return { ...result, changed }
}

test('a combination that the shop does not have gives way to the nearest one with the wanted value', async () => {
  // The fake answers with the variant that was asked for, and its log shows which loads took
  // place.
  const log = fakeBackEnd(({ fields }) => ({ code: 200, datas: detail(fields.goods_id!) }))
  const { choose, goods, chosen, canBuy, changed } = await openSheet()
  await choose(12)
  expect(shownToast.value).toBeUndefined()
  // From blue and small, large leads to goods 9, red and large. Both marked values give way, and
  // more than one is what brings the toast; the step to blue replaced only red.
  await choose(22)
  expect(shownToast.value?.text).toBe('该组合暂无商品，已换成"红""大"')
  expect([goods.value?.id, chosen.value, canBuy.value]).toEqual([9, [11, 22], true])
  // The value is marked already, so this neither calls `changed` nor sends a fourth request.
  await choose(22)
  expect([changed.mock.calls, log.map(({ fields }) => fields.goods_id)]).toEqual([[[8], [9]], ['7', '8', '9']])
})

test('a sale that has ended blocks the sheet until the goods is loaded again', async () => {
  // With a key stored, `addToCart` takes the member's way and not the guest cart.
  writeStorage('key', 'li')
  fakeBackEnd(({ action, fields }) =>
    action === 'member_cart/cart_add' ? { code: 200, datas: { error: '秒杀已结束' }, spike: 1 } : { code: 200, datas: detail(fields.goods_id!) },
  )
  const { addToCart, show, isOpen, canBuy } = await openSheet()
  // The sheet closes before the reply arrives, so the refusal has to be waited for.
  addToCart()
  expect(isOpen.value).toBe(false)
  await vi.waitFor(() => expect(shownToast.value?.text).toBe('秒杀已结束'))
  // Opened by hand, without a load: now only the ended sale can keep `canBuy` false.
  isOpen.value = true
  expect(canBuy.value).toBe(false)
  await show()
  expect(canBuy.value).toBe(true)
})

test('a sale that ends while the sheet is open takes its price along, but not the quantity', async () => {
  // This comes before `hdtime` is worked out, so that the end of the sale and the countdown share
  // one clock.
  vi.useFakeTimers()
  // Each answer spreads this object afresh, so changing it later changes what the next load gets.
  const price = { promotion_type: 'spike', promotion_price: '30', hdtime: Date.now() / 1000 + 60 }
  fakeBackEnd(({ fields }) => {
    const { goods_info, ...rest } = detail(fields.goods_id!)
    return { code: 200, datas: { ...rest, goods_info: { ...goods_info, goods_price: '59', ...price } } }
  })
  const { goods, quantity } = await openSheet()
  expect(goods.value?.promotion?.price).toBe('30.00')
  quantity.value = 3
  Object.assign(price, { promotion_type: '', promotion_price: '' })
  // The countdown is started with one second more than the 60 that are left, so 62 seconds carry
  // it past its end and let the reload finish.
  await vi.advanceTimersByTimeAsync(62_000)
  expect([goods.value?.promotion, quantity.value, shownToast.value?.text]).toEqual([undefined, 3, '活动已结束，请核对价格'])
  vi.useRealTimers()
})
