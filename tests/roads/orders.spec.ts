/*
 * Follows orders from the buyer's side, and once from the seller's: lists that refresh, joint
 * payment, receipt, evaluation, redeem codes, cancelling and parcels. `sellerDoes` and
 * `storeSends` change an order behind the page's back, so the tests can check that the app
 * notices. What the server holds comes from `sandboxState`, and what the app asked for from
 * `requests`. The tests start signed in, through `beforeEach`.
 */
import { button, chooseFile, expect, heading, newOrders, orderCard as order, pay, paySheet, test, type Page } from './road'
import { fault, requests, sandboxState, sellerDoes, signIn, storeSends } from './sandbox'

// Long ways take their time.
test.slow()

test.beforeEach(async ({ page }) => {
  await page.goto('/m/')
  await signIn(page)
})

/**
 * Gives `undefined` when the order doesn't exist.
 */
const orderState = async (page: Page, id: number) => (await sandboxState(page)).orders.find((one) => one.id === id)?.state
/**
 * A tiny picture built in memory, so that two uploads can have different names without files on
 * disk.
 */
const picture = (name: string) => ({ name, mimeType: 'image/svg+xml', buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 3"/>') })

async function addPicture(page: Page, slot: string, name: string): Promise<void> {
  // Several goods of one order have slots of the same name, so the first is taken. A filled slot
  // is renamed, for instance from "添加图片2" to "删除图片2", and waiting for that keeps the next step
  // from overtaking the upload.
  await chooseFile(button(page, slot).first(), picture(name))
  await expect(page.getByRole('button', { name: slot.replace('添加', '删除') })).toBeVisible()
}

test('whoever comes back to a long list finds the orders as they are now, at the same place', async ({ page }) => {
  await page.goto('/m/pages/my/orderlist')
  const old = order(page, 30)
  // The list grows as its end comes into view. The short timeout makes a round without order 30
  // fail quickly, and `toPass` scrolls on.
  await expect(async () => {
    await page.getByRole('article').last().scrollIntoViewIfNeeded()
    await expect(old).toBeVisible({ timeout: 200 })
  }).toPass()
  await old.scrollIntoViewIfNeeded()

  await old.getByRole('link').nth(1).tap()
  await expect(page.getByText('订单状态')).toBeVisible()
  // Order 2 changes while the details of order 30 are open.
  await sellerDoes(page, 'order-2')
  await page.goBack()
  // The place is checked before and after the fresh state of order 2 has appeared, because a
  // refresh that rebuilds the list could lose it.
  await expect(old).toBeInViewport()
  await expect(order(page, 2)).toContainText('待收货')
  await expect(old).toBeInViewport()
})

test('what is left of a joint purchase can be paid once one of its orders is cancelled', async ({ page }) => {
  // The stored value is JSON, hence the quotes inside the quotes. The two goods in the cart become
  // two orders under one payment.
  await page.evaluate(() => localStorage.setItem('goods_cart', '"101,1|301,1"'))
  await page.goto('/m/pages/main/cart')
  await button(page, '确认信息').tap()
  await button(page, '提交订单').tap()
  await expect(paySheet(page)).toBeVisible()
  const [tree] = await newOrders(page)
  await page.goto('/m/pages/my/orderlist')
  await order(page, tree!.id).getByRole('button', { name: '取消订单' }).tap()
  await button(page, '确定').tap()
  await expect(order(page, tree!.id)).toContainText('已取消')
  // The button now asks for what remains after the cancelled order, and paying must touch the
  // other order alone.
  await button(page, '订单支付 (￥94.00)').tap()
  await pay(page)
  expect((await newOrders(page)).map(({ state }) => state)).toEqual(['cancelled', 'paid'])
})

test('whoever comes back to the app finds his orders as they are now', async ({ page }) => {
  await page.goto('/m/pages/my/orderlist')
  await expect(order(page, 2)).toContainText('待发货')
  await sellerDoes(page, 'order-2')
  // The event is raised by hand, with the page visible throughout. It tells the app that the user
  // has come back, and the list has to be fetched again without a reload.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(order(page, 2)).toContainText('待收货')
})

test('a buyer receives a parcel, evaluates it with pictures after a refusal and a lost reply, and adds to it', async ({ page }) => {
  await page.goto('/m/pages/my/orderlist?state=state_send')
  await order(page, 14).getByRole('button', { name: '确认收货' }).tap()
  await expect(page.getByText('确定收到800000000014订单？')).toBeVisible()
  await button(page, '确定').tap()
  await expect(order(page, 14)).toBeHidden()
  expect(await orderState(page, 14)).toBe('received')

  await page.getByRole('tab', { name: '待评价' }).tap()
  await order(page, 14).getByRole('link', { name: '评价订单' }).tap()
  const tree = page.getByRole('region', { name: /^金桂/ })
  await tree.getByRole('radio', { name: '4分' }).tap()
  await tree.getByRole('textbox').fill('土球完整')
  // Slots 2 and 4 are filled and 1 and 3 left empty, to see that the pictures keep their
  // positions. They are sent under the indices 1 and 3, counted from 0, and index 0 goes as an
  // empty string.
  await addPicture(page, '添加图片2', 'one.svg')
  await addPicture(page, '添加图片4', 'two.svg')

  await fault(page, { action: 'member_evaluate/save', kind: 'refuse', text: '系统繁忙' })
  await button(page, '提交').tap()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  // After the refusal, the text has to outlive even a reload.
  await page.reload()
  await expect(tree.getByRole('textbox')).toHaveValue('土球完整')

  // This time no answer comes at all. The app must still get to the list, and the two saves
  // counted below, the refused one and this one, show that it didn't send the evaluation again.
  await fault(page, { action: 'member_evaluate/save', kind: 'unanswered' })
  await button(page, '提交').tap()
  await expect(heading(page, '订单列表')).toBeVisible()
  const saves = await requests(page, 'member_evaluate/save')
  expect(saves).toHaveLength(2)
  const { lines } = (await sandboxState(page)).orders.find(({ id }) => id === 14)!
  const [first, second] = lines.map(({ id }) => `goods[${id}]`)
  // The second goods and the store were never touched by the user and go with 5 points.
  expect(saves[1]!.fields).toMatchObject({
    [`${first}[score]`]: '4',
    [`${first}[comment]`]: '土球完整',
    [`${first}[evaluate_image][0]`]: '',
    [`${first}[evaluate_image][1]`]: expect.stringContaining('.svg'),
    [`${first}[evaluate_image][3]`]: expect.stringContaining('.svg'),
    [`${second}[score]`]: '5',
    store_desccredit: '5',
  })

  await page.getByRole('tab', { name: '全部' }).tap()
  await order(page, 14).getByRole('link', { name: '追加评价' }).tap()
  await expect(page.getByText('土球完整')).toBeVisible()
  await page.getByRole('textbox').first().fill('一周后发新芽了')
  // Two quick clicks must add to the evaluation once; the single request is checked at the end.
  await button(page, '提交').dblclick()
  await expect(order(page, 14)).toBeVisible()
  await expect(order(page, 14).getByRole('link', { name: '追加评价' })).toBeHidden()
  expect(await requests(page, 'member_evaluate/save_again')).toHaveLength(1)
})

test('whoever has seen another amount on the payment sheet finds it on the order too', async ({ page }) => {
  await page.goto('/m/pages/my/orderlist?state=state_new')
  await expect(order(page, 1)).toContainText('78.00')
  const [line] = (await sandboxState(page)).orders.find(({ id }) => id === 1)!.lines
  // Sent after the list has loaded, so the list still says 78.00. With 12 for shipping, the sheet
  // says 90.00, and the list has to follow when the user returns.
  await storeSends(page, 'order_modify_price', { order_id: 1, shipping_fee: 12, [`goods_${line!.id}`]: 0 })
  await button(page, '订单支付 (￥78.00)').tap()
  await expect(paySheet(page)).toContainText('90.00')
  await page.goBack()
  await expect(button(page, '订单支付 (￥90.00)')).toBeVisible()
  await expect(order(page, 1)).toContainText('90.00')
})

test('redeem codes show their QR codes while they are good, and are sent again', async ({ page }) => {
  await page.goto('/m/pages/my/vrorderlist')
  await order(page, 7).getByRole('link', { name: '插花体验课' }).tap()
  await expect(page.getByText('有效', { exact: true })).toHaveCount(2)

  await button(page, '重新发送兑换码').tap()
  const sheet = page.getByRole('dialog', { name: '重新发送兑换码' })
  await sheet.getByRole('textbox').fill('123')
  await button(page, '确认发送').tap()
  await expect(sheet.getByText('请正确填写手机号码')).toBeVisible()
  await sheet.getByRole('textbox').fill('13800000002')
  // The reply is lost although the message has gone out. The app can't know this, so it says so in
  // the sheet and leaves the decision to the user instead of repeating the request.
  await fault(page, { action: 'member_vr_order/resend', kind: 'lost' })
  await button(page, '确认发送').tap()
  await expect(sheet.getByText('没有收到回复，短信可能已经发出，请先查看手机')).toBeVisible()
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
  await button(page, '确认发送').tap()
  await expect(sheet).toBeHidden()
  // Two messages: one from the try whose reply was lost, one from the repeat.
  expect((await sandboxState(page)).smsCodes.filter(({ phone }) => phone === '13800000002')).toHaveLength(2)

  await page.getByRole('button', { name: /^二维码/ }).first().tap()
  await expect(page.getByRole('dialog', { name: /^兑换码/ }).getByRole('img')).toBeVisible()
  // The way back closes the sheet with the QR code and leaves the order's page open.
  await page.goBack()
  await expect(page.getByRole('dialog', { name: /^兑换码/ })).toBeHidden()

  await page.getByRole('link', { name: '园丁之家' }).first().waitFor()
  // One of the two codes is used up now. The page is left and opened again, and has to show
  // exactly one as no longer good.
  await sellerDoes(page, 'order-7')
  await page.goBack()
  await order(page, 7).getByRole('link', { name: '插花体验课' }).tap()
  await expect(page.getByText('失效')).toHaveCount(1)
})

test('an unpaid order is cancelled from its page; a refusal changes nothing', async ({ page }) => {
  await page.goto('/m/pages/my/orderinfo?orderId=1')
  await fault(page, { action: 'member_order/order_cancel', kind: 'refuse', text: '商家已锁定订单' })
  // The refusal applies to the first round; the second finds the order unchanged and cancels it.
  for (const text of ['商家已锁定订单', '已取消']) {
    await button(page, '取消订单').tap()
    await expect(page.getByText('确定取消订单？')).toBeVisible()
    await button(page, '确定').tap()
    await expect(page.getByText(text, { exact: true })).toBeVisible()
  }
  await expect(button(page, '取消订单')).toBeHidden()

  // Nobody waits for an answer that won't come: the list knows.
  await page.goto('/m/pages/my/orderlist')
  await fault(page, { action: 'member_order/order_delete', kind: 'unanswered' })
  await order(page, 1).getByRole('button', { name: '移除' }).tap()
  await button(page, '确定').tap()
  await expect(order(page, 1)).toBeHidden()
})

test('a seller sees what his store knows of a parcel, and is never asked to sign in as a buyer', async ({ page }) => {
  const { orders } = await sandboxState(page)
  const sent = orders.find(({ storeId, state }) => storeId === 1 && state === 'sent')!
  // The seller signs in by a direct request, because the page is still signed in as a buyer at
  // this point.
  const reply = await page.request.post('/mo_bile/index.php?app=seller_login', { form: { seller_name: '青禾苗圃', password: 'garden123' } })
  const { key, seller_name } = ((await reply.json()) as { datas: { key: string; seller_name: string } }).datas
  // The buyer's session is replaced by the seller's, next to a buyer's key that didn't come from
  // any sign-in. If the parcel page asked with that key, it could end at the buyer's sign-in page.
  // The values are stored as JSON.
  await page.evaluate((session) => {
    localStorage.clear()
    for (const [name, value] of Object.entries(session)) localStorage.setItem(name, JSON.stringify(value))
  }, { seller_key: key, seller_name, key: 'ended', username: 'garden' })
  await page.goto('/m/pages/seller/order?state=state_send')
  await order(page, sent.id).getByRole('link', { name: '查看物流' }).tap()
  await expect(page.getByText(/^发货时间:\d/)).toBeVisible()
  await expect(heading(page, '订单物流')).toBeVisible()
})
