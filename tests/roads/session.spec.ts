/*
 * Drives the web shop through the ways a session can end: by the back end, by a refused renewal,
 * by a sign-out in another tab, or by another member taking over. Where a reply has to go wrong, a
 * fault is queued for a named action first, and the visit or tap that sends this action comes
 * after it. The outcome is read from the page and its address, and for the renewal from the
 * requests that the sandbox has recorded.
 */
import { button, expect, heading, memberLink, openAsMember, signInByPassword, tab, test, type Page } from './road'
import { fault, requests, signIn } from './sandbox'

test('a session that the back end ends leads to the login page, and back from there to the home tab', async ({ page }) => {
  await page.goto('/m/pages/web/scan')
  await signIn(page)
  await fault(page, { action: 'member_order/order_list', kind: 'end' })
  await page.goto('/m/pages/my/orderlist')
  const login = page.getByRole('heading', { level: 1, name: '账户登陆' })
  await expect(login).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/\/m\/pages\/index$/)
  // The address alone wouldn't show a login page still lying over the home tab, so its heading has
  // to be gone as well.
  await expect(login).toHaveCount(0)
})

test('an expired key whose renewal is refused leads to the login page; a reload there and back leave the orders', async ({ page }) => {
  await page.goto('/m/pages/member')
  await signIn(page)
  await page.reload()
  await fault(page, { action: 'member_order/order_list', kind: 'expire' })
  // Both faults are needed: the first leads to a renewal and this one refuses it. With a renewal
  // that succeeds the orders would show, as in the test with two tabs.
  await fault(page, { action: 'login/refreshtoken', kind: 'refuse' })
  await page.goto('/m/pages/my/orderlist')
  await expect(heading(page, '账户登陆')).toBeVisible()

  // A guest who asks for orders has the login page over them.
  await page.goto('/m/pages/index')
  await page.goto('/m/pages/my/orderlist')
  await expect(heading(page, '账户登陆')).toBeVisible()
  await page.reload()
  await button(page, '返回').click()
  await expect(tab(page, '首页')).toBeVisible()
  await expect(heading(page, '账户登陆')).toHaveCount(0)
})

test('the login page is gone for who has signed in, also forwards; the cart count stands on the tab from the start', async ({ page }) => {
  await page.goto('/m/pages/member')
  await memberLink(page, '点击登入').click()
  await signInByPassword(page, '13800000001 ')
  await expect(memberLink(page, '园艺小张')).toBeVisible()
  // With nothing ahead goForward just resolves with null, so the address and the missing heading
  // decide.
  await page.goForward()
  await expect(page).toHaveURL(/pages\/member$/)
  await expect(heading(page, '账户登陆')).toHaveCount(0)

  await page.evaluate(() => localStorage.setItem('cart_count', '7'))
  await page.reload()
  await expect(tab(page, '首页')).toContainText('7')
})

test('a sign-in that the network lost can be sent again', async ({ page }) => {
  await page.goto('/m/pages/web/login')
  await page.getByRole('tab', { name: '密码登陆' }).click()
  await page.getByPlaceholder('请输入账号/手机号/邮箱').fill('13800000001')
  await page.getByPlaceholder('请输入密码').fill('garden123')
  await fault(page, { action: 'login/index', kind: 'lost' })
  // Names match in part unless exact is set, and QQ登录 would then be found as well.
  const send = page.getByRole('button', { name: '登录', exact: true })
  await send.click()
  await page.getByRole('alertdialog').getByRole('button', { name: '好的' }).click()
  // Nothing is filled in again, so the form must also have kept its input.
  await send.click()
  await expect(page).toHaveURL(/\/m\/pages\/(index|member)$/)
})

test('two tabs of the browser share one session: renewed once for both, and ended for both', async ({ page, context }) => {
  const orders = '/m/pages/my/orderlist'
  await openAsMember(page, orders)
  const other = await context.newPage()
  await other.goto(orders)
  // Here tab is the page passed in, not the imported finder.
  const hasOrders = (tab: Page) => expect(tab.getByText('太湖石 庭院假山景石').first()).toBeVisible()
  await hasOrders(page)
  await hasOrders(other)

  await fault(page, { action: 'member_order/order_list', kind: 'expire' })
  // A slow renewal leaves the other tab time to meet the expired key too. If each tab renewed for
  // itself, the count below would be 2.
  await fault(page, { action: 'login/refreshtoken', kind: 'slow' })
  await Promise.all([page.reload(), other.reload()])
  await hasOrders(page)
  await hasOrders(other)
  expect(await requests(page, 'login/refreshtoken')).toHaveLength(1)

  await other.goto('/m/pages/my/account')
  await other.getByRole('button', { name: '注销切换账号' }).click()
  // Nothing reloads or touches this tab after the sign-out in the other, so it has to notice by
  // itself.
  await expect(page.getByRole('heading', { level: 1, name: '账户登陆' })).toBeVisible()
})

test('who signs in again goes on with his form, and another member finds nothing of it', async ({ page }) => {
  await openAsMember(page, '/m/pages/my/feedback')
  const text = page.getByRole('textbox', { name: '问题和意见' })
  const words = '请把字体调大一些'
  const sessionEnds = async () => {
    await fault(page, { action: 'member_feedback/feedback_add', kind: 'end' })
    await button(page, '提交').click()
    await expect(heading(page, '账户登陆')).toBeVisible()
  }
  await text.fill(words)
  await sessionEnds()
  await signInByPassword(page)
  await expect(text).toHaveValue(words)

  // The words still stand in the form, so the same submit can end the session again. The heading
  // is awaited before the empty field, so that the value is read from the form the second member
  // gets.
  await sessionEnds()
  await signInByPassword(page, '13800000002')
  await expect(heading(page, '在线反馈')).toBeVisible()
  await expect(text).toHaveValue('')
})
