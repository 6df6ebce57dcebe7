/*
 * Drives the checkouts for goods and for redeem codes to check that the buyer gets what he sees,
 * ordered once. A test opens a checkout by its URL or from a goods page, makes choices, bends a
 * reply with fault, hold or a route, and taps submit. The result is read on the screen and,
 * through newOrders and requests, in the sandbox; orders and requests are counted apart, as one
 * request can make two orders. Goods are loaded with buy_step1 and ordered with buy_step2, redeem
 * codes with buy_step2 and buy_step3 of another app.
 */
import { button, expect, newOrders, openAsMember, paySheet, test, type Page } from './road'
import { fault, hold, requests, sandboxState, signIn } from './sandbox'

test.beforeEach(async ({ page }) => {
  await page.goto('/m/pages/web/scan')
  await signIn(page)
})

const submit = (page: Page) => page.getByRole('button', { name: '提交订单' })
/**
 * A name given as a string matches as a part, so the label finds the row whatever address stands
 * behind it. Returns as soon as the address is tapped, without waiting for new totals; the test
 * with a held reply builds on that.
 */
async function chooseAddress(page: Page, place: string): Promise<void> {
  await page.getByRole('button', { name: '收货人：' }).click()
  await page.getByRole('radio', { name: place }).click()
}

test('goods of two stores with vouchers and a message become orders, once, however often the button is tapped', async ({ page }) => {
  // The key is stored as JSON, so it is parsed to lose its quotes before it goes into a form. The
  // cart is then filled by direct requests, without the goods pages.
  const key = await page.evaluate(() => JSON.parse(localStorage.getItem('key')!) as string)
  for (const goods_id of [101, 1401]) {
    await page.request.post('/mo_bile/index.php?app=member_cart&zeb=cart_add', { form: { key, goods_id, quantity: 2 } })
  }
  const { cart } = await sandboxState(page)
  await page.goto(`/m/pages/main/buy/buystep?ifcart=1&cartId=${cart.map((line) => `${line.id}|${line.quantity}`).join()}`)

  // 2 × 580 less 30 for a full order and 20 for the voucher; 2 × 39 less 5.
  const nursery = page.getByRole('region', { name: '青禾苗圃' })
  await expect(nursery).toContainText('节省20.00元')
  await expect(nursery).toContainText('本店合计:1110.00元')
  await expect(page.getByText('合计总金额：￥1183.00')).toBeVisible()
  await nursery.getByPlaceholder('店铺订单留言').fill('周末送,谢谢|张园')
  await page.getByRole('switch', { name: '平台红包' }).click()
  // 1110 + 73 = 1183, and the platform's packet takes 10 more. The orders below count in
  // hundredths, 110000 + 7300 = 117300, so the whole packet came off the first store's order.
  await expect(page.getByText('合计总金额：￥1173.00')).toBeVisible()

  // The delay keeps the request travelling while the second click of the double click lands. That
  // click must add nothing: one request, from which two orders come, one for each store.
  await fault(page, { action: 'member_buy/buy_step2', kind: 'slow', milliseconds: 600 })
  await submit(page).dblclick()
  await expect(paySheet(page)).toContainText('1173.00')
  expect(await newOrders(page)).toMatchObject([
    { storeId: 1, total: 110000, message: '周末送，谢谢｜张园', receiver: { name: '张园' } },
    { storeId: 2, total: 7300, message: '' },
  ])
  expect(await requests(page, 'member_buy/buy_step2')).toHaveLength(1)
  expect((await sandboxState(page)).cart).toEqual([])
})

test('a key that has expired at the submit is renewed, and the order sent once', async ({ page }) => {
  await page.goto('/m/pages/main/buy/buystep?goodsId=101&buynum=1')
  await expect(page.getByText('本店合计')).toBeVisible()
  // Orders are counted here and not requests, because the submit has to be repeated with the
  // renewed key.
  await fault(page, { action: 'member_buy/buy_step2', kind: 'expire' })
  await submit(page).click()
  await expect(paySheet(page)).toBeVisible()
  expect(await newOrders(page)).toHaveLength(1)
})

test('who leaves while the order is being sent learns that it exists', async ({ page }) => {
  await page.goto('/m/pages/main/buy/buystep?goodsId=101&buynum=1')
  const reply = await hold(page, 'member_buy/buy_step2')
  // The wait begins before the tap, or a quick request could be missed. The buyer goes back after
  // it has left but before the reply, so the notice has to appear on another page.
  const sent = page.waitForRequest(/buy_step2/)
  await submit(page).click()
  await sent
  await page.goBack()
  await expect(submit(page)).toHaveCount(0)
  reply()
  await expect(page.getByText('订单已提交')).toBeVisible()
  await page.getByRole('button', { name: '查看订单' }).click()
  await expect(page).toHaveURL(/\/pages\/my\/orderlist$/)
})

test('who orders the same for another outlet while the first order travels pays what he sees', async ({ page }) => {
  const outlets = page.getByRole('dialog', { name: '使用自提门店' })
  const collectAt = async (place: string) => {
    await page.getByRole('link', { name: new RegExp(`在.*${place}`) }).click()
    await outlets.getByRole('button', { name: '确定' }).click()
    await submit(page).click()
  }
  await page.goto('/m/pages/main/item?goodsid=1401')
  // Holds just the first submit. The buyer goes back and submits for another outlet while it
  // travels; then the news of the first order comes in between, and the second needs a new tap.
  const reply = await hold(page, 'member_buy/buy_step2', 1)
  const sent = page.waitForRequest(/buy_step2/)
  await page.getByRole('button', { name: '查看所在地门店地址' }).click()
  await collectAt('张江')
  await sent
  await page.goBack()
  await collectAt('西湖')
  reply()
  await page.getByRole('alertdialog').filter({ hasText: '订单已提交' }).getByRole('button', { name: '知道了' }).click()
  await page.getByRole('button', { name: '再次提交' }).click()
  // 39.00 is the price of one order, where paying for both would take 78.00. The first eight
  // characters of an address are enough to tell the outlets apart: six letters and the two signs
  // of the place.
  await expect(paySheet(page)).toContainText('39.00')
  expect((await newOrders(page)).map(({ receiver }) => receiver.address.slice(0, 8))).toEqual(['Arbena张江', 'Arbena西湖'])
})

test('who skips the wait for a slow reply learns what has become of the order', async ({ page }) => {
  const reply = await hold(page, 'member_buy/buy_step2')
  await page.goto('/m/pages/main/buy/buystep?goodsId=101&buynum=1')
  await submit(page).click()
  const skip = page.getByRole('button', { name: '跳过' })
  // A second tap right after the first belongs to it.
  await expect(async () => {
    // The short timeout lets a swallowed tap be repeated after half a second, until the skip
    // button shows.
    await submit(page).click()
    await expect(skip).toBeVisible({ timeout: 500 })
  }).toPass()
  await skip.click()
  await expect(page).toHaveURL(/\/pages\/my\/orderlist$/)
  // This other order shows that the list is there while the new one is still held. The new one
  // costs 580 less 30 and 20, so 530.00, and must be listed once the buyer follows the late
  // notice.
  await expect(page.getByRole('button', { name: '订单支付 (￥78.00)' })).toBeVisible()

  reply()
  await expect(page.getByText('订单已提交')).toBeVisible()
  await page.getByRole('button', { name: '查看订单' }).click()
  await expect(page.getByRole('button', { name: '订单支付 (￥530.00)' })).toBeVisible()
})

test('a client that was closed after the submit shows the orders, not the same checkout again', async ({ page, context }) => {
  await page.goto('/m/pages/main/buy/buystep?goodsId=101&buynum=1')
  await submit(page).click()
  await expect(paySheet(page)).toBeVisible()

  // Something is ordered in a second tab meanwhile.
  const other = await context.newPage()
  // Both tabs belong to one context and share its localStorage, so this order comes after the one
  // the first tab has to remember. The reload must still know that its checkout is done: two
  // requests in all, one from each tab.
  await other.goto('/m/pages/main/buy/buystep?goodsId=1401&buynum=1')
  await submit(other).click()
  await expect(paySheet(other)).toBeVisible()

  await page.reload()
  await expect(page).toHaveURL(/\/pages\/my\/orderlist$/)
  expect(await requests(page, 'member_buy/buy_step2')).toHaveLength(2)
})

test('a client that was closed before the reply came sends no second order', async ({ page }) => {
  await page.goto('/m/pages/main/buy/buystep?goodsId=101&buynum=1')
  await fault(page, { action: 'member_buy/buy_step2', kind: 'slow', milliseconds: 5000 })
  await submit(page).click()
  // The reload has to wait until the sandbox has the request, or there might be no order for the
  // page to warn about.
  await expect.poll(async () => (await requests(page, 'member_buy/buy_step2')).length).toBe(1)
  await page.reload()
  await expect(page.getByRole('alertdialog')).toContainText('订单可能已经提交')
  await expect(page).toHaveURL(/\/pages\/my\/orderlist$/)
  // It arrives after the list, which is to show it to who has been told to look.
  await expect(page.getByRole('article').first()).toBeVisible()
  // The order must exist before the dialog is confirmed, so that the list shown afterwards can
  // hold it.
  await expect.poll(async () => (await newOrders(page)).length).toBe(1)
  await button(page, '确定').click()
  const [order] = await newOrders(page)
  await expect(page.getByRole('article', { name: `订单 ${order!.number}` })).toBeVisible()
})

test('a checkout that could not be loaded can be asked for again', async ({ page }) => {
  for (const [action, goods] of [
    ['member_buy/buy_step1', 'buystep?goodsId=101&buynum=1'],
    ['member_vr_buy/buy_step2', 'vrbuystep?goodsId=501&quantity=2'],
  ] as const) {
    // Set before the page opens, so that the first load gets the garbage. It is used up by that
    // load, and the reload button gets a proper reply.
    await fault(page, { action, kind: 'garbage' })
    await page.goto(`/m/pages/main/buy/${goods}`)
    await expect(page.getByText('订单信息加载失败')).toBeVisible()
    await expect(submit(page)).toBeHidden()
    await page.getByRole('button', { name: '重新加载' }).click()
    await expect(submit(page)).toBeVisible()
  }
})

test('a reload keeps what was typed and chosen, and confirms it anew', async ({ page }) => {
  await page.goto('/m/pages/main/buy/buystep?goodsId=1401&buynum=6')
  const row = (name: string) => page.getByRole('button', { name })
  const packet = page.getByRole('switch', { name: '平台红包' })
  await chooseAddress(page, '上海市')
  await page.getByPlaceholder('店铺订单留言').fill('请上午送到')
  await packet.click()
  await row('支付方式').click()
  await page.getByRole('radio', { name: '货到付款' }).click()
  await row('希望配送日期').click()
  await page.getByRole('radiogroup', { name: '希望配送时间' }).getByRole('radio').last().click()
  await row('发票信息').click()
  await page.getByRole('radio', { name: '需要并填写发票信息' }).click()
  // The pattern passes over the entry for a new invoice, whose name begins with 新增, and takes the
  // first saved one.
  await page.getByRole('radiogroup', { name: '发票信息' }).getByRole('radio', { name: /^(?!新增)/ }).first().click()
  await page.getByRole('dialog', { name: '发票管理' }).getByRole('button', { name: '确定' }).click()
  await expect(row('发票信息')).not.toContainText('不需要发票')
  const [date, invoice] = [await row('希望配送日期').innerText(), await row('发票信息').innerText()]

  await page.reload()
  await expect(row('收货人：')).toContainText('上海市')
  await expect(page.getByPlaceholder('店铺订单留言')).toHaveValue('请上午送到')
  await expect(packet).toBeChecked()
  await expect(row('支付方式')).toContainText('货到付款')
  expect([await row('希望配送日期').innerText(), await row('发票信息').innerText()]).toEqual([date, invoice])
  // Showing the restored address is not enough: the latest buy_step1 must also have asked with its
  // id, or the totals could belong to another address.
  expect((await requests(page, 'member_buy/buy_step1')).at(-1)?.fields.address_id).toBe('2')

  const company = page.getByPlaceholder('输入单位或企业名称')
  const writeNew = async () => {
    await row('发票信息').click()
    await page.getByRole('radio', { name: '新增发票内容' }).click()
  }
  await writeNew()
  await page.getByRole('radio', { name: '企业' }).click()
  await company.fill('青山园林')
  // Reloaded without a tap on confirm, so even an unfinished invoice has to be kept.
  await page.reload()
  await writeNew()
  await expect(company).toHaveValue('青山园林')
})

test('a refused order is confirmed anew and can be sent again', async ({ page }) => {
  await page.goto('/m/pages/main/buy/buystep?goodsId=101&buynum=1')
  await fault(page, { action: 'member_buy/buy_step2', kind: 'refuse', text: '库存不足，请稍后再试' })
  await submit(page).click()
  const refusal = page.getByRole('alertdialog', { name: '库存不足，请稍后再试' })
  await refusal.getByRole('button').click()
  // After the refusal the page asks buy_step1 a second time. The poll gives that request time to
  // leave, so the next submit comes after it.
  await expect.poll(async () => (await requests(page, 'member_buy/buy_step1')).length).toBe(2)
  await submit(page).click()
  await expect(paySheet(page)).toBeVisible()
  expect(await newOrders(page)).toHaveLength(1)
})

for (const [kind, goods, orders] of [
  ['goods', 'buystep?goodsId=101&buynum=1', '/pages/my/orderlist'],
  ['redeem codes', 'vrbuystep?goodsId=501&quantity=2', '/pages/my/vrorderlist'],
] as const) {
  test(`an order of ${kind} whose reply got lost is not sent again`, async ({ page }) => {
    await page.goto(`/m/pages/main/buy/${goods}`)
    await expect(page.getByText('本店合计')).toBeVisible()
    const action = kind === 'goods' ? 'member_buy/buy_step2' : 'member_vr_buy/buy_step3'
    await fault(page, { action, kind: 'unanswered' })
    await submit(page).click()
    const word = page.getByRole('alertdialog', { name: '提示' })
    await expect(word).toContainText('没有收到回复，订单可能已经提交')
    await word.getByRole('button', { name: '知道了' }).click()
    // The next dialog has the same name, so the locator could still find the old one if that were
    // not gone first. The second submit sends nothing and offers the order list instead.
    await expect(word).toHaveCount(0)
    await submit(page).click()
    await word.getByRole('button', { name: '查看订单' }).click()
    await expect(page).toHaveURL(new RegExp(`${orders}$`))
    expect(await newOrders(page)).toHaveLength(1)
    expect(await requests(page, action)).toHaveLength(1)
  })
}

test('the order goes to the address chosen last, however slow the replies are', async ({ page }) => {
  await page.goto('/m/pages/main/buy/buystep?goodsId=101&buynum=1')
  await expect(page.getByText('本店合计')).toBeVisible()
  // Set after the first load, which would otherwise use up the single hold. The reply for address
  // 4 is held while address 2 is chosen, so it comes in late, and lateReply makes sure that it has
  // arrived before the submit.
  const reply = await hold(page, 'member_buy/buy_step1', 1)
  const lateReply = page.waitForEvent('requestfinished', (request) => Boolean(request.postData()?.includes('address_id=4')))
  await chooseAddress(page, '拉萨市')
  await chooseAddress(page, '上海市')
  reply()
  await lateReply
  await submit(page).click()
  await expect(paySheet(page)).toBeVisible()
  const orders = await newOrders(page)
  expect(orders).toHaveLength(1)
  expect(orders[0]!.receiver.address).toContain('上海市')
})

test('goods that cannot be sent to an address are named, and nothing can be ordered until another is chosen', async ({ page }) => {
  await page.goto('/m/pages/main/buy/buystep?goodsId=101&buynum=1')
  await chooseAddress(page, '拉萨市')
  await expect(page.getByText('该商品不在配送范围')).toBeVisible()
  // This tap must do nothing. The requests are counted after another address has been chosen, so a
  // submit that was merely put off until then would show as well.
  await submit(page).click()
  await chooseAddress(page, '杭州市')
  await expect(page.getByText('该商品不在配送范围')).toBeHidden()
  expect(await requests(page, 'member_buy/buy_step2')).toHaveLength(0)
})

test('a checkout that was left decides nothing for the next one', async ({ page }) => {
  const outlets = page.getByRole('dialog', { name: '使用自提门店' })
  const collect = page.getByRole('link', { name: '到店自提' })
  await page.goto('/m/pages/main/item?goodsid=1401')
  await collect.click()
  await outlets.getByPlaceholder('收货人姓名').fill('王林')
  await outlets.getByRole('button', { name: '确定' }).click()
  // The name and the way of delivery are changed, then the checkout is left. The next one must
  // start with the member's own name and with pickup again.
  await page.getByRole('button', { name: '配送方式' }).click()
  await page.getByRole('radio', { name: '快递到家' }).click()
  await expect(page.getByText('收货地址：')).toBeVisible()
  await page.goBack()
  await collect.click()
  await expect(outlets.getByPlaceholder('收货人姓名')).toHaveValue('张园')
  await outlets.getByRole('button', { name: '确定' }).click()
  await submit(page).click()
  await expect(paySheet(page)).toBeVisible()
  expect((await newOrders(page))[0]!.receiver).toMatchObject({ name: '张园', address: expect.stringContaining('自提点') })
})

test('goods are picked up at an outlet and paid there, with an invoice for a company', async ({ page }) => {
  await page.goto('/m/pages/main/buy/buystep?goodsId=1401&buynum=1&ifchain=1&chainId=3')
  const outlets = page.getByRole('dialog', { name: '使用自提门店' })
  await expect(outlets.getByPlaceholder('收货人姓名')).toHaveValue('张园')
  await expect(outlets.getByPlaceholder('收货人手机号码')).toHaveValue('13800000001')
  await outlets.getByPlaceholder('收货人姓名').fill('王林')
  await outlets.getByPlaceholder('收货人手机号码').fill('13900000000')
  // Searched for elsewhere, the one that he came for stays.
  await outlets.getByRole('button', { name: '地区选择' }).click()
  // Two dialogs are open, both with a confirm button; the last one in the page belongs to the
  // choice of region.
  await page.getByRole('button', { name: '确定' }).last().click()
  await expect(outlets.getByRole('radio', { checked: true })).toHaveCount(1)
  await outlets.getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: '支付方式' }).click()
  await page.getByRole('radio', { name: '门店支付' }).click()

  await page.getByRole('button', { name: '发票信息' }).click()
  const invoices = page.getByRole('dialog', { name: '发票管理' })
  await fault(page, { action: 'member_invoice/invoice_content_list', kind: 'refuse', text: '系统繁忙' })
  await invoices.getByRole('radio', { name: '需要并填写发票信息' }).click()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await invoices.getByRole('radio', { name: '企业' }).click()
  await invoices.getByPlaceholder('输入单位或企业名称').fill('青山园林')
  await invoices.getByPlaceholder('输入纳税人识别号').fill('9133X')
  // The contents were refused above, so this tap does not finish the invoice: the panel stays, now
  // with 明细 chosen. The next tap meets a refused save, and what was typed must be kept for the
  // third.
  await invoices.getByRole('button', { name: '确定' }).click()
  await expect(invoices.getByRole('combobox', { name: '发票内容' })).toHaveValue('明细')
  await fault(page, { action: 'member_invoice/invoice_add', kind: 'refuse', text: '保存失败' })
  await invoices.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('保存失败')).toBeVisible()
  await invoices.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('button', { name: '发票信息' })).toContainText('青山园林 9133X 明细')

  await submit(page).click()
  await expect(page).toHaveURL(/\/pages\/my\/orderlist$/)
  expect(await newOrders(page)).toMatchObject([{ payWay: 'chain', invoiceId: 3, receiver: { name: '王林', phone: '13900000000' } }])
})

test('what is paid on delivery is not ordered for another amount than the one in sight', async ({ page }) => {
  // The clock has to be replaced before the page loads, so that its times and timers follow
  // fastForward.
  await page.clock.install()
  await page.goto('/m/pages/main/buy/buystep?goodsId=1401&buynum=1')
  await page.getByRole('button', { name: '支付方式' }).click()
  await page.getByRole('radio', { name: '货到付款' }).click()
  await expect(page.getByText('合计总金额：￥39.00')).toBeVisible()
  await page.route('**/*zeb=buy_step1*', async (route) => {
    const response = await route.fetch()
    const reply = (await response.json()) as { datas: { store_final_total_list: object } }
    // The goods belong to store 2, whose total is raised in an otherwise genuine reply. The first
    // submit then shows 45.00 and orders nothing; the second, with the new sum in sight, orders.
    reply.datas.store_final_total_list = { 2: '45.00' }
    await route.fulfill({ response, json: reply })
  })
  await page.clock.fastForward(31_000)
  await submit(page).click()
  await expect(page.getByText('订单信息已变化，请核对后再提交')).toBeVisible()
  await expect(page.getByText('合计总金额：￥45.00')).toBeVisible()
  expect(await newOrders(page)).toEqual([])
  await submit(page).click()
  await expect(page).toHaveURL(/\/pages\/my\/orderlist$/)
  expect(await newOrders(page)).toHaveLength(1)
})

test('an address that another phone has changed is seen before anything goes there', async ({ page, newPhone }) => {
  await page.clock.install()
  await page.goto('/m/pages/main/buy/buystep?goodsId=101&buynum=1')
  await expect(page.getByText('西溪花园9幢101室')).toBeVisible()
  const other = await newPhone()
  await openAsMember(other, '/m/pages/my/addressadd?id=1')
  await expect(other.getByLabel('详细地址：')).toHaveValue('西溪花园9幢101室')
  await other.getByLabel('详细地址：').fill('文三路5号')
  await button(other, '提交').tap()
  // Leaving the form tells that the change has been saved, so the first phone can meet it. No
  // price is altered here, so the page has to notice the address itself.
  await expect(other).toHaveURL(/pages\/index$/)

  await page.clock.fastForward(31_000)
  await submit(page).click()
  await expect(page.getByText('订单信息已变化，请核对后再提交')).toBeVisible()
  await expect(page.getByText('文三路5号')).toBeVisible()
  expect(await newOrders(page)).toEqual([])
  await submit(page).click()
  await expect(paySheet(page)).toBeVisible()
})

test('who came for an outlet can have the goods sent home', async ({ page }) => {
  await page.goto('/m/pages/main/buy/buystep?goodsId=101&buynum=1&ifchain=1&chainId=3')
  await page.getByRole('button', { name: '配送方式' }).click()
  await page.getByRole('radio', { name: '快递到家' }).click()
  await expect(page.getByText('收货地址：')).toBeVisible()
})

test('F-code goods are sold to who knows the code', async ({ page }) => {
  await page.goto('/m/pages/main/buy/buystep?goodsId=901&buynum=1')
  const panel = page.getByRole('dialog', { name: 'F码' })
  await panel.getByRole('textbox').fill('WRONG')
  await panel.getByRole('button', { name: '提交验证' }).click()
  await page.getByRole('alertdialog').getByRole('button').click()
  await panel.getByRole('textbox').fill('GARDEN2024')
  await panel.getByRole('button', { name: '提交验证' }).click()
  await expect(panel).toBeHidden()

  // Somebody else is faster: another code can be entered.
  await fault(page, { action: 'member_buy/buy_step2', kind: 'refuse', text: 'F码无效' })
  // The first fault refuses the order, this one a check of the code. The code typed afterwards is
  // accepted, so the refusal has been used up by a check before it.
  await fault(page, { action: 'member_buy/check_fcode', kind: 'refuse', text: 'F码无效或已被使用' })
  await submit(page).click()
  await page.getByRole('alertdialog', { name: 'F码无效' }).getByRole('button').click()
  await panel.getByRole('textbox').fill('GARDEN2024')
  await panel.getByRole('button', { name: '提交验证' }).click()
  await expect(panel).toBeHidden()
  await submit(page).click()
  await expect(paySheet(page)).toBeVisible()
})

test('redeem codes are ordered once for the phone that was typed', async ({ page }) => {
  const phone = page.getByPlaceholder('输入接收者手机号')
  // What was typed for another purchase of the same isn't typed for this one.
  await page.goto('/m/pages/main/buy/vrbuystep?goodsId=501&quantity=1')
  await expect(phone).toHaveValue('13800000001')
  await phone.fill('19900000000')
  await page.goto('/m/pages/main/buy/vrbuystep?goodsId=501&quantity=2')
  await expect(phone).toHaveValue('13800000001')
  // Ten digits, one short of a mobile number, so the submit ends in a message. With eleven the
  // double tap must still make a single order, of 256.00 for two codes.
  await phone.fill('1991234567')
  await submit(page).click()
  await expect(page.getByText('请填写正确的手机号码')).toBeVisible()
  await phone.fill('19912345678')
  await submit(page).dblclick()
  await expect(paySheet(page)).toContainText('256.00')
  expect(await newOrders(page)).toMatchObject([{ total: 25600, receiver: { phone: '19912345678' } }])
  // Going back from the pay sheet must not lead to the finished checkout, from where it could be
  // sent again.
  await page.goBack()
  await expect(page).toHaveURL(/\/pages\/my\/vrorderlist$/)
})

test('redeem codes whose price has changed are not ordered before the new price is shown', async ({ page }) => {
  await page.goto('/m/pages/main/buy/vrbuystep?goodsId=501&quantity=2')
  await expect(page.getByText('合计总金额：￥256.00')).toBeVisible()
  // For redeem codes buy_step2 is the request that loads the checkout. The route is set after the
  // first load, so 256.00 is seen first, and 300.00 once the refusal makes the page load anew.
  await page.route('**/*zeb=buy_step2*', async (route) => {
    const response = await route.fetch()
    const reply = (await response.json()) as { datas: { goods_info: object } }
    Object.assign(reply.datas.goods_info, { goods_total: '300' })
    await route.fulfill({ response, json: reply })
  })
  await fault(page, { action: 'member_vr_buy/buy_step3', kind: 'refuse', text: '价格已变化' })
  await submit(page).click()
  await expect(page.getByText('价格已变化')).toBeVisible()
  await expect(page.getByText('合计总金额：￥300.00')).toBeVisible()
})
