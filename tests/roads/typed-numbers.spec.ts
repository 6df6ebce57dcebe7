/*
 * Checks what becomes of numbers typed into fields that already hold one, from the page down to
 * the stored record. A buyer's quantity and refund, a seller's freight and the prices of a goods
 * are entered, then compared with the sandbox's state or with the request that was sent. The
 * sandbox keeps amounts in cents, so an 8 typed as money is found there as 800.
 */
import { button, expect, heading, openAsMember, openAsSeller, purchaseSheet, test, type Locator } from './road'
import { requests, sandboxState, signInSeller } from './sandbox'

/** As people do who mean 8, whatever stands in the field. */
async function type8(field: Locator): Promise<void> {
  // Uses bare key strokes, because fill() would empty the field itself and hide whether the page
  // lets the old number give way.
  await field.tap()
  await field.page().keyboard.type('8')
  await expect(field).toHaveValue('8')
}

test('what stands in a number field gives way to what is typed', async ({ page }) => {
  await openAsMember(page, '/m/pages/main/item?goodsid=101')
  await button(page, /^已选/).tap()
  await type8(purchaseSheet(page).getByRole('spinbutton'))
  await purchaseSheet(page).getByRole('button', { name: '加入采购清单' }).tap()
  await expect(page.getByText('加入采购清单成功')).toBeVisible()
  expect((await sandboxState(page)).cart.at(-1)).toMatchObject({ quantity: 8 })

  // Two were bought for 176: one goes back, for half of it unless something else is typed.
  await page.goto('/m/pages/my/return?oid=11&gid=11')
  const refund = page.getByLabel('退款金额')
  await expect(refund).toHaveValue('176.00')
  // A full-width digit, as Chinese keyboards can produce. It has to count as 1, which halves
  // 176.00 to 88.00.
  await page.getByLabel('退货数量').fill('１')
  await expect(refund).toHaveValue('88.00')
  await type8(refund)
  await page.getByLabel('退款说明').fill('叶子发黄')
  await button(page, '提交').tap()
  await expect(heading(page, '退款退货')).toBeVisible()
  expect((await sandboxState(page)).refunds.filter(({ orderId }) => orderId === 11)).toMatchObject([{ quantity: 1, amount: 800 }])

  await signInSeller(page, 'Arbena自营')
  await page.goto('/m/pages/seller/order?state=state_new')
  await page.getByRole('article', { name: '订单 800000000001' }).getByRole('button', { name: '修改价格' }).tap()
  await type8(page.getByRole('textbox', { name: '运费' }))
  await button(page, '确认修改').tap()
  await expect(page.getByText('修改成功')).toBeVisible()
  expect((await sandboxState(page)).orders.find(({ id }) => id === 1)).toMatchObject({ freight: 800 })
})

test('a store’s goods goes out with the numbers that were meant, or not at all', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/aegoods?goodsid=104')
  const field = (name: string) => page.getByRole('textbox', { name })
  const drafts = () => page.evaluate(() => Object.keys(sessionStorage).filter((name) => name.includes('goods 104')))
  const send = () => button(page, '提交商品').tap()
  const freight = await field('物流费用').inputValue()
  await field('商品价格').tap()
  await field('物流费用').tap()
  // Going into a field and out again is no change, even if its number was ready to give way. No
  // draft may be left behind.
  expect(await drafts()).toEqual([])

  await type8(field('商品价格'))
  // The comma could mean 12.5 or a slip, so the form refuses to guess.
  await field('成本价').fill('12,5')
  await send()
  await expect(page.getByText('成本价：请输入金额，最多两位小数')).toBeVisible()
  await expect(field('成本价')).toBeFocused()
  // Goes to the field that was refused, which holds the focus, and replaces what stands there. The
  // signs for money, the thousands comma and the blank are dropped and 。 counts as the decimal
  // point, giving 1200.5.
  await page.keyboard.type('￥1,200。5 元')
  await send()
  await expect(page.getByText('商品操作成功')).toBeVisible()
  const sent = await requests(page, 'seller_goods/goods_edit')
  // The refused attempt must not have sent anything, so one request remains.
  expect(sent).toHaveLength(1)
  expect(sent[0]!.fields).toMatchObject({ g_price: '8', g_costprice: '1200.5', g_freight: freight })
})
