import { expect, test, type Page } from './road'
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
  await expect(login).toHaveCount(0)
})

test('a sign-in that the network lost can be sent again', async ({ page }) => {
  await page.goto('/m/pages/web/login')
  await page.getByRole('tab', { name: '密码登陆' }).click()
  await page.getByPlaceholder('请输入账号/手机号/邮箱').fill('13800000001')
  await page.getByPlaceholder('请输入密码').fill('garden123')
  await fault(page, { action: 'login/index', kind: 'lost' })
  const send = page.getByRole('button', { name: '登录', exact: true })
  await send.click()
  await page.getByRole('alertdialog').getByRole('button', { name: '好的' }).click()
  await send.click()
  await expect(page).toHaveURL(/\/m\/pages\/(index|member)$/)
})

test('two tabs of the browser share one session: renewed once for both, and ended for both', async ({ page, context }) => {
  const orders = '/m/pages/my/orderlist'
  await page.goto('/m/pages/web/scan')
  await signIn(page)
  await page.goto(orders)
  const other = await context.newPage()
  await other.goto(orders)
  const hasOrders = (tab: Page) => expect(tab.getByText('太湖石 庭院假山景石').first()).toBeVisible()
  await hasOrders(page)
  await hasOrders(other)

  await fault(page, { action: 'member_order/order_list', kind: 'expire' })
  await fault(page, { action: 'login/refreshtoken', kind: 'slow' })
  await Promise.all([page.reload(), other.reload()])
  await hasOrders(page)
  await hasOrders(other)
  expect(await requests(page, 'login/refreshtoken')).toHaveLength(1)

  await other.goto('/m/pages/my/account')
  await other.getByRole('button', { name: '注销切换账号' }).click()
  await expect(page.getByRole('heading', { level: 1, name: '账户登陆' })).toBeVisible()
})
