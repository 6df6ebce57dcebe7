/*
 * Follows a store's orders from price change and cancellation to sending, and then its carriers
 * and addresses. The tests arm a fault or hold a request first, tap afterwards, and finally check
 * both the screen and the requests that the sandbox has recorded, so that an action repeated by
 * mistake shows up as one request too many. A refused request changes nothing, while an unanswered
 * one is carried out without a reply. Second tabs and a colleague's phone supply the changes that
 * a page doesn't know of yet.
 */
import { button, doubleTap, expect, heading, openAsSeller, orderCard as order, test, type Page } from './road'
import { fault, hold, requests, sandboxState, sellerDoes, signIn } from './sandbox'

// Long ways take their time.
test.slow()

/** The first store's latest order in a state. */
async function latest(page: Page, wanted: string) {
  const { orders } = await sandboxState(page)
  // Orders with codes are passed over. At least one order has to remain, since the result is used
  // without a check for undefined.
  const found = orders.filter(({ storeId, state, codes }) => storeId === 1 && state === wanted && !codes.length)
  // Sorting in place is harmless here, because filter has already made a new array. Descending by
  // time puts the latest first.
  return found.sort((one, other) => other.placedAt - one.placedAt)[0]!
}

test('a store cancels an order with a reason of its own; after a refusal the order and the reason stay', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/order?state=state_new')
  const { id } = await latest(page, 'new')
  const dialog = page.getByRole('dialog', { name: '操作订单' })
  const confirm = dialog.getByRole('button', { name: '确定' })

  await order(page, id).getByRole('button', { name: '取消订单' }).tap()
  // Confirming with no reason chosen has to end in a hint, with the order still in the list for
  // the next attempt.
  await confirm.tap()
  await expect(page.getByText('请选择退款原因或选择其他原因填写')).toBeVisible()
  await button(page, '我知道了').tap()

  // A fault is used up by one request, so it is armed right before the tap it is meant for.
  await fault(page, { action: 'seller_order/order_cancel', kind: 'refuse', text: '买家正在付款' })
  await order(page, id).getByRole('button', { name: '取消订单' }).tap()
  await dialog.getByRole('radio', { name: '其他原因' }).tap()
  await dialog.getByRole('textbox').fill('苗圃被水淹了')
  await confirm.tap()
  await expect(page.getByText('买家正在付款')).toBeVisible()
  await button(page, '我知道了').tap()

  await order(page, id).getByRole('button', { name: '取消订单' }).tap()
  await expect(dialog.getByRole('textbox')).toHaveValue('苗圃被水淹了')
  // The cancellation takes effect but no reply comes, so the page has to find out for itself that
  // the order has left this list.
  await fault(page, { action: 'seller_order/order_cancel', kind: 'unanswered' })
  await confirm.tap()
  await expect(order(page, id)).toBeHidden()
  // The refused attempt is recorded as well, hence the last entry. The chosen reason and the typed
  // text travel as one field.
  expect((await requests(page, 'seller_order/order_cancel')).at(-1)!.fields).toMatchObject({ order_id: String(id), reason: '其他原因(苗圃被水淹了)' })

  // Whoever taps the open tab again finds the top of its list.
  await page.getByRole('article').last().scrollIntoViewIfNeeded()
  // Without this check the one after the tap would also pass if the list had never been scrolled.
  await expect(page.getByRole('article').first()).not.toBeInViewport()
  await page.getByRole('tab', { selected: true }).tap()
  await expect(page.getByRole('article').first()).toBeInViewport()

  // The next order has reasons of its own.
  await page.getByRole('button', { name: '取消订单' }).first().tap()
  // The reason kept after the refusal belongs to that one order and must not be filled in for its
  // neighbour.
  await expect(dialog.getByRole('radio', { checked: true })).toHaveCount(0)
})

test('what a store takes off the price is taken off once, though no reply comes; the buyer sees it', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/order?state=state_new', 'Arbena自营')
  const id = 1
  const { lines } = (await sandboxState(page)).orders.find((one) => one.id === id)!
  const sheet = page.getByRole('dialog', { name: '修改价格' })
  await order(page, id).getByRole('button', { name: '修改价格' }).tap()
  await sheet.getByRole('textbox', { name: '运费' }).fill('12.5')
  await fault(page, { action: 'seller_order/order_modify_price', kind: 'refuse', text: '修改的金额不正确' })
  await button(page, '确认修改').tap()
  await expect(page.getByText('修改的金额不正确')).toBeVisible()
  await button(page, '确定').tap()

  await order(page, id).getByRole('button', { name: '修改价格' }).tap()
  // The refused freight is still there, so only the discount has to be added for the second
  // attempt.
  await expect(sheet.getByRole('textbox', { name: '运费' })).toHaveValue('12.5')
  await sheet.getByLabel(/优惠金额$/).first().fill('10.01')
  await fault(page, { action: 'seller_order/order_modify_price', kind: 'unanswered' })
  await button(page, '确认修改').tap()
  await expect(page.getByText('修改成功')).toBeVisible()
  // It was 78.00.
  const due = '80.49'
  await expect(order(page, id)).toContainText(`合计￥${due}(含运费￥12.50)`)
  await button(page, '确定').tap()
  const sent = await requests(page, 'seller_order/order_modify_price')
  // One refused and one unanswered request. Sending again after the missing reply would make it
  // three.
  expect(sent).toHaveLength(2)
  expect(sent[1]!.fields).toMatchObject({ shipping_fee: '12.5', [`goods_${lines[0]!.id}`]: '10.01' })

  await signIn(page)
  await page.goto('/m/pages/my/orderlist?state=state_new')
  await expect(order(page, id)).toContainText(due)
})

test('a second price change leaves the first one’s freight, whatever the cards show', async ({ page, newPhone }) => {
  const sheet = (at: Page) => at.getByRole('dialog', { name: '修改价格' })
  const freight = (at: Page) => sheet(at).getByRole('textbox', { name: '运费' })
  const edit = (at: Page) => order(at, 1).getByRole('button', { name: '修改价格' }).tap()
  await openAsSeller(page, '/m/pages/seller/order?state=state_new', 'Arbena自营')
  // The sheet is opened before the colleague changes anything, so it holds a freight of 0.00 that
  // is soon out of date.
  await edit(page)
  await expect(freight(page)).toHaveValue('0.00')

  const colleague = await newPhone()
  await openAsSeller(colleague, '/m/pages/seller/order?state=state_new', 'Arbena自营')
  await edit(colleague)
  await freight(colleague).fill('30')
  await button(colleague, '确认修改').tap()
  // 8e11 + 1 gives 800000000001, the number shown for the order with id 1.
  await expect(colleague.getByText(`订单${8e11 + 1}修改成功`)).toBeVisible()

  // Confirming the outdated sheet would put the freight back to 0.00, so it must be refused and
  // the sheet filled anew.
  await button(page, '确认修改').tap()
  await expect(page.getByText('订单金额已变化，请核对后再修改')).toBeVisible()
  await button(page, '确定').tap()
  await edit(page)
  await expect(freight(page)).toHaveValue('30.00')
  await sheet(page).getByLabel(/优惠金额$/).first().fill('1')
  await button(page, '确认修改').tap()
  await expect(page.getByText('修改成功')).toBeVisible()
  // The sandbox counts in hundredths: a freight of 30.00 is kept as 3000.
  expect((await sandboxState(page)).orders.find(({ id }) => id === 1)).toMatchObject({ freight: 3000 })

  // Whoever waits for news taps the tab again.
  await button(colleague, '确定').tap()
  // The colleague's card is still without the discount of 1, so its text has to change once the
  // tab loads the list again.
  const before = await order(colleague, 1).innerText()
  await colleague.getByRole('tab', { selected: true }).tap()
  await expect.poll(() => order(colleague, 1).innerText()).not.toBe(before)
})

test('an order is sent once from another address; its buyer follows the parcel', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/order?state=state_pay')
  await order(page, 2).getByRole('link', { name: '金桂' }).tap()
  await page.getByRole('link', { name: '设置发货' }).tap()
  await button(page, '确定发货').waitFor()
  await page.getByRole('radio', { name: '顺丰速运' }).tap()
  // Too short a number is stopped on the page: the count of requests further down finds only the
  // real sending.
  await page.getByLabel('物流单号').fill('SF')
  await button(page, '确定发货').tap()
  await expect(page.getByText('请填写物流单号在进行发货')).toBeVisible()
  await button(page, '确定').tap()
  await page.getByRole('textbox', { name: '物流单号' }).fill('SF1234567890')

  await page.getByRole('link', { name: '更换' }).tap()
  await button(page, '新增发货地址').tap()
  await page.getByLabel('发货人：').fill('老李')
  await page.getByLabel('手机号：').fill('13900000009')
  await page.getByLabel('详细地址：').fill('花园路8号')
  await page.getByRole('button', { name: '选择地区：' }).tap()
  await button(page, '确定').tap()
  await page.getByRole('switch', { name: '默认地址' }).tap()
  await button(page, '提交').tap()
  await expect(heading(page, '发货地址')).toBeVisible()
  // Nothing goes out from the old address while the new one is on its way, or lost.
  const release = await hold(page, 'seller_express/get_defaultexpress', 1)
  // Going back is what asks for the address, so both the hold and the fault must be in place
  // before it. Once released, the request fails, and the page has to offer a retry instead of the
  // old address.
  await fault(page, { action: 'seller_express/get_defaultexpress', kind: 'lost' })
  await page.goBack()
  await expect(button(page, '确定发货')).toBeDisabled()
  release()
  await button(page, '好的').tap()
  await button(page, '发货信息加载失败，点击重试').tap()
  await expect(page.getByText('发货人：老李 13900000009')).toBeVisible()

  await fault(page, { action: 'seller_order/order_deliver_send', kind: 'unanswered' })
  // Two taps and a missing reply are two separate chances to send the parcel twice; together they
  // may produce only one request.
  await doubleTap(button(page, '确定发货'))
  // With no reply the page can tell that the order has been sent, but asks the seller to check the
  // parcel's details.
  await expect(page.getByText('订单已发货，请核对物流信息')).toBeVisible()
  await button(page, '好的').tap()
  await expect(page.getByText('待收货')).toBeVisible()
  await expect(page.getByRole('link', { name: '设置发货' })).toBeHidden()
  const sent = await requests(page, 'seller_order/order_deliver_send')
  expect(sent).toHaveLength(1)
  expect(sent[0]!.fields).toMatchObject({ order_id: '2', shipping_code: 'SF1234567890' })
  await page.goBack()
  await expect(order(page, 2)).toBeHidden()

  await signIn(page)
  await page.goto('/m/pages/my/orderdelivery?oid=2')
  await expect(page.getByText('SF1234567890')).toBeVisible()
})

test('the parcel of another tab doesn’t pass for the one that is typed here', async ({ page, context }) => {
  await openAsSeller(page, '/m/pages/seller/send?oid=2')
  const other = await context.newPage()
  await other.goto('/m/pages/seller/send?oid=2')
  // Both forms are filled in before either is sent. Otherwise the second tab would have no number
  // of its own that could be mistaken for the first one's.
  for (const [tab, number] of [[page, 'SF111'], [other, 'SF222']] as const) {
    await tab.getByRole('radio', { name: '顺丰速运' }).tap()
    await tab.getByRole('textbox', { name: '物流单号' }).fill(number)
  }
  await button(page, '确定发货').tap()
  await expect(page.getByRole('alertdialog').getByText('发货成功')).toBeVisible()
  // Nobody has tapped in this tab: it learns of the sending from the other one and says that its
  // own number was not used.
  await expect(other.getByText('发货已在其他页面提交，内容与这里填写的不同')).toBeVisible()
  await button(other, '确定').tap()
  await expect(button(other, '确定发货')).toBeDisabled()
  expect(await requests(page, 'seller_order/order_deliver_send')).toHaveLength(1)
})

test('an order that a colleague has just sent is refused plainly and shown as it is', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/order?state=state_pay')
  const { id } = await latest(page, 'paid')
  await order(page, id).getByRole('link', { name: '设置发货' }).tap()
  // Without a carrier nothing goes out by one tap.
  await button(page, '确定发货').tap()
  await expect(page.getByText('确定无需物流配送？')).toBeVisible()
  await button(page, '取消').tap()
  expect(await requests(page, 'seller_order/order_deliver_send')).toHaveLength(0)
  // The order is sent behind the back of the open page, which still offers to send it.
  await sellerDoes(page, `order-${id}`)
  await button(page, '确定发货').tap()
  // Answers the question about sending without a carrier, so that this time the request goes out
  // and can be refused.
  await button(page, '确定').tap()
  await expect(page.getByRole('alertdialog').getByText('订单状态已变化，不能发货')).toBeVisible()
  await button(page, '确定').tap()
  await expect(button(page, '确定发货')).toBeDisabled()
  await page.goBack()
  await expect(order(page, id)).toBeHidden()
  await page.getByRole('tab', { name: '已发货' }).tap()
  await expect(order(page, id)).toContainText('待收货')
})

test('a store chooses its carriers by their letters; a refused choice can be saved again', async ({ page, context }) => {
  await openAsSeller(page, '/m/pages/seller/express')
  // Opened before the choice changes, so that the new carrier has to appear here without a reload.
  const sending = await context.newPage()
  await sending.goto('/m/pages/seller/send?oid=2')
  await expect(sending.getByRole('radio', { name: '顺丰速运' })).toBeVisible()
  await page.getByRole('navigation', { name: '字母索引' }).getByRole('button', { name: 'Y' }).tap()
  await expect(page.getByRole('checkbox', { name: '韵达快递' })).toBeInViewport()
  // As long as nothing has been changed there is nothing to save, and the button stays away.
  await expect(button(page, '保存')).toBeHidden()
  await page.getByRole('checkbox', { name: '韵达快递' }).tap()
  await page.getByRole('checkbox', { name: '圆通速递' }).tap()

  await fault(page, { action: 'seller_express/savedefault', kind: 'refuse', text: '系统繁忙' })
  await button(page, '保存').tap()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await button(page, '确定').tap()
  await button(page, '保存').tap()
  await expect(page.getByText('保存成功')).toBeVisible()
  await expect(sending.getByRole('radio', { name: '韵达快递' })).toBeVisible()
  await page.reload()
  await expect(page.getByRole('checkbox', { name: '韵达快递' })).toBeChecked()
  // After the reload the ticks come from what was saved. The total also reveals whether the save
  // has dropped carriers chosen earlier.
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(5)
})

test('the store’s addresses: none is skipped after a deletion, and a refused one stays', async ({ page }) => {
  await openAsSeller(page, '/m/pages/seller/address')
  const rows = page.getByRole('article')
  const second = rows.filter({ hasText: '苗木基地2区' })
  await fault(page, { action: 'seller_address/address_del', kind: 'refuse', text: '地址正在使用' })
  // The fault meets the first round only. The second round finds the row again, which proves that
  // the refusal has left it in place.
  for (const said of ['地址正在使用', '删除地址成功']) {
    await second.getByRole('button', { name: '删除' }).tap()
    await button(page, '确定').tap()
    await expect(page.getByText(said)).toBeVisible()
  }
  await expect(second).toHaveCount(0)
  // Scrolling to the foot loads more rows, so both steps are repeated until the count is right,
  // with short limits to make a failed try cheap. One of thirteen addresses is gone. If the next
  // page were asked for by the old position, the row that has moved up would be skipped and eleven
  // would show.
  await expect(async () => {
    await page.getByText(/^(加载更多|没有更多)/).scrollIntoViewIfNeeded({ timeout: 200 })
    await expect(rows).toHaveCount(12, { timeout: 200 })
  }).toPass()
})
