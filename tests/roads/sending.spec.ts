/*
 * Checks what buyers see while a request is travelling, refused or lost, and while a second tab
 * shows the same order or form. The usual path is to hold or spoil a request, act in the meantime
 * on the same page or in another tab, release it, and then count what the sandbox has received.
 * Tabs come from one context, so they share storage and can learn of each other's doings. The rule
 * behind the tests is that nothing is paid, refunded or created twice, and that a doubtful result
 * is called doubtful.
 */
import { atRest, button, expect, heading, openAsMember, paySheet, test, type Page } from './road'
import { fault, requests, sandboxState, typeCaptcha } from './sandbox'

const orderState = async (page: Page, id: number) => (await sandboxState(page)).orders.find((one) => one.id === id)?.state
/**
 * The locator is strict, so this also fails when two alerts are open at once.
 */
const says = (page: Page, text: string) => expect(page.getByRole('alertdialog')).toContainText(text)
const reason = (page: Page) => page.getByLabel('退款说明')

/** Holds the requests of an action back until the returned function is called. */
async function hold(page: Page, action: string): Promise<() => void> {
  // A promise runs its executor at once, so release is set before the function returns.
  let release!: () => void
  const isTime = new Promise<void>((resolve) => (release = resolve))
  // The action is given without its app, as in "order_cancel". The route covers this page only,
  // not other tabs, and stays after the release, when later requests pass without waiting.
  await page.route(`**/*zeb=${action}*`, async (route) => {
    await isTime
    await route.continue()
  })
  return release
}

test('an order that has been paid, though the back end has not heard of it, is not cancelled in any tab', async ({ page, context }) => {
  await openAsMember(page, '/m/pages/my/orderlist')
  // The empty answer comes from the test, so these requests of the page never reach the sandbox.
  // It has to be in place before the payment starts.
  await page.route('**/sandbox/payments', (route) => route.fulfill({ json: [] }))
  const other = await context.newPage()
  await other.goto('/m/pages/my/orderinfo?orderId=1')
  await button(page, '订单支付 (￥78.00)').tap()
  await button(page, '确认支付').tap()

  // While the payment app is open, nobody knows.
  await expect(button(page, '支付成功')).toBeVisible()
  // The other tab must know of the payment that is open in the first one, and hold the
  // cancellation back.
  await button(other, '取消订单').tap()
  await says(other, '支付还没有结果')
  await button(other, '暂不取消').tap()
  await expect(other.getByRole('alertdialog')).toHaveCount(0)

  await button(page, '支付成功').tap()
  await button(page, '确定').tap()
  await expect(paySheet(page)).toBeHidden()
  // Without exact, a longer name that contains this one would match too.
  const inList = page.getByRole('article', { name: '订单 800000000001', exact: true })
  for (const [tab, cancel] of [
    [page, inList.getByRole('button', { name: '取消订单' })],
    [other, button(other, '取消订单')],
  ] as const) {
    await cancel.tap()
    await says(tab, '订单已支付，正在等待支付平台确认，现在不能取消')
  }
  // Refusing on the screen isn't enough: neither tab may have sent a cancellation at all.
  expect(await requests(page, 'member_order/order_cancel')).toHaveLength(0)
})

test('an order that is being cancelled is not paid, and its old buttons stay dead though it cannot be loaded again', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/orderlist')
  const release = await hold(page, 'order_cancel')
  const pay = button(page, '订单支付 (￥78.00)')
  const cancel = page.getByRole('article', { name: '订单 800000000001', exact: true }).getByRole('button', { name: '取消订单' })
  await cancel.tap()
  await button(page, '确定').tap()
  await expect(pay).toBeDisabled()
  // The cancellation will succeed but the renewed list won't, so the page is left with the old
  // card. This must be armed before the release, which sets off the loading.
  await fault(page, { action: 'member_order/order_list', kind: 'refuse', text: '系统繁忙' })
  // Listening starts before the release, or a quick response could be missed.
  const renewed = page.waitForResponse(/zeb=order_list/)
  release()
  await (await renewed).finished()
  // The buttons were dead already. Waiting until the page is at rest shows that the failed loading
  // doesn't bring them back to life.
  await atRest(page)
  await expect(cancel).toBeDisabled()
  await expect(pay).toBeDisabled()
  expect(await orderState(page, 1)).toBe('cancelled')
})

test('a refund form that is opened again while the request travels waits for it, and leads on', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/orderinfo?orderId=3')
  await page.getByRole('link', { name: '退款' }).first().tap()
  await reason(page).fill('花苞掉了')
  // Keeps the first request on its way for as long as the form is left and opened again.
  const release = await hold(page, 'refund_post')
  await button(page, '提交').tap()
  await page.goBack()
  await page.getByRole('link', { name: '退款' }).first().tap()
  await expect(button(page, '正在提交…')).toBeDisabled()
  await expect(reason(page)).toHaveValue('')
  release()
  // The reopened form has sent nothing itself, yet it moves on when the first request is answered.
  await expect(heading(page, '退款退货')).toBeVisible()
  expect(await requests(page, 'member_refund/refund_post')).toHaveLength(1)
})

test('while an address is on its way another can be written; a refused one is offered again', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/addresslist')
  const openForm = () => button(page, '新增收货地址').tap()
  await openForm()
  await page.getByLabel('收货人：').fill('王小树')
  await page.getByLabel('手机号：').fill('13900000009')
  await page.getByLabel('详细地址：').fill('花园路8号')
  await page.getByRole('button', { name: '选择地区：' }).tap()
  await button(page, '确定').tap()
  const release = await hold(page, 'address_add')
  // The request is held first and refused once released, so the refusal arrives while another form
  // is open.
  await fault(page, { action: 'member_address/address_add', kind: 'refuse', text: '地址超出配送范围' })
  await button(page, '提交').tap()
  await page.goBack()
  await openForm()
  // The address on its way must not fill the new form, where it could be sent a second time.
  await expect(page.getByLabel('收货人：')).toHaveValue('')
  release()
  await says(page, '收货地址没有提交：地址超出配送范围')
  await button(page, '确定').tap()
  // After the refusal the form takes back what was typed, so it can be submitted again as it is.
  await expect(page.getByLabel('收货人：')).toHaveValue('王小树')
  await button(page, '提交').tap()
  await expect(page.getByRole('article').filter({ hasText: '王小树' })).toBeVisible()
})

test('a recharge whose page was dropped behind the payment app is not created a second time', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/pdadd')
  const begin = async () => {
    await page.getByPlaceholder('请输入充值金额').fill('66')
    await button(page, '确定').tap()
    await expect(paySheet(page)).toBeVisible()
  }
  await begin()
  await button(page, '确认支付').tap()
  await expect(button(page, '支付成功')).toBeVisible()
  // The reload drops whatever the page kept in memory; what is known about the open payment has to
  // survive it.
  await page.reload()
  await begin()
  await expect(paySheet(page)).toContainText('上一次支付还没有结果')
  // The second attempt returned to the first recharge, so only one was created.
  expect(await requests(page, 'member_fund/pd_add')).toHaveLength(1)
})

test("another line's refund doesn't pass for the one that got lost", async ({ page }) => {
  await openAsMember(page, '/m/pages/my/refund?oid=11&gid=11')
  // The key is stored as JSON, quotation marks included, and has to be parsed before it goes into
  // the form below.
  const key = await page.evaluate(() => JSON.parse(localStorage.getItem('key')!) as string)
  const { lines } = (await sandboxState(page)).orders.find(({ id }) => id === 11)!
  await page.goto(`/m/pages/my/refund?oid=11&gid=${lines[0]!.id}`)
  await reason(page).fill('叶子发黄')
  await fault(page, { action: 'member_refund/refund_post', kind: 'lost' })
  // Installed before the submission, so that the timers started by it can be moved forward later.
  await page.clock.install()
  await button(page, '提交').tap()
  await expect(button(page, '正在确认…')).toBeDisabled()
  // Another line of the same order: its refund alters the order just as the lost one would have
  // done.
  const form = { key, order_id: 11, order_goods_id: lines[1]!.id, refund_type: 1, reason_id: 1, refund_amount: '1', buyer_message: '少了一件' }
  // Sent past the page while it is still confirming, so the page has no record of this request.
  await page.request.post('/mo_bile/index.php?app=member_refund&zeb=refund_post', { form })
  expect((await sandboxState(page)).refunds.at(-1)).toMatchObject({ lineIds: [lines[1]!.id] })
  // Jumps over the time the page spends confirming instead of waiting it out.
  await page.clock.fastForward(21_000)
  // The order is closed to both by now: nobody can say whose doing that is.
  await says(page, '没有收到回复，申请可能已经提交')
  await button(page, '确定').tap()
  await expect(reason(page)).toHaveValue('叶子发黄')
})

test('a form in a second tab goes along with the first', async ({ page, context }) => {
  await openAsMember(page, '/m/pages/my/refund?oid=3&gid=3')
  const other = await context.newPage()
  await other.goto('/m/pages/my/refund?oid=3&gid=3')
  // The two texts differ, yet only one refund may be requested: the second form waits although
  // nobody has submitted it.
  await reason(other).fill('花苞掉了一半')
  await reason(page).fill('花苞掉了')
  const release = await hold(page, 'refund_post')
  await button(page, '提交').tap()
  await expect(button(other, '正在提交…')).toBeDisabled()
  release()
  for (const tab of [page, other]) await expect(heading(tab, '退款退货')).toBeVisible()
  expect(await requests(page, 'member_refund/refund_post')).toHaveLength(1)
})

test('two tabs recharge by a card of their own, and see what has come of both', async ({ page, context }) => {
  await openAsMember(page, '/m/pages/my/rechargecardadd')
  const other = await context.newPage()
  await other.goto('/m/pages/my/rechargecardadd')
  // Both numbers are typed before either is submitted, so one tab's submission must not replace
  // the other's card.
  await other.getByLabel('充值卡号：').fill('RC2026060004')
  await page.getByLabel('充值卡号：').fill('RC2026060003')
  for (const tab of [page, other]) {
    await typeCaptcha(tab)
    await button(tab, '提交').tap()
    await expect(heading(tab, '我的充值卡')).toBeVisible()
  }
  // The order follows the loop: the first tab submits, then the second. The record covers both
  // tabs.
  expect((await requests(page, 'member_fund/rechargecard_add')).map(({ fields }) => fields.rc_sn)).toEqual(['RC2026060003', 'RC2026060004'])
  const rows = (tab: Page) => tab.locator('.log-row')
  // count() doesn't wait, so the rows have to be there before they are counted.
  await expect(rows(other).first()).toBeVisible()
  await expect(rows(page)).toHaveCount(await rows(other).count())
})

test('while one tab cancels an order the other does not pay it; what one pays is paid in both', async ({ page, context }) => {
  await openAsMember(page, '/m/pages/my/orderlist')
  const other = await context.newPage()
  await other.goto('/m/pages/my/orderlist')
  const pay = (tab: Page) => button(tab, '订单支付 (￥78.00)')
  await expect(pay(other)).toBeVisible()
  const release = await hold(page, 'order_cancel')
  // The cancellation is held and then refused, so the order remains and may be paid after all.
  await fault(page, { action: 'member_order/order_cancel', kind: 'refuse', text: '系统繁忙' })
  await page.getByRole('article', { name: '订单 800000000001', exact: true }).getByRole('button', { name: '取消订单' }).tap()
  await button(page, '确定').tap()
  await expect(pay(page)).toBeDisabled()
  await pay(other).tap()
  await expect(other.getByText('订单正在取消，不能支付')).toBeVisible()
  release()
  await expect(pay(page)).toBeEnabled()

  // The same button that was refused a moment ago must work now that the cancellation has failed.
  await pay(other).tap()
  await paySheet(other).getByRole('button', { name: '预存款支付' }).tap()
  await paySheet(other).getByPlaceholder('输入支付密码').fill('123456')
  // The request may still be travelling: nobody pays a second time without a question.
  await fault(page, { action: 'member_payment/alipay_native_pay', kind: 'lost' })
  await button(other, '确认支付').tap()
  await expect(paySheet(other)).toContainText('上一次支付还没有结果')
  // This tap only raises the question; the next one really pays again.
  await button(other, '确认支付').tap()
  await button(other, '重新支付').tap()
  await says(other, '订单支付成功')
  // The first tab has to drop its button by itself, as nothing is done there after the payment.
  await expect(pay(page)).toHaveCount(0)
})

test('an address whose new default got lost is not reported as saved', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/addresslist')
  await page.getByRole('link', { name: '编辑' }).last().tap()
  // Only the default mark changes. Name, phone and street equal what is already saved, so
  // comparing just those would take the lost change for a saved one.
  await page.getByRole('switch', { name: '默认地址' }).tap()
  await fault(page, { action: 'member_address/address_edit', kind: 'lost' })
  await page.clock.install()
  await button(page, '提交').tap()
  await expect(button(page, '正在确认…')).toBeDisabled()
  await page.clock.fastForward(21_000)
  await expect(page.getByText('没有提交成功，请检查网络后重试')).toBeVisible()
})
