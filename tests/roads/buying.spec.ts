/*
 * Runs the purchase from the goods pages through sign-in, checkout and payment to the order list.
 * `goToCheckout` does the shared first half and `expectPaidOrders` checks the end, both on the
 * page and in the sandbox's state. The tap is passed in as a function, so the same way can be gone
 * with single or double taps and must end in the same sums, orders and single payment.
 */
import { button, doubleTap, expect, newOrders, paySheet, test, type Locator, type Page } from './road'
import { fault, requests, sandboxState } from './sandbox'

/** The whole way of a guest who becomes a buyer: goods of two stores, from their pages to an order that is paid. */

// A long way takes its time.
test.slow()

type Tap = (button: Locator) => Promise<void>
/**
 * Has the same shape as `doubleTap`, so either can be handed to the helpers.
 */
const once: Tap = (button) => button.tap()
async function addToCart(page: Page, goodsId: number, tap: Tap): Promise<void> {
  await page.goto(`/m/pages/main/item?goodsid=${goodsId}`)
  await page.getByRole('button', { name: /^已选/ }).tap()
  const sheet = page.getByRole('dialog', { name: '选择规格' })
  // The quantity is filled in, not stepped, so the double-tap run also asks for 2. Only the button
  // that adds the goods is tapped by way of `tap`.
  await sheet.getByRole('spinbutton').fill('2')
  await tap(sheet.getByRole('button', { name: '加入采购清单' }))
  await expect(page.getByText('加入采购清单成功')).toBeVisible()
}

/** Ends at a checkout that has the message and the voucher. */
async function goToCheckout(page: Page, tap = once): Promise<void> {
  await addToCart(page, 101, tap)
  await addToCart(page, 1401, tap)
  await page.goto('/m/pages/main/cart')
  await page.getByRole('link', { name: '登入' }).tap()
  await page.getByRole('tab', { name: '密码登陆' }).tap()
  await page.getByPlaceholder('请输入账号/手机号/邮箱').fill('13800000001')
  await page.getByPlaceholder('请输入密码').fill('garden123')
  await tap(button(page, '登录'))
  // Two pieces each of 101 and 1401. If a double tap had added goods twice, this sum would be
  // higher, so it guards both ways of tapping.
  await expect(page.getByText(/^合计：/)).toHaveText('合计：￥1238.00')

  await tap(button(page, '确认信息'))
  const nursery = page.getByRole('region', { name: '青禾苗圃' })
  await expect(nursery).toContainText('节省20.00元')
  await nursery.getByPlaceholder('店铺订单留言').fill('周末送')
  await expect(page.getByText('合计总金额：￥1183')).toBeVisible()
}

async function expectPaidOrders(page: Page): Promise<void> {
  await expect(page.getByRole('heading', { level: 1, name: '订单列表' })).toBeVisible()
  for (const store of ['青禾苗圃', 'Arbena自营']) {
    await expect(page.getByRole('article').filter({ hasText: store }).first()).toContainText('待发货')
  }
  // An array in `toMatchObject` must also have the same length, so a third order would fail here.
  // Totals are in hundredths: 111000 + 7300 = 118300, the ￥1183 of the checkout.
  expect(await newOrders(page)).toMatchObject([
    { storeId: 1, total: 111000, message: '周末送', state: 'paid' },
    { storeId: 2, total: 7300, message: '', state: 'paid' },
  ])
  const state = await sandboxState(page)
  // One payment covers the orders of both stores, and the cart is emptied by buying.
  expect(state.payments).toHaveLength(1)
  expect(state.cart).toEqual([])
}

for (const [way, tap, before] of [
  ['a guest buys', once, undefined],
  ['a guest whose key expires at the submit buys', once, 'member_buy/buy_step2'],
  ['a guest who taps everything twice buys', doubleTap, undefined],
] as const) {
  test(`${way} goods of two stores, pays, and finds the orders`, async ({ page }) => {
    await goToCheckout(page, tap)
    // Armed once the checkout is open, so that the expired key is met by the submit and not by an
    // earlier request.
    if (before) await fault(page, { action: before, kind: 'expire' })
    await tap(button(page, '提交订单'))
    await expect(paySheet(page)).toContainText('1183.00')
    await tap(button(page, '确认支付'))
    await tap(button(page, '支付成功'))
    await expect(page.getByRole('alertdialog').getByText('订单支付成功')).toBeVisible()
    await tap(button(page, '确定'))
    await expectPaidOrders(page)
  })
}

test('a refused payment leaves the orders to be paid from the list', async ({ page }) => {
  await goToCheckout(page)
  await button(page, '提交订单').tap()
  // The orders exist by now; only the payment is refused. Armed after the submit, the fault can't
  // disturb the making of the orders.
  await fault(page, { action: 'member_payment/alipay_native_pay', kind: 'refuse', text: '系统繁忙' })
  await button(page, '确认支付').tap()
  await expect(page.getByRole('alertdialog').getByText('支付失败，请稍后重新支付')).toBeVisible()
  await button(page, '确定').tap()

  // The list offers both orders under one button with the full sum, and the second attempt
  // succeeds because the refusal has been used up.
  await button(page, '订单支付 (￥1183.00)').tap()
  await button(page, '确认支付').tap()
  await button(page, '支付成功').tap()
  await button(page, '确定').tap()
  await expectPaidOrders(page)
  // Paying again must not submit the order again.
  expect(await requests(page, 'member_buy/buy_step2')).toHaveLength(1)
})
