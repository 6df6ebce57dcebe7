/*
 * Follows money and points through the wallet: recharges, cash-outs, recharge cards, signing in
 * for points and exchange orders. The tests start signed in and compare the balance shown before
 * and after. For payments they also count the requests, because a retry, a reload or a lost reply
 * must neither file something twice nor hide that it was filed. Faults are set just before the tap
 * they are meant for, since an earlier request of the same action would meet them first.
 */
import { button, expect, heading, paySheet, stored, test, type Page } from './road'
import { fault, requests, sellerDoes, signIn, typeCaptcha } from './sandbox'

const open = (page: Page, name: string) => page.goto(`/m/pages/my/${name}`)
/**
 * Each alternative has its own ^, so a row counts when its text begins with one of these words,
 * not when it merely contains one.
 */
const rows = (page: Page) => page.getByText(/^充值，|^申请提现|^提现未通过/)
/** The figure under the name of a balance, on the page in front: another may still be sliding away. */
const balance = (page: Page, figure: string) => expect(page.locator('.asset-header').getByText(figure, { exact: true }).filter({ visible: true }).last()).toBeVisible()

test.beforeEach(async ({ page }) => {
  await page.goto('/m/')
  await signIn(page)
})

test('a recharge that was put off is paid from the list, and the log knows it to the cent', async ({ page }) => {
  await open(page, 'pdadd')
  await balance(page, '5000.00')
  await page.getByPlaceholder('请输入充值金额').fill('0')
  await button(page, '确定').tap()
  await expect(page.getByText('请输入正确的金额')).toBeVisible()

  await page.getByPlaceholder('请输入充值金额').fill('88.05')
  await button(page, '确定').tap()
  await expect(paySheet(page).getByText('88.05')).toBeVisible()
  // The number is read from the sheet so that the recharge can be recognised later, in a second
  // sheet and in the list.
  const number = /\d{12}/.exec(await paySheet(page).getByText('充值编号:').innerText())![0]
  await page.goBack()
  await expect(paySheet(page)).toBeHidden()
  await button(page, '确定').tap()
  await expect(paySheet(page).getByText(`充值编号:${number}`)).toBeVisible()
  // The page did ask twice, yet the number stayed the same: asking again for an unpaid sum leads
  // back to the recharge that exists.
  expect(await requests(page, 'member_fund/pd_add')).toHaveLength(2)

  await open(page, 'pdrlist')
  await page.getByRole('button', { name: number }).tap()
  await button(page, '确认支付').tap()
  await button(page, '支付成功').tap()
  await button(page, '确定').tap()
  // 5000.00 and 88.05 make 5088.05. Once paid, the recharge also has to leave this list.
  await balance(page, '5088.05')
  await expect(page.getByRole('button', { name: number })).toBeHidden()

  await open(page, 'pdlist')
  await expect(page.getByText('+88.05', { exact: true })).toBeVisible()
})

test('a log arrives page by page, to its end', async ({ page }) => {
  await open(page, 'pdlist')
  await expect(rows(page)).toHaveCount(10)
  await page.getByText('加载更多...').scrollIntoViewIfNeeded()
  // Ten from the first page and six from the second, after which the list has to say that there is
  // no more.
  await expect(rows(page)).toHaveCount(16)
  await expect(page.getByText('没有更多数据了！')).toBeVisible()
})

async function fillCashOut(page: Page, amount: string): Promise<void> {
  await page.getByLabel('提现金额：').fill(amount)
  await page.getByLabel('收款银行：').fill('支付宝')
  await page.getByLabel('收款账号：').fill('13800000001')
  await page.getByLabel('支付密码：').fill('123456')
}

test('a cash-out is filed once, and never for more than there is', async ({ page }) => {
  await open(page, 'mypro')
  await page.getByRole('link', { name: '提现', exact: true }).tap()
  await balance(page, '5000.00')
  await expect(button(page, '提交')).toBeDisabled()
  // One cent more than the balance. The page refuses it itself, so no request goes out.
  await fillCashOut(page, '5000.01')
  await button(page, '提交').tap()
  await expect(page.getByText('可用提现金额不足，请重新输入')).toBeVisible()
  expect(await requests(page, 'member_fund/pd_out')).toHaveLength(0)

  // A wrong password with a possible sum: this one does reach the server, and is the first of the
  // two requests counted below.
  await page.getByLabel('支付密码：').fill('654321')
  await page.getByLabel('提现金额：').fill('1000.5')
  await button(page, '提交').tap()
  await expect(page.getByText('支付密码错误')).toBeVisible()
  await page.getByLabel('支付密码：').fill('123456')
  // The slow reply leaves time for many clicks at one in 50 milliseconds. A quick one might be
  // over before the second.
  await fault(page, { action: 'member_fund/pd_out', kind: 'slow' })
  // An impatient finger, until the page is gone.
  await button(page, '提交').evaluate((submit: HTMLElement) => void setInterval(() => submit.click(), 50))
  await expect(page.getByText('提现成功')).toBeVisible()
  await expect(heading(page, '我的资产')).toBeVisible()
  await balance(page, '3999.50')
  // One request for the wrong password and one for the whole burst of clicks. The balance agrees:
  // 5000.00 less 1000.50 is 3999.50.
  expect(await requests(page, 'member_fund/pd_out')).toHaveLength(2)

  await page.getByRole('link', { name: '提现记录' }).tap()
  await page.getByRole('link', { name: '1000.50' }).tap()
  await expect(page.getByText('13800000001')).toBeVisible()
  await expect(page.getByText('待审核', { exact: true })).toBeVisible()
  // The time of approval belongs to a cash-out that was paid, so it is missing until the seller's
  // side has acted and the page is loaded again.
  await expect(page.getByText('通过时间')).toBeHidden()
  await sellerDoes(page, 'cash-out-7-paid')
  await page.reload()
  await expect(page.getByText('通过时间')).toBeVisible()
})

test('a cash-out that is still being filed is found again after a reload; the same sum can be had once more', async ({ page }) => {
  await open(page, 'pdout')
  await fillCashOut(page, '100')
  await fault(page, { action: 'member_fund/pd_out', kind: 'slow', milliseconds: 2000 })
  await button(page, '提交').tap()
  // The reload must not come before the request is on its way, or there would be nothing to find
  // again.
  await expect.poll(async () => (await requests(page, 'member_fund/pd_out')).length).toBe(1)
  await page.reload()
  await expect(page.getByText('提现成功')).toBeVisible()
  await open(page, 'pdcashlist')
  await expect(page.getByRole('link', { name: '待审核' }).filter({ hasText: '100.00' })).toBeVisible()
  // 100 was taken once from 5000.00, although the page that asked for it was gone before the
  // reply.
  await balance(page, '4900.00')

  await open(page, 'pdout')
  await fillCashOut(page, '100')
  // The reply never comes, so the page has to find out in another way that the cash-out was filed.
  // The earlier one over the same sum must not be mistaken for it.
  await fault(page, { action: 'member_fund/pd_out', kind: 'unanswered' })
  await button(page, '提交').tap()
  await expect(page.getByText('提现成功')).toBeVisible()
  await expect(heading(page, '余额提现')).toBeHidden()
  // One request for each cash-out: the missing reply must not make the page send a second one.
  expect(await requests(page, 'member_fund/pd_out')).toHaveLength(2)
})

test('the same sum that another phone asks for meanwhile does not pass for a cash-out that was lost', async ({ page }) => {
  await open(page, 'pdout')
  await fillCashOut(page, '100')
  // Installed before the form is sent, so that the waits begun by the tap run on the clock that is
  // moved forward below.
  await page.clock.install()
  await fault(page, { action: 'member_fund/pd_out', kind: 'lost' })
  await button(page, '提交').tap()
  await expect(button(page, '正在确认…')).toBeVisible()
  // The same member and the same sum, but another account number, which is what sets this cash-out
  // apart from the one typed into the page.
  const form = { key: await stored(page, 'key') as string, amount: '100', bankname: '支付宝', bankno: '13900000009', password: '123456' }
  expect(await (await page.request.post('/mo_bile/index.php?app=member_fund&zeb=pd_out', { form })).json()).toEqual({ code: 200 })
  // Jumps past the time in which the page goes on looking, without the test having to wait for it.
  await page.clock.fastForward(21_000)
  await expect(page.getByText('没有提交成功，请检查网络后重试')).toBeVisible()
})

test('what only protects a payment never prevents it', async ({ page }) => {
  // Refuses up to nine times, so the look-ups stay broken even if the page repeats them. The const
  // keeps the kind a literal, as a plain string would be too wide a type.
  const refused = { kind: 'refuse', text: '暂无记录', times: 9 } as const
  for (const action of ['member_fund/pdrechargelist', 'member_fund/pdcashlist', 'member_index/my_asset', 'member_account/get_paypwd_info']) {
    await fault(page, { action, ...refused })
  }
  await open(page, 'pdadd')
  await page.getByPlaceholder('请输入充值金额').fill('60')
  await fault(page, { action: 'member_fund/pd_add', kind: 'unanswered' })
  await button(page, '确定').tap()
  // With the list of recharges refused as well, the page can't find out what happened. It has to
  // say so instead of claiming success or failure.
  await expect(page.getByText('没有收到回复，充值单可能已经创建，请查看充值记录')).toBeVisible()
  expect(await requests(page, 'member_fund/pd_add')).toHaveLength(1)
  // A second try has to stay possible, and leads to payment although the look-ups still fail.
  await button(page, '确定').tap()
  await expect(paySheet(page)).toContainText('60.00')

  await open(page, 'pdout')
  await fillCashOut(page, '100')
  await button(page, '提交').tap()
  await expect(page.getByText('提现成功')).toBeVisible()
  expect(await requests(page, 'member_fund/pd_out')).toHaveLength(1)

  await fault(page, { action: 'member_distri/cash_apply_amout', ...refused })
  await fault(page, { action: 'member_distri/jfx_cash', ...refused })
  await page.goto('/m/pages/invite/cashOut')
  // The failed sum offers a retry, but the form beneath it must work without one.
  await expect(button(page, '暂无记录，点击重试')).toBeVisible()
  await page.getByLabel('提现金额：').fill('10')
  await page.getByLabel('支付密码：').fill('123456')
  await button(page, '提交').tap()
  await expect(page.getByText('提现成功')).toBeVisible()
  expect(await requests(page, 'member_distri/cash_apply')).toHaveLength(1)
})

test('who has no pay password is led to where one is set, before a cash-out is refused for it', async ({ page }) => {
  // Takes the place of the member signed in before each test, because this one has no pay
  // password.
  await signIn(page, '13800000002')
  for (const form of ['my/pdout', 'invite/cashOut']) {
    await page.goto(`/m/pages/${form}`)
    await page.getByRole('link', { name: /^未设置支付密码/ }).tap()
    await expect(page).toHaveURL(/pages\/my\/paypwd$/)
  }
})

test('a recharge card counts once the captcha is right, and back leaves both pages', async ({ page }) => {
  await open(page, 'mypro')
  await page.getByRole('link', { name: '充值卡余额' }).tap()
  await balance(page, '200.00')
  await button(page, '充值卡充值').tap()
  await page.getByLabel('充值卡号：').fill('RC20260600')
  // A wrong captcha is typed from the start, but the card number is too short, and that complaint
  // has to come first.
  await page.getByPlaceholder('请输入验证码').fill('????')
  await button(page, '提交').tap()
  await expect(page.getByText('请输入平台充值卡号')).toBeVisible()
  await page.getByLabel('充值卡号：').fill('RC2026060003')
  await button(page, '提交').tap()
  await expect(page.getByText('图形验证码错误')).toBeVisible()
  // A refused captcha is of no more use, so its field is emptied while the card number stays for
  // the next attempt.
  await expect(page.getByPlaceholder('请输入验证码')).toHaveValue('')

  await typeCaptcha(page)
  await button(page, '提交').tap()
  await expect(heading(page, '我的充值卡')).toBeVisible()
  await balance(page, '300.00')
  await expect(page.getByText('RC2026060003')).toBeVisible()
  // One step back has to reach the assets and not the form that was just sent. The balance there
  // must already show the 100 that the card added to 200.00.
  await button(page, '返回').tap()
  await expect(page.getByRole('link', { name: '充值卡余额' })).toContainText('300.00')
})

test('signing in brings points once a day; one that failed can be tried again', async ({ page }) => {
  await open(page, 'sigin')
  const signInToday = page.getByRole('button', { name: '签到 +20 积分' })
  await fault(page, { action: 'member_signin/signin_add', kind: 'refuse', text: '系统繁忙' })
  await signInToday.tap()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  // The refused attempt must leave the points as they were; the next one adds 20 and makes them
  // 3700.
  await expect(page.getByText('3680', { exact: true })).toBeVisible()

  await signInToday.tap()
  await expect(page.getByText('坚持哦!')).toBeVisible()
  await expect(page.getByText('3700', { exact: true })).toBeVisible()
  // After a reload the day's sign-in has to be known from the server and not from what the page
  // remembers.
  await page.reload()
  await expect(page.getByText('坚持哦!')).toBeVisible()

  await button(page, '活动说明').tap()
  await expect(page.getByText('每人每天最多签到一次')).toBeVisible()
  await button(page, '确定').tap()
  await page.getByRole('link', { name: '查看我的积分' }).tap()
  await balance(page, '3700')
})

test('the page of a sign-in that is switched off gives way', async ({ page }) => {
  await page.route('**app=member_signin&zeb=checksignin**', (route) => route.fulfill({ json: { code: 400, state: 'isclose', datas: { error: '已关闭' } } }))
  // Opened first so that there is a page to return to when the sign-in page gives way.
  await open(page, 'points')
  await open(page, 'sigin')
  await expect(page.getByText('签到活动暂未开放')).toBeVisible()
  await expect(heading(page, '签到')).toBeHidden()
})

test('exchange orders show every gift and one total', async ({ page }) => {
  await open(page, 'pointorder')
  await page.getByText('上拉显示更多').scrollIntoViewIfNeeded()
  await expect(page.getByRole('article')).toHaveCount(12)
  const order = page.getByRole('article', { name: '兑换单 500000000012' })
  await expect(order.getByText('迷你盆景 六寸陶盆')).toBeVisible()
  await expect(order.getByText('营养土 5 升装')).toBeVisible()
  // A locator that matches two elements fails this check, so it also proves that an order with two
  // gifts shows a single total.
  await expect(order.getByText('合计（积分）')).toContainText('420')
})
