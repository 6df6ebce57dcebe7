/*
 * Walks the seller's side of the mobile site: signing in with an account, reading what waits, and
 * arriving by a link that carries a session. The tests act through the visible controls, then
 * compare the screen with the seller_key in localStorage or with the sandbox's own orders. Tabs of
 * one context share that storage, while a new phone stands for somebody else. What one side is to
 * see must first be done by the other, so the buyer writes before the store opens its messages.
 */
import { button, expect, heading, memberLink, openAsMember, openAsSeller, stored, test } from './road'
import { sandboxState, sellerDoes } from './sandbox'

test('a seller signs in from the home of sellers, sees what waits, and stays signed in as a buyer', async ({ page }) => {
  await openAsMember(page, '/m/pages/member')
  await button(page, '切换至商家').click()
  await expect(memberLink(page, '点击登入')).toBeVisible()
  await expect(page.getByRole('link', { name: '发布案例' })).toBeHidden()
  await button(page, '商家设置').click()
  await button(page, '登入').click()
  await expect(heading(page, '商家登录')).toBeVisible()

  await page.getByPlaceholder('请输入商家账号').fill('青禾苗圃')
  await page.getByPlaceholder('请输入密码').fill('garden')
  await button(page, '登录').click()
  await expect(page.getByText('商家账号或密码错误')).toBeVisible()
  // A refused password must leave no key behind, or the next page would take the visitor for a
  // seller.
  expect(await stored(page, 'seller_key')).toBeNull()
  await button(page, '我知道了').click()
  await page.getByPlaceholder('请输入密码').fill('garden123')
  // The second click may come while the first sign-in still travels; the store must end up signed
  // in all the same.
  await button(page, '登录').dblclick()

  await expect(memberLink(page, '青禾苗圃')).toContainText('店名:青禾苗圃')
  await expect(page.getByRole('link', { name: '发布案例' })).toBeVisible()
  const toSend = page.getByRole('region', { name: '我的订单' }).getByRole('link', { name: '待发货' })
  const { orders } = await sandboxState(page)
  // Counted from the sandbox rather than written down. The steps below need at least one such
  // order, as waiting[0] is sent.
  const waiting = orders.filter(({ storeId, state }) => storeId === 1 && state === 'paid')
  // The text must match as a whole: with three orders waiting the link reads "3待发货".
  await expect(toSend).toHaveText(`${waiting.length}待发货`)

  // What has changed meanwhile is seen on return.
  await button(page, '消息').click()
  await expect(heading(page, '商家沟通')).toBeVisible()
  await sellerDoes(page, `order-${waiting[0]!.id}`)
  await button(page, '返回').click()
  await expect(toSend).toHaveText(`${waiting.length - 1}待发货`)

  await button(page, '切换至买家').click()
  await expect(memberLink(page, '园艺小张')).toBeVisible()
  expect(await stored(page, 'seller_key')).toBeTruthy()
})

test('who is signed in only as a store sees and reads what customers ask, and is never sent to the buyers’ login', async ({ page, newPhone }) => {
  const buyer = await newPhone()
  await openAsMember(buyer, '/m/pages/my/chatinfo?tid=101')
  await buyer.getByRole('textbox').fill('还有货吗')
  await button(buyer, '发送').click()
  await expect(buyer.getByText('还有货吗')).toBeVisible()

  await openAsSeller(page, '/m/')
  for (const address of ['/m/', '/m/pages/member']) {
    await page.goto(address)
    await expect(button(page, '消息').locator('.title-bar-dot')).toBeVisible()
    await button(page, '消息').click()
    await expect(page.getByText('还有货吗')).toBeVisible()
  }
  await page.goto('/m/pages/main/store?storeid=1')
  await button(page, '联系客服').click()
  await expect(heading(page, '商家沟通')).toBeVisible()
  await page.goto('/m/pages/seller/index')
  await memberLink(page, '青禾苗圃').click()
  await expect(heading(page, '商家设置')).toBeVisible()
})

test('a link with a session signs nobody in unasked', async ({ page, context }) => {
  await openAsSeller(page, '/m/pages/seller/index', '园丁之家')
  await expect(memberLink(page, '园丁之家')).toBeVisible()
  // The key is read before the storage is cleared. The name in the link is a wrong one on purpose:
  // the question must name the store the key belongs to.
  const link = `/m/pages/seller/index?key=${await stored(page, 'seller_key')}&store_name=别的店`
  await page.evaluate(() => localStorage.clear())

  await page.goto(link)
  const question = page.getByRole('alertdialog', { name: '登录店铺' })
  await expect(question).toContainText('“园丁之家”')
  await question.getByRole('button', { name: '取消' }).click()
  await expect(memberLink(page, '点击登入')).toBeVisible()
  expect(await stored(page, 'seller_key')).toBeNull()
  expect(page.url()).not.toContain('key')

  // Who has signed in since the question isn't replaced by its answer.
  await page.goto(link)
  await expect(question).toBeVisible()
  // A tab of the same context writes to the same localStorage, so this sign-in happens behind the
  // open question.
  await openAsSeller(await context.newPage(), '/m/pages/web/scan', '青禾苗圃')
  await question.getByRole('button', { name: '登录' }).click()
  await expect(question).toContainText('当前已登录“青禾苗圃”')
  // The first tap only brings up the warning about the other store; it takes a second one to
  // replace it.
  await question.getByRole('button', { name: '登录' }).click()
  await expect(memberLink(page, '园丁之家')).toContainText('店名:园丁之家')
})
