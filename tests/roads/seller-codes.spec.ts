/*
 * Drives a store's work with redeem codes: checking them, reading settlements and cancelling
 * unpaid orders. The true codes come from the back end's state through `codesOf`, and `type` and
 * `scan` both fill the display that 提交验证 sends. Much of it is about checks that took effect
 * without a reply, where the page has to find out by reading orders how they ended. The log of
 * requests then tells whether anything was sent twice.
 */
import QRCode from 'qrcode'
import { button, chooseFile, doubleTap, expect, openAsMember, openAsSeller, orderCard, test, type Page } from './road'
import { fault, hold, requests, sandboxState } from './sandbox'

const store = '园丁之家'
/**
 * Goes past the pages, since the store's own view of an order shows its codes masked. An id that
 * no order has makes this throw.
 */
const codesOf = async (page: Page, order: number) => (await sandboxState(page)).orders.find(({ id }) => id === order)!.codes.map(({ code }) => code)

async function type(page: Page, code: string): Promise<void> {
  // The taps are awaited one by one, so the digits arrive in their order.
  for (const digit of code) await button(page, digit).tap()
}
async function scan(page: Page, text: string): Promise<void> {
  await button(page, '扫一扫').tap()
  // The QR code is drawn in memory and handed over as a picture from the album, so any text can be
  // scanned without a camera.
  await chooseFile(button(page, '从相册选择'), { name: 'code.png', mimeType: 'image/png', buffer: await QRCode.toBuffer(text, { width: 400 }) })
}

test('a store checks codes that were typed or scanned, each once; the buyer sees them used', async ({ page }) => {
  // Each digit is a tap.
  test.slow()
  await openAsSeller(page, '/m/pages/seller/vrchange', store)
  const [first, second] = await codesOf(page, 7)
  const shown = page.getByRole('status').first()
  const confirm = () => button(page, '确定').tap()

  await type(page, '1234567')
  await button(page, '提交验证').tap()
  await expect(page.getByText('兑换码不正确或重复点击')).toBeVisible()
  await confirm()
  await type(page, '89')
  await button(page, '后退').tap()
  // The refusal left the seven digits standing: 1234567 and 89 make nine, and one step back leaves
  // 12345678.
  await expect(shown).toHaveText('12345678')
  await button(page, '提交验证').tap()
  await expect(page.getByText('兑换码不存在')).toBeVisible()
  await confirm()

  await button(page, '清除').tap()
  await type(page, first!)
  await doubleTap(button(page, '提交验证'))
  await expect(page.getByText('兑换码验证成功')).toBeVisible()
  await confirm()
  await expect(page.getByRole('article')).toContainText(`验证码：${first}`)

  await scan(page, 'https://example.com/1')
  await expect(page.getByRole('alertdialog', { name: '不支持类型' })).toContainText('扫码结果:https://example.com/1')
  await confirm()
  // A scan that is no code leaves the display as it was.
  await expect(shown).toHaveText(first!)
  // The next buyer's code doesn't begin with it.
  await type(page, '5')
  await expect(shown).toHaveText('5')
  await scan(page, second!)
  // A scanned code replaces what stands there. It isn't added to the 5.
  await expect(shown).toHaveText(second!)

  // The code is used, though no reply says so, and the page is loaded again meanwhile.
  await fault(page, { action: 'seller_vr_order/exchange', kind: 'unanswered' })
  // The page reads the order to learn how the check ended. Holding that request keeps the question
  // open until the page has been loaded again.
  const release = await hold(page, 'seller_vr_order/order_info')
  await button(page, '提交验证').tap()
  await expect(page.getByText('没有收到回复，正在确认…')).toBeVisible()
  await page.reload()
  release()
  // The success is told after the reload, so the open check must have been remembered beyond the
  // life of the page.
  await expect(page.getByRole('alertdialog').getByText('兑换码验证成功')).toBeVisible()
  await confirm()
  await expect(page.getByRole('article')).toContainText(`验证码：${second}`)
  // The seven digits were never sent, the double tap sent the first code once, and the reload
  // didn't send the second one again.
  expect((await requests(page, 'seller_vr_order/exchange')).map(({ fields }) => fields.vr_code)).toEqual(['12345678', first, second])

  // Nobody gets anything for it a second time.
  await button(page, '提交验证').tap()
  await expect(page.getByText('该兑换码已使用')).toBeVisible()
  await confirm()

  await openAsMember(page, '/m/pages/my/vrorderinfo?orderId=7')
  // Both codes of the order have been used up, so the buyer sees the mark twice.
  await expect(page.getByText('失效')).toHaveCount(2)
})

test('a code checked without a reply is told as checked where the client is opened anew, and nowhere else', async ({ page, context }) => {
  test.slow()
  await openAsSeller(page, '/m/pages/seller/vrchange', store)
  const [code] = await codesOf(page, 7)
  const check = async (tab: Page) => {
    await type(tab, code!)
    await button(tab, '提交验证').tap()
  }
  await fault(page, { action: 'seller_vr_order/exchange', kind: 'unanswered' })
  // The release function is dropped on purpose: this page can't get at the order list before it is
  // closed. The hold belongs to this page alone, so the tabs opened later read the list freely.
  await hold(page, 'seller_vr_order/order_list')
  await check(page)
  await expect(page.getByText('没有收到回复，正在确认…')).toBeVisible()

  // Both tabs belong to the same browser context and so share the storage, and with it what the
  // first page left there.
  const [tab, other] = [await context.newPage(), await context.newPage()]
  await page.close()
  await tab.goto('/m/pages/seller/vrchange')
  await other.goto('/m/pages/seller/vrchange')
  await check(tab)
  // The back end has already used the code for the closed page. This tab sends the same code and
  // must tell it as a success, for the store never heard of one.
  await expect(tab.getByText('兑换码验证成功')).toBeVisible()
  await button(tab, '确定').tap()
  await expect(tab.getByRole('article')).toContainText(`验证码：${code}`)

  await fault(other, { action: 'seller_vr_order/exchange', kind: 'lost' })
  await check(other)
  // The outcome has been told in the other tab by now, so here the same code is simply a used one.
  await expect(other.getByText('该兑换码已使用')).toBeVisible()
})

test('where nobody can tell how a check ended, a used code may be this very one', async ({ page }) => {
  test.slow()
  await openAsSeller(page, '/m/pages/seller/vrchange', store)
  const [code] = await codesOf(page, 7)
  await fault(page, { action: 'seller_vr_order/exchange', kind: 'unanswered' })
  // So many refusals outlast the page's attempts, and the outcome stays unknown.
  await fault(page, { action: 'seller_vr_order/order_info', kind: 'refuse', times: 99 })
  await type(page, code!)
  await button(page, '提交验证').tap()
  // The page keeps asking for a while before it gives up, hence the long timeout for this button.
  await button(page, '知道了').tap({ timeout: 40_000 })
  await button(page, '提交验证').tap()
  await button(page, '重新提交').tap()
  await expect(page.getByText('该兑换码已使用。刚才的验证没有收到回复，可能就是那一次')).toBeVisible()
  const read = (await requests(page, 'seller_vr_order/order_info')).map(({ fields }) => fields.order_id)
  // No order may be read twice over both checks. Reads of 7, 8 and 7 would give a set of two for a
  // list of three, and fail.
  expect(new Set(read).size).toBe(read.length)
})

test('settlements arrive page by page, for goods and for codes', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/index', store)
  await page.getByRole('link', { name: '结算管理' }).tap()
  const rows = page.getByRole('row')
  // The head of the table is a row too: 21 rows are 20 settlements, and the 31 further down are
  // 30. That is also why the first settlement is `nth(1)`.
  await expect(rows).toHaveCount(21)
  const first = await rows.nth(1).textContent()
  await fault(page, { action: 'seller_bill/list', kind: 'refuse', text: '结算系统维护中' })
  await rows.last().scrollIntoViewIfNeeded()
  await page.mouse.wheel(0, 5000)
  await page.getByText('结算单加载失败，点击重试').tap()
  await expect(rows).toHaveCount(31)
  await rows.last().getByRole('cell').last().scrollIntoViewIfNeeded()

  await page.goBack()
  await page.getByRole('link', { name: '兑码结算' }).tap()
  await expect(rows).toHaveCount(21)
  // Equal counts would not show that the second list is another one, so its first row is compared
  // with that of the goods.
  expect(await rows.nth(1).textContent()).not.toBe(first)
})

test('a store cancels unpaid orders of codes from the list and from their own page, and never reads whole codes', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/vrorder', store)
  const order = (id: number) => orderCard(page, id)
  const dialog = page.getByRole('dialog', { name: '操作订单' })
  const [first] = await codesOf(page, 7)

  await order(7).getByRole('link').tap()
  await expect(page.getByText(`${first!.slice(0, 9)}***`)).toBeVisible()
  // The masked text is awaited first. Before the order has loaded, the whole code would be absent
  // in any case.
  await expect(page.getByText(first!)).toBeHidden()
  await expect(button(page, '取消订单').locator('visible=true')).toHaveCount(0)
  await page.goBack()

  // The order is cancelled, though no reply says so.
  await fault(page, { action: 'seller_vr_order/order_cancel', kind: 'unanswered' })
  await order(8).getByRole('button', { name: '取消订单' }).tap()
  await dialog.getByRole('radio', { name: '买家主动要求' }).tap()
  await dialog.getByRole('button', { name: '确定' }).tap()
  await expect(order(8)).toContainText('已取消')
  // Without a reply the page must still find the order cancelled, and then offer nothing more to
  // do with it.
  await expect(order(8).getByRole('button')).toHaveCount(0)

  await order(80).getByRole('link').tap()
  await button(page, '取消订单').locator('visible=true').tap()
  await dialog.getByRole('radio', { name: '其他原因' }).tap()
  await dialog.getByRole('textbox').fill('课程取消')
  await dialog.getByRole('button', { name: '确定' }).tap()
  await expect(page.getByText('已取消').locator('visible=true')).toHaveCount(1)
  await expect(button(page, '取消订单').locator('visible=true')).toHaveCount(0)
  // A reason typed by hand is put in brackets behind the chosen one. Two entries also mean that
  // the unanswered cancellation was not sent again.
  expect((await requests(page, 'seller_vr_order/order_cancel')).map(({ fields }) => fields.reason)).toEqual(['买家主动要求', '其他原因(课程取消)'])

  await page.goBack()
  await page.getByRole('tab', { name: '已取消' }).tap()
  // Order 80 was cancelled on its own page, and the list has to know it. Seeing it first also
  // rules out that order 7 is absent merely because nothing has loaded.
  await expect(order(80)).toBeVisible()
  await expect(order(7)).toBeHidden()
})
