/*
 * Drives the payment of orders and recharges in a browser against a sandbox back end, from the
 * balance, through a payment app or by both. Before every test the member is signed in and stands
 * on the order list; most tests then open the payment sheet and confirm. The outcome is checked in
 * what the buyer reads and often also in the sandbox's own record of order states, payments,
 * ledger and requests. Replies that are held, lost or altered, silent payment apps and second tabs
 * come in between, and counting the requests shows that nothing is paid twice. A fault, hold or
 * route has to be in place before the tap that sends its request.
 */
import { button, expect, orderCard, paySheet, test, type Page } from './road'
import { fault, hold, requests, sandboxState, signIn, storeSends } from './sandbox'

/** Orders of the first member that wait for payment: one that his recharge card covers, and one that it doesn't. */
const can = { group: '订单支付 (￥78.00)', number: '9800000000001' }
/**
 * The recharge card pays 200.00 of it, which leaves 1480.00 to be paid online.
 */
const stone = { group: '订单支付 (￥1680.00)', number: '9800000000006' }

/**
 * Matches the whole text inside the alert dialog, so neither a passing notice elsewhere on the
 * page nor a longer sentence with the same words will do.
 */
const says = (page: Page, text: string) => page.getByRole('alertdialog').getByText(text, { exact: true })
/**
 * Asks the sandbox and not the page, so it shows what the back end holds. An unknown number gives
 * undefined, which fails the comparison instead of throwing.
 */
const stateOf = async (page: Page, { number }: typeof can) =>
  (await sandboxState(page)).orders.find((order) => order.payNumber === number)?.state

/**
 * The button is found by its label, amount included, so this works only while the order is unpaid
 * and its price unchanged. Once a part has been paid or the store has changed the price, the label
 * is another one. Waiting for the sheet keeps the next step from acting before it is there.
 */
async function openPayment(page: Page, order: typeof can): Promise<void> {
  await button(page, order.group).tap()
  await expect(paySheet(page)).toBeVisible()
}

test.beforeEach(async ({ page }) => {
  await page.goto('/m/')
  await signIn(page)
  await page.goto('/m/pages/my/orderlist')
})

test('pays from the balance, after a wrong password, once', async ({ page }) => {
  await openPayment(page, can)
  const alipay = paySheet(page).getByRole('radio', { name: '支付宝' })
  await expect(alipay).toBeChecked()
  // Both balances are chosen, but the card covers all 78.00, so the deposit gives 0.00 and nothing
  // is left to pay online. That is why the online way loses its check mark.
  await paySheet(page).getByRole('button', { name: '充值卡支付' }).tap()
  await paySheet(page).getByRole('button', { name: '预存款支付' }).tap()
  await expect(page.getByText('充值卡支付 78.00 元，预存款支付 0.00 元，无需在线支付')).toBeVisible()
  await expect(alipay).not.toBeChecked()
  await button(page, '确认支付').tap()
  await expect(page.getByText('请输入支付密码')).toBeVisible()

  const password = page.getByPlaceholder('输入支付密码')
  await password.fill('654321')
  await button(page, '确认支付').tap()
  await expect(page.getByText('支付密码错误')).toBeVisible()
  // The wrong password was turned down before any payment request went out, so the single request
  // counted at the end belongs to the right one.
  expect(await requests(page, 'member_payment/alipay_native_pay')).toHaveLength(0)

  await password.fill('123456')
  // The reply is kept back until reply() is called, so the second click and the step back both
  // fall into the time when the payment is under way. Neither may start another payment or lose
  // the news of the first.
  const reply = await hold(page, 'member_payment/alipay_native_pay')
  await button(page, '确认支付').dblclick()
  await page.goBack()
  reply()
  await expect(says(page, '订单支付成功')).toBeVisible()
  await expect(paySheet(page)).toContainText('已支付')
  await button(page, '确定').tap()
  await expect(paySheet(page)).toBeHidden()
  await expect(button(page, can.group)).toBeHidden()
  expect(await requests(page, 'member_payment/alipay_native_pay')).toHaveLength(1)
  expect(await stateOf(page, can)).toBe('paid')
})

test('a payment that was cancelled or failed leaves the order to be paid, and a good one pays it', async ({ page }) => {
  await openPayment(page, can)
  await button(page, '确认支付').dblclick()
  await button(page, '取消').tap()
  await expect(says(page, '支付失败，原因是:支付已取消')).toBeVisible()
  await button(page, '确定').tap()

  await openPayment(page, can)
  await paySheet(page).getByRole('radio', { name: '微信支付' }).tap()
  await button(page, '确认支付').tap()
  await button(page, '支付失败').tap()
  await expect(says(page, '支付失败，原因是:沙盒：支付失败')).toBeVisible()
  await button(page, '确定').tap()
  // Two attempts have ended without money, one cancelled and one failed, and the order still has
  // to count as unpaid for the third to be possible.
  expect(await stateOf(page, can)).toBe('new')

  await openPayment(page, can)
  await button(page, '确认支付').tap()
  await button(page, '支付成功').tap()
  await expect(says(page, '订单支付成功')).toBeVisible()
  await button(page, '确定').tap()
  await expect(button(page, can.group)).toBeHidden()
  // Of the three attempts only the good one is recorded as a payment.
  expect((await sandboxState(page)).payments).toHaveLength(1)
  expect(await stateOf(page, can)).toBe('paid')
})

test('a balance payment whose reply got lost is not paid again', async ({ page }) => {
  await openPayment(page, can)
  await paySheet(page).getByRole('button', { name: '充值卡支付' }).tap()
  await page.getByPlaceholder('输入支付密码').fill('123456')
  // The back end takes the money but its answer never arrives, so the client can't tell from this
  // request whether it has paid.
  await fault(page, { action: 'member_payment/alipay_native_pay', kind: 'unanswered' })
  // The question how the order stands gets lost too.
  await fault(page, { action: 'member_buy/pay', kind: 'lost' })
  await button(page, '确认支付').tap()
  await expect(says(page, '数据请求失败，请重试')).toBeVisible()
  await button(page, '好的').tap()

  // Now the question is answered, so the tap ends in the news that the order is paid, and the
  // count of payment requests stays at 1.
  await button(page, '确认支付').tap()
  await expect(says(page, '订单已支付')).toBeVisible()
  expect(await requests(page, 'member_payment/alipay_native_pay')).toHaveLength(1)
})

test('what the balance does not cover is paid online, later too', async ({ page }) => {
  await openPayment(page, stone)
  await paySheet(page).getByRole('button', { name: '充值卡支付' }).tap()
  await expect(page.getByText('还需在线支付 1480.00 元')).toBeVisible()
  await page.getByPlaceholder('输入支付密码').fill('123456')
  await button(page, '确认支付').tap()
  // The card's 200.00 are taken before the app opens, and cancelling the app doesn't undo that:
  // 1680.00 - 200.00 leaves the 1480.00 on the button below. The old label is gone, so openPayment
  // can't be used for the second round.
  await button(page, '取消').tap()
  await button(page, '确定').tap()

  await button(page, '订单支付 (￥1480.00)').tap()
  await expect(paySheet(page).getByText('1480.00')).toBeVisible()
  // With a part already taken from the balance, the sheet no longer offers the balance and leaves
  // only the online ways.
  await expect(paySheet(page).getByText('站内支付')).toBeHidden()
  await button(page, '确认支付').tap()
  await button(page, '支付成功').tap()
  await expect(says(page, '订单支付成功')).toBeVisible()
  expect(await stateOf(page, stone)).toBe('paid')
})

test('where the balance turns out not to have paid, the buyer is told what is due before the payment app opens', async ({ page }) => {
  // A back end that knows nothing of the choice.
  await page.route('**zeb=alipay_native_pay', (route) => {
    const form = new URLSearchParams(route.request().postData()!)
    // Without this field the back end takes nothing from the card, so the whole 78.00 stays due
    // although the buyer expected 0.00.
    form.delete('rcb_pay')
    return route.continue({ postData: form.toString() })
  })
  await openPayment(page, can)
  await paySheet(page).getByRole('button', { name: '充值卡支付' }).tap()
  await page.getByPlaceholder('输入支付密码').fill('123456')
  await button(page, '确认支付').tap()
  await expect(says(page, '余额没有按预期抵扣，还需在线支付 78.00 元。')).toBeVisible()
  // Declining must not open the payment app, and the order stays payable: the next tap on the same
  // sheet asks again.
  await button(page, '暂不支付').tap()
  await expect(button(page, '支付成功')).toBeHidden()

  await button(page, '确认支付').tap()
  await button(page, '继续支付').tap()
  await button(page, '支付成功').tap()
  await expect(says(page, '订单支付成功')).toBeVisible()
})

// Each case brings the steps that choose the way to pay and the button to press in the payment
// app. For the balance that button is undefined, as no app opens.
for (const [way, choose, send] of [
  ['an app', async () => {}, '支付成功'],
  ['the balance', async (page: Page) => {
    await paySheet(page).getByRole('button', { name: '充值卡支付' }).tap()
    await page.getByPlaceholder('输入支付密码').fill('123456')
  }, undefined],
] as const) {
  test(`who has paid by ${way} hears it, though the back end answers no further question`, async ({ page }) => {
    await openPayment(page, can)
    await choose(page)
    // The hold begins only when the payment request goes out, so questions asked before it are
    // still answered. It is never released, which means that the success has to be told from the
    // payment's own result.
    await page.route('**zeb=alipay_native_pay', async (route) => {
      await hold(page, 'member_buy/pay')
      await route.continue()
    })
    await button(page, '确认支付').tap()
    if (send) await button(page, send).tap()
    await expect(says(page, '订单支付成功')).toBeVisible()
    await button(page, '确定').tap()
    await expect(button(page, can.group)).toBeHidden()
    // The question is still open here, and the page must not keep its loading sign up for it.
    await expect(page.getByText('数据加载中...')).toBeHidden()
    expect(await stateOf(page, can)).toBe('paid')
  })
}

test('an order whose payment the back end has not heard of yet is not paid again', async ({ page }) => {
  // The app's report to the back end is swallowed and answered with an empty list, so the app says
  // "paid" while the back end goes on counting the order as unpaid.
  await page.route('**/sandbox/payments', (route) => route.fulfill({ json: [] }))
  await openPayment(page, can)
  await button(page, '确认支付').tap()
  await button(page, '支付成功').tap()
  await button(page, '确定').tap()
  await expect(paySheet(page)).toBeHidden()

  // What the client knows of the payment has to outlast the reload, since the back end can't tell
  // it.
  await page.reload()
  await button(page, '已支付，等待确认 (￥78.00)').tap()
  await expect(says(page, '已支付，正在等待支付平台确认，请稍后查看')).toBeVisible()
  expect(await requests(page, 'member_payment/alipay_native_pay')).toHaveLength(1)
})

/** A payment app that never says how it went, as when the phone has closed it. */
async function silencePaymentApps(page: Page): Promise<void> {
  // An init script takes effect with the next page load, hence the reload below. It runs again on
  // every later load, so the apps stay silent when a test itself reloads the page.
  await page.addInitScript(() => {
    const pay = () => new Promise<never>(() => {})
    window.arbenaNative = { payments: { alipay: pay, wxpay: pay } }
  })
  await page.reload()
}
/**
 * Reports the payment to the back end directly, in place of the app. A request made through
 * page.request is not caught by page.route, so it would get through even where the app's own
 * report is swallowed.
 */
const settle = (page: Page, { number }: typeof can) =>
  page.request.post('/mo_bile/sandbox/payments', { data: { way: 'alipay', parameters: `out_trade_no=${number}` } })

test('the back end knows the result when the payment app does not tell it', async ({ page }) => {
  await silencePaymentApps(page)
  await openPayment(page, can)
  await button(page, '确认支付').tap()
  await button(page, '查询支付结果').tap()
  await expect(page.getByText('尚未收到支付结果，请稍后再查')).toBeVisible()

  await settle(page, can)
  await button(page, '查询支付结果').tap()
  await expect(says(page, '订单已支付')).toBeVisible()
  await button(page, '确定').tap()
  await expect(paySheet(page)).toBeHidden()
  await expect(button(page, can.group)).toBeHidden()
})

test('an order that is paid in one tab is not paid again in another', async ({ page, context }) => {
  const other = await context.newPage()
  await other.goto('/m/pages/my/orderlist')
  // The back end does not hear of the payment before the second tab pays.
  await page.route('**/sandbox/payments', (route) => route.fulfill({ json: [] }))
  await openPayment(other, can)
  // Both sheets are opened before either tab pays, so the other one still shows an unpaid order
  // when its turn comes.
  await openPayment(page, can)
  await button(page, '确认支付').tap()
  await button(page, '支付成功').tap()
  await expect(says(page, '订单支付成功')).toBeVisible()

  // The back end has not heard of the payment, so this tab has to know of it from the first one.
  // It reports success without a second payment request.
  await button(other, '确认支付').tap()
  await expect(says(other, '订单支付成功')).toBeVisible()
  expect(await requests(page, 'member_payment/alipay_native_pay')).toHaveLength(1)
})

test('nothing but the amount in sight is paid, from the balance or by an app', async ({ page }) => {
  await openPayment(page, can)
  const amount = paySheet(page).locator('.pay-totail')
  // The price changes while the sheet is open: 78.00 + 50 shipping makes 128.00. The first tap may
  // only show the new amount, not pay it.
  await storeSends(page, 'order_modify_price', { order_id: 1, shipping_fee: 50 })
  await button(page, '确认支付').tap()
  await expect(page.getByText('应付金额已变化，请核对后再支付')).toBeVisible()
  await expect(amount).toContainText('128.00')

  await paySheet(page).getByRole('button', { name: '充值卡支付' }).tap()
  await page.getByPlaceholder('输入支付密码').fill('123456')
  // The new fee replaces the old one, so 78.00 + 60 makes 138.00. It arrives after the password
  // was typed, which shows that a payment from the balance is stopped in the same way.
  await storeSends(page, 'order_modify_price', { order_id: 1, shipping_fee: 60 })
  await button(page, '确认支付').tap()
  await expect(amount).toContainText('138.00')
  expect(await requests(page, 'member_payment/alipay_native_pay')).toHaveLength(0)

  await button(page, '确认支付').tap()
  await expect(says(page, '订单支付成功')).toBeVisible()
  // The ledger counts in hundredths and money spent is negative: 138.00 becomes -13800.
  expect((await sandboxState(page)).ledger.at(-1)).toMatchObject({ amount: -13800 })
})

test('an order that is cancelled in one tab is not paid in another, and the other way round', async ({ page, context }) => {
  const other = await context.newPage()
  await other.goto('/m/pages/my/orderlist')
  await openPayment(other, can)
  // Only opens the question. The answer is left to the caller, so that something can happen in the
  // other tab in between.
  const cancel = (id: number) => orderCard(page, id).getByRole('button', { name: '取消订单' }).tap()
  await cancel(1)
  await button(page, '确定').tap()
  await expect(orderCard(page, 1)).toContainText('已取消')
  await button(other, '确认支付').tap()
  await expect(says(other, '订单已取消')).toBeVisible()
  await button(other, '确定').tap()
  await expect(paySheet(other)).toBeHidden()
  expect(await requests(page, 'member_payment/alipay_native_pay')).toHaveLength(0)

  // The back end doesn't hear of the payment before the buyer has read the question.
  await other.route('**/sandbox/payments', (route) => route.fulfill({ json: [] }))
  // The question stays open while the other tab pays, so its "yes" comes for an order that has
  // been paid since it was asked.
  await cancel(6)
  await openPayment(other, stone)
  await button(other, '确认支付').tap()
  await button(other, '支付成功').tap()
  await expect(says(other, '订单支付成功')).toBeVisible()
  await button(page, '确定').tap()
  const isPaid = '订单已支付，正在等待支付平台确认，现在不能取消'
  await expect(page.getByText(isPaid)).toBeVisible()

  // Its own page has to ask how the order is paid: not to learn it is no "no".
  await page.goto('/m/pages/my/orderinfo?orderId=6')
  await expect(button(page, '取消订单')).toBeVisible()
  await fault(page, { action: 'member_order/order_list', kind: 'refuse', text: '系统繁忙' })
  await button(page, '取消订单').tap()
  await expect(page.getByRole('alertdialog')).toContainText('支付还没有结果')
  // Insisting doesn't cancel the order either: the notice that it is paid appears. The state stays
  // 'new', neither cancelled nor paid, because the back end never heard of the payment.
  await button(page, '仍要取消').tap()
  await expect(page.getByText(isPaid)).toBeVisible()
  expect(await stateOf(page, stone)).toBe('new')
})

test('who has paid for what the store has cancelled meanwhile learns that the money comes back', async ({ page }) => {
  await openPayment(page, can)
  await button(page, '确认支付').tap()
  // The store may cancel only once the app is open, so that the cancellation falls between the
  // start and the end of the payment.
  await expect(button(page, '支付成功')).toBeVisible()
  await storeSends(page, 'order_cancel', { order_id: 1, reason: '缺货' })
  await button(page, '支付成功').tap()
  await expect(says(page, '订单已取消，付款将退回')).toBeVisible()
  await button(page, '确定').tap()
  await expect(orderCard(page, 1)).toContainText('已取消')
  // The last entry is positive, 7800 for 78.00: the money has gone back to the member.
  expect((await sandboxState(page)).ledger.at(-1)).toMatchObject({ amount: 7800 })
})

for (const [how, leave] of [
  ['the client was closed', (page: Page) => page.reload()],
  ['the buyer stopped waiting', (page: Page) => page.goBack()],
] as const) {
  test(`a payment whose end is unknown since ${how} is not begun again unasked`, async ({ page }) => {
    await silencePaymentApps(page)
    await openPayment(page, can)
    await button(page, '确认支付').tap()
    await expect(button(page, '查询支付结果')).toBeVisible()
    await leave(page)

    await openPayment(page, can)
    await paySheet(page).getByRole('radio', { name: '微信支付' }).tap()
    await button(page, '确认支付').tap()
    // Choosing another way doesn't get round the open payment: the buyer is asked first, and
    // declining sends nothing.
    await button(page, '暂不支付').tap()
    // The first payment, begun through Alipay, turns out to have gone through after all. The next
    // tap finds that out, so no WeChat payment is ever requested.
    await settle(page, can)
    await button(page, '确认支付').tap()
    await expect(says(page, '订单已支付')).toBeVisible()
    expect(await requests(page, 'member_payment/wx_app_pay3')).toHaveLength(0)
  })
}

test('a browser without payment apps says so and starts nothing', async ({ page }) => {
  await page.addInitScript(() => {
    window.arbenaNative = {}
  })
  await page.reload()
  await openPayment(page, can)
  await button(page, '确认支付').tap()
  await expect(page.getByText('请在 App 内完成在线支付')).toBeVisible()
  expect(await requests(page, 'member_payment/alipay_native_pay')).toHaveLength(0)
})

test('the end of a payment outside leads to what was paid, and back does not return to it', async ({ page }) => {
  // The attach value decides where the buyer goes. "constructor" is a name that every plain
  // JavaScript object inherits, so it checks that an unknown value leads to the order list even if
  // it happens to be such a name.
  for (const [address, notice, title] of [
    ['payResult?attach=v', /^支付操作完成！/, '兑码订单'],
    ['payResultFailed?attach=constructor', /^Sorry，支付未完成或失败！$/, '订单列表'],
  ] as const) {
    await page.goto(`/m/pages/main/buy/${address}`)
    await expect(page.getByRole('alertdialog').getByText(notice)).toBeVisible()
    await button(page, '确定').tap()
    await expect(page.getByRole('heading', { level: 1, name: title })).toBeVisible()
    // One step back must leave the target page without landing on the result page, so that page
    // may not stay in the history.
    await button(page, '返回').tap()
    await expect(page.getByRole('heading', { level: 1, name: '支付结果' })).toBeHidden()
    await expect(page.getByRole('heading', { level: 1, name: title })).toBeHidden()
  }
  await page.goto('/m/pages/main/buy/payResult?attach=p')
  await button(page, '确定').tap()
  await expect(page).toHaveURL(/pages\/my\/pdrlist$/)
})

test('a recharge is paid like an order', async ({ page }) => {
  await page.goto('/m/pages/dev/samples')
  await button(page, '充值支付').tap()
  await expect(paySheet(page).getByText('200.00')).toBeVisible()
  await button(page, '确认支付').tap()
  await button(page, '支付成功').tap()
  await expect(says(page, '充值支付成功')).toBeVisible()
  await button(page, '确定').tap()
  // The same recharge is tried again after it was paid, and is refused.
  await button(page, '充值支付').tap()
  await expect(page.getByText('充值单已支付')).toBeVisible()
})
