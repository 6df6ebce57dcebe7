/*
 * Follows a member through the address book and the address form, from the checkout and from the
 * member's own pages. Faults and held requests are set just before the step that meets them. The
 * tests then look at what the page shows and, where sending once or not at all matters, at the
 * requests that the sandbox has recorded. `fillForm` leaves a complete form unsent, so that each
 * test decides under which conditions it goes out.
 */
import { button, expect, heading, memberLink, purchaseSheet, test, type Page } from './road'
import { fault, hold, requests, signIn } from './sandbox'

test.beforeEach(async ({ page }) => {
  await page.goto('/m/pages/web/scan')
  await signIn(page)
})

async function fillForm(page: Page, name: string): Promise<void> {
  await page.getByLabel('收货人：').fill(name)
  await page.getByLabel('手机号：').fill('13900000009')
  await page.getByLabel('详细地址：').fill('花园路8号')
  // Sent too early on purpose: without a region the form has to complain and stay.
  await button(page, '提交').click()
  await expect(page.getByText('请选择正确的收货地区')).toBeVisible()
  await page.getByRole('button', { name: '选择地区：' }).click()
  // Nothing is picked by hand; confirming the sheet as it opens gives the region expected below.
  await button(page, '确定').click()
  await expect(page.getByRole('button', { name: '选择地区：' })).toContainText('北京市')
}

for (const kind of ['slow', 'unanswered'] as const) {
  test(`an address added from the checkout is the one that is chosen there, once, though the answer is ${kind}`, async ({ page }) => {
    await page.goto('/m/pages/main/buy/buystep?goodsId=101&buynum=1')
    await page.getByRole('button', { name: '收货人：张园' }).click()
    await button(page, '新增收货地址').click()
    await fillForm(page, '王小树')
    // Set after `fillForm`, whose own early submit must not meet it.
    await fault(page, { action: 'member_address/address_add', kind, milliseconds: 500 })
    await button(page, '提交').dblclick()
    // The same button bore another name when it was tapped above, so the checkout has switched to
    // the new address by itself.
    await expect(page.getByRole('button', { name: '收货人：王小树' })).toContainText('花园路8号')
    // One request from three presses: the one without a region in `fillForm` and both halves of
    // the double click.
    expect(await requests(page, 'member_address/address_add')).toHaveLength(1)
  })
}

test('what was put into the address book before buying does not take the place of the default address', async ({ page }) => {
  await page.goto('/m/pages/my/addresslist')
  await button(page, '新增收货地址').click()
  await fillForm(page, '王小树')
  await button(page, '提交').click()
  await expect(page.getByRole('article').filter({ hasText: '王小树' })).toBeVisible()
  await button(page, '返回').click()
  await page.getByRole('link', { name: '广告2' }).click()
  await page.getByRole('button', { name: /^已选/ }).click()
  await purchaseSheet(page).getByRole('button', { name: '立即购买' }).click()
  // The new address is in the book, yet the checkout opens with the default one. In the test above
  // the form had been opened from the checkout, and there the new address was chosen.
  await expect(page.getByRole('button', { name: '收货人：' })).toContainText('西溪花园')
})

test('the address book: a refused save keeps the form, a refused delete its row', async ({ page }) => {
  await page.goto('/m/pages/my/addresslist')
  // Found by its district, because the name changes on the way; the locator is looked up anew at
  // each use.
  const row = page.getByRole('article').filter({ hasText: '浦东新区' })
  await row.getByRole('link', { name: '编辑' }).click()
  await expect(page.getByLabel('收货人：')).toHaveValue('张园')
  await page.getByLabel('收货人：').fill('张小园')
  await page.getByRole('switch', { name: '默认地址' }).click()
  await fault(page, { action: 'member_address/address_edit', kind: 'refuse', text: '地址超出配送范围' })
  await button(page, '提交').click()
  await expect(page.getByText('地址超出配送范围')).toBeVisible()
  // Who goes back finds his words again.
  await button(page, '返回').click()
  await row.getByRole('link', { name: '编辑' }).click()
  // Opening the form again asks whether to go on with the words that were not saved.
  await button(page, '继续修改').click()
  await expect(page.getByLabel('收货人：')).toHaveValue('张小园')
  await button(page, '提交').click()
  await expect(heading(page, '收货地址')).toBeVisible()
  await expect(row).toContainText('张小园')
  await expect(row).toContainText('默认地址')
  // Counted on the whole page: the mark has moved to this row, and no second row bears it.
  await expect(page.getByText('默认地址')).toHaveCount(1)

  await fault(page, { action: 'member_address/address_del', kind: 'refuse', text: '地址正在使用' })
  // The refusal meets the first round only. The second begins by checking that the row is still
  // there, and then deletes it.
  for (const said of ['地址正在使用', '删除地址成功']) {
    await expect(row).toBeVisible()
    await row.getByRole('button', { name: '删除' }).click()
    await button(page, '确定').click()
    await expect(button(page, '确定')).toHaveCount(0)
    await expect(page.getByText(said)).toBeVisible()
  }
  await expect(row).toHaveCount(0)
  // Just that row has gone; the others stay.
  await expect(page.getByRole('article')).toHaveCount(2)
})

test('a session that ends under a form leaves it as it was for who signs in again, and nothing for who does not', async ({ page }) => {
  await page.goto('/m/pages/member')
  // The form is reached by links, so that the history holds the member page, the list and the
  // form. Going back from the login page has to pass over the list, which needs a member too.
  const openForm = async () => {
    await page.getByRole('link', { name: '收货地址' }).click()
    await button(page, '新增收货地址').click()
  }
  await openForm()
  await fillForm(page, '李小草')
  await fault(page, { action: 'member_address/address_add', kind: 'end' })
  await button(page, '提交').click()
  await expect(heading(page, '账户登陆')).toBeVisible()
  await button(page, '返回').click()
  // No login page comes for the list that lies between.
  await expect(memberLink(page, '点击登入')).toBeVisible()

  await signIn(page)
  // A reload empties the page's memory, so the name expected below must have been stored.
  await page.reload()
  await openForm()
  await expect(page.getByLabel('收货人：')).toHaveValue('李小草')
  await fault(page, { action: 'member_address/address_add', kind: 'end' })
  await button(page, '提交').click()
  // This time the member signs in on the login page itself, which has to lead back to the form.
  await page.getByRole('tab', { name: '密码登陆' }).click()
  await page.getByPlaceholder('请输入账号/手机号/邮箱').fill('13800000001')
  await page.getByPlaceholder('请输入密码').fill('garden123')
  await button(page, '登录').click()
  await expect(heading(page, '增改收货地址')).toBeVisible()
  // Sent without filling anything in again: the form must have come back complete.
  await button(page, '提交').click()
  await expect(page.getByRole('article').filter({ hasText: '李小草' })).toBeVisible()
})

test('who changes what was changed on another phone meanwhile is told before it is sent', async ({ page, newPhone }) => {
  const other = await newPhone()
  await other.goto('/m/pages/web/scan')
  await signIn(other)
  const phone = (on: Page) => on.getByLabel('手机号：')
  // Both phones open the same address before either saves, so both start from the same values and
  // differ in the number typed.
  for (const on of [page, other]) {
    await on.goto('/m/pages/my/addresslist')
    await on.getByRole('link', { name: '编辑' }).first().click()
    await phone(on).fill(on === page ? '13900000001' : '13900000002')
  }
  await button(other, '提交').click()
  await expect(heading(other, '收货地址')).toBeVisible()
  await button(page, '提交').click()
  await expect(page.getByText('这里的内容已在别处更改')).toBeVisible()
  // This one is the other phone's. The submit here was stopped by the question before anything
  // went out.
  expect(await requests(page, 'member_address/address_edit')).toHaveLength(1)
  await button(page, '放弃修改').click()
  // Giving up one's own changes loads what the other phone has saved, not what the form first
  // showed.
  await expect(phone(page)).toHaveValue('13900000002')

  // Who goes on sends his own words with the others' news.
  await phone(page).fill('13900000005')
  await other.getByRole('link', { name: '编辑' }).first().click()
  await other.getByLabel('收货人：').fill('张老师')
  await button(other, '提交').click()
  await expect(heading(other, '收货地址')).toBeVisible()
  await button(page, '提交').click()
  await button(page, '继续修改').click()
  await expect(heading(page, '收货地址')).toBeVisible()
  // The two changes are merged by field: the name was changed only there, the number only here. A
  // form sent whole would have put the old name back.
  expect((await requests(page, 'member_address/address_edit')).at(-1)!.fields).toMatchObject({ true_name: '张老师', mob_phone: '13900000005' })

  // Who leaves while that is being found out overwrites nothing either.
  await page.getByRole('link', { name: '编辑' }).first().click()
  await phone(page).fill('13900000003')
  await other.getByRole('link', { name: '编辑' }).first().click()
  await phone(other).fill('13900000004')
  await button(other, '提交').click()
  await expect(heading(other, '收货地址')).toBeVisible()
  // Before it saves, the form asks for the present address. That answer is kept back until
  // `release`, which leaves time to go away in between.
  const release = await hold(page, 'member_address/address_info', 1)
  // Waited for from before the click, or a quick request could be missed.
  const asked = page.waitForRequest(/zeb=address_info/)
  await button(page, '提交').click()
  // Going back earlier might leave the form before the check has begun, and would test something
  // else.
  await asked
  await button(page, '返回').click()
  release()
  await expect(page.getByText('收货地址没有提交')).toBeVisible()
  // Three from the other phone (the number ending in 2, the name, the number ending in 4) and one
  // from here, ending in 5. The number ending in 3 was not sent.
  expect(await requests(page, 'member_address/address_edit')).toHaveLength(4)
})
