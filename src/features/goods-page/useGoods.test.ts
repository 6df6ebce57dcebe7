/*
 * Runs `useGoods` on a test page against a fake back end whose price the tests can change between
 * loads. `openGoods` takes the price as a function, so that each request reads its value at that
 * moment.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeBackEnd } from '@/common/app/testing'
import { onTestPage } from '@/platform/pages/testPage'
import { writeStorage } from '@/platform/storage'
import { useGoods } from './useGoods'

beforeEach(() => localStorage.clear())

async function openGoods(price: () => string | undefined) {
  fakeBackEnd(({ action, fields }) => {
    if (action !== 'goods/goods_detail') return { code: 200, datas: {} }
    // Without a price the answer is undefined, which plays the lost reply.
    return price() && { code: 200, datas: { goods_info: { goods_id: fields.goods_id, goods_price: price() } } }
  })
  const { page, result } = onTestPage(() => useGoods(7))
  await result.load()
  return { page, ...result }
}

test("a guest's prices don't stay for a member when the new ones are lost", async () => {
  let price: string | undefined = '20.00'
  const { page, goods, trouble, load } = await openGoods(() => price)
  price = undefined
  writeStorage('key', 'li')
  writeStorage('username', 'li')
  page.tell('show')
  // A lost reply alone would leave the goods standing without trouble. It shows here because the
  // new buyer name made them outdated when the page was shown.
  await vi.waitFor(() => expect(trouble.value).toBeDefined())
  price = '18.00'
  await load()
  expect([trouble.value, goods.value?.price]).toEqual([undefined, '18.00'])
})

test('when a sale ends the goods is loaded anew', async () => {
  let price = '9.90'
  const { goods, saleEnded } = await openGoods(() => price)
  price = '20.00'
  // Starts loading by itself and returns nothing to await, hence the polling below.
  saleEnded()
  await vi.waitFor(() => expect(goods.value?.price).toBe('20.00'))
})
