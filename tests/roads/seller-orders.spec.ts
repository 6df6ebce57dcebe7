import { button, expect, openAsSeller, test, type Page } from './road'
import { fault, requests, sandboxState, signIn } from './sandbox'

// Long ways take their time.
test.slow()

const order = (page: Page, id: number) => page.getByRole('article', { name: `订单 ${8e11 + id}` })
/** The first store's latest order in a state. */
async function latest(page: Page, wanted: string) {
  const { orders } = await sandboxState(page)
  const found = orders.filter(({ storeId, state, codes }) => storeId === 1 && state === wanted && !codes.length)
  return found.sort((one, other) => other.placedAt - one.placedAt)[0]!
}

test('a store cancels an order with a reason of its own; after a refusal the order and the reason stay', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/order?state=state_new')
  const { id } = await latest(page, 'new')
  const dialog = page.getByRole('dialog', { name: '操作订单' })
  const confirm = dialog.getByRole('button', { name: '确定' })

  await order(page, id).getByRole('button', { name: '取消订单' }).tap()
  await confirm.tap()
  await expect(page.getByText('请选择退款原因或选择其他原因填写')).toBeVisible()
  await button(page, '我知道了').tap()

  await fault(page, { action: 'seller_order/order_cancel', kind: 'refuse', text: '买家正在付款' })
  await order(page, id).getByRole('button', { name: '取消订单' }).tap()
  await dialog.getByRole('radio', { name: '其他原因' }).tap()
  await dialog.getByRole('textbox').fill('苗圃被水淹了')
  await confirm.tap()
  await expect(page.getByText('买家正在付款')).toBeVisible()
  await button(page, '我知道了').tap()

  await order(page, id).getByRole('button', { name: '取消订单' }).tap()
  await expect(dialog.getByRole('textbox')).toHaveValue('苗圃被水淹了')
  await confirm.tap()
  await expect(order(page, id)).toBeHidden()
  expect((await requests(page, 'seller_order/order_cancel')).at(-1)!.fields).toMatchObject({ order_id: String(id), reason: '其他原因(苗圃被水淹了)' })

  // The next order has reasons of its own.
  await page.getByRole('button', { name: '取消订单' }).first().tap()
  await expect(dialog.getByRole('radio', { checked: true })).toHaveCount(0)
})

test('what a store takes off the price is taken off once, though no reply comes; the buyer sees it', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/order?state=state_new', 'Arbena自营')
  const id = 1
  const { lines } = (await sandboxState(page)).orders.find((one) => one.id === id)!
  const sheet = page.getByRole('dialog', { name: '修改价格' })
  await order(page, id).getByRole('button', { name: '修改价格' }).tap()
  await sheet.getByLabel('运费金额', { exact: true }).fill('12.5')
  await sheet.getByLabel(/优惠金额$/).first().fill('999999')
  await button(page, '确认修改').tap()
  await expect(page.getByText('修改的金额不正确')).toBeVisible()
  await button(page, '确定').tap()

  await order(page, id).getByRole('button', { name: '修改价格' }).tap()
  await expect(sheet.getByLabel('运费金额', { exact: true })).toHaveValue('12.5')
  await sheet.getByLabel(/优惠金额$/).first().fill('10.01')
  await fault(page, { action: 'seller_order/order_modify_price', kind: 'unanswered' })
  await button(page, '确认修改').tap()
  await expect(page.getByText('修改成功')).toBeVisible()
  // It was 78.00.
  const due = '80.49'
  await expect(order(page, id)).toContainText(`合计￥${due}(含运费￥12.50)`)
  const sent = await requests(page, 'seller_order/order_modify_price')
  expect(sent).toHaveLength(2)
  expect(sent[1]!.fields).toMatchObject({ shipping_fee: '12.5', [`goods_${lines[0]!.id}`]: '10.01' })

  await signIn(page)
  await page.goto('/m/pages/my/orderlist?state=state_new')
  await expect(order(page, id)).toContainText(due)
})
