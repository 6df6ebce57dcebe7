/*
 * Checks how pages open, stack up and close: addresses, the browser's back and forward, tabs,
 * keyboard focus, code files that fail to load, and the early request for a first page's data.
 * Most of it hangs on the browser's history matching the pages that are open, so the tests mix the
 * page's own back button with the browser's and reload in between.
 */
import { doubleTap, expect, heading, memberLink, tab, test } from './road'
import { requests, signIn } from './sandbox'

test('a shared link opens its page, and back leads home', async ({ page }) => {
  await page.goto('/m/pages/web/scan')
  await expect(heading(page, '扫一扫')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(tab(page, '首页')).toHaveAttribute('aria-current', 'page')
  await expect(page).toHaveURL(/\/m\/pages\/index$/)
})

test('an address without a page opens the home tab', async ({ page }) => {
  await page.goto('/m/pages/nowhere?x=1')
  await expect(tab(page, '首页')).toHaveAttribute('aria-current', 'page')
})

test('the browser goes back and forward along the open pages, also after a reload', async ({ page }) => {
  await page.goto('/m/pages/member')
  await page.getByText('点击登入').click()
  await expect(page).toHaveURL(/\/m\/pages\/web\/login$/)
  // The reload drops everything the app holds in memory; the page beneath has to be found again
  // from what the browser keeps.
  await page.reload()
  await page.goBack()
  await expect(page).toHaveURL(/\/m\/pages\/member$/)
  await page.goForward()
  await expect(page).toHaveURL(/\/m\/pages\/web\/login$/)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/\/m\/pages\/member$/)
})

test('a tab keeps its state while others are open', async ({ page }) => {
  await page.goto('/m/')
  const end = page.getByText('我是有底线的')
  await end.scrollIntoViewIfNeeded()
  await tab(page, '我的').click()
  await expect(end).toBeHidden()
  await tab(page, '首页').click()
  await expect(end).toBeInViewport()
  // One request in all: the home tab was hidden and shown again, not loaded a second time.
  expect(await requests(page, 'index/index')).toHaveLength(1)
})

test('the keyboard goes along with the pages', async ({ page }) => {
  await page.goto('/m/pages/member')
  const toLogin = memberLink(page, '点击登入')
  await toLogin.press('Enter')
  await expect(heading(page, '账户登陆')).toBeFocused()
  await expect(page).toHaveTitle('账户登陆')
  // Opening the page puts the focus on its heading. One step back from there is the back button,
  // and after it the focus has to return to the link that was used.
  await page.keyboard.press('Shift+Tab')
  await page.keyboard.press('Enter')
  await expect(toLogin).toBeFocused()
  await expect(page).toHaveTitle('会员中心')
})

test('a page whose file does not come can be asked for again', async ({ page, context }) => {
  await page.goto('/m/pages/member')
  const toLogin = memberLink(page, '点击登入')
  await expect(toLogin).toBeVisible()
  await context.setOffline(true)
  await toLogin.click()
  const retry = page.getByRole('button', { name: '重试' })
  // The first retry is made while still offline and has to offer another one, not leave the page
  // stuck.
  await retry.click()
  await expect(retry).toBeVisible()
  await context.setOffline(false)
  await retry.click()
  await expect(heading(page, '账户登陆')).toBeVisible()
})

test('a first page whose file is gone says so, and comes once the site has it', async ({ page }) => {
  const file = /assets\/scan-.*\.js$/
  await page.route(file, (route) => route.fulfill({ status: 404 }))
  await page.goto('/m/pages/web/scan')
  const retry = page.getByRole('button', { name: '重试' })
  await expect(retry).toBeVisible()
  await page.unroute(file)
  await retry.click()
  await expect(heading(page, '扫一扫')).toBeVisible()
})

test('a double tap on "back" closes one page', async ({ page }) => {
  await page.goto('/m/pages/main/item?goodsid=301')
  await page.getByRole('link', { name: '购物车' }).click()
  await expect(heading(page, '购物车')).toBeVisible()
  // The second tap comes while the page is already closing. If it counted, the goods page beneath
  // would close too.
  await doubleTap(page.getByRole('button', { name: '返回' }))
  await expect(heading(page, '购物车')).toHaveCount(0)
  await expect(page.getByRole('button', { name: '单独购买' })).toBeVisible()
})

const firstQuestions = {
  '/m/': 'index/index',
  '/m/pages/main/item?goodsid=301': 'goods/goods_detail',
  '/m/pages/web/mshop/index?msid=1': 'distribute/get_jfx_info',
  '/m/pages/web/mshop/item?goodsid=301&msid=1': 'goods/goods_detail',
  '/m/pages/my/ptinfo?pid=1&bid=1': 'pintuan/info',
  '/m/pages/web/special?speid=1': 'index/special',
  '/m/pages/web/redpacket?rptid=1': 'points/getredpacket',
  '/m/pages/main/store?storeid=1': 'store/store_info',
  '/m/pages/web/jstore?storeId=1': 'default/store_slide',
  '/m/pages/web/tzxinfo?id=1': 'tzx/tzx_show',
  '/m/pages/main/newsDetail?newsID=1': 'video_news/index',
  '/m/pages/main/newsinfo?newid=1': 'index/tzx_show',
  '/m/pages/web/register': 'seccode/makecodekey',
}
for (const [address, action] of Object.entries(firstQuestions)) {
  test(`the first page of ${address} asks once for what it shows, before its code has come`, async ({ page }) => {
    // Signing in needs an open page, and this one is not among those examined. The register page
    // is visited as a guest.
    await page.goto('/m/pages/main/guide')
    if (!address.endsWith('register')) await signIn(page)
    let code = () => {}
    // The promise runs its function at once, so `code` is the real `resolve` before any script is
    // held.
    const held = new Promise<void>((resolve) => (code = resolve))
    await page.route('**/assets/*.js', async (route) => {
      await held
      await route.continue()
    })
    // The scripts are held back, so waiting for the page to load would never end; `commit` returns
    // as soon as the reply begins.
    await page.goto(address, { waitUntil: 'commit' })
    await expect.poll(() => requests(page, action)).toHaveLength(1)
    code()
    await page.waitForLoadState('networkidle')
    await expect(page.locator('.page-frame:not(.page-frame-covered) :is(img, h1)').first()).toBeAttached()
    // Counted again after the code has run: it has to use the answer to the early request and not
    // ask a second time.
    expect(await requests(page, action)).toHaveLength(1)
  })
}

test('back leads home where the browser has forgotten the entry beneath, and not into an earlier visit', async ({ page }) => {
  await page.goto('/m/pages/member')
  await page.getByText('点击登入').click()
  await expect(page).toHaveURL(/\/m\/pages\/web\/login$/)
  // The state that the app keeps with the sign-in page, which was opened on top of the member
  // page.
  const state: unknown = await page.evaluate(() => history.state)

  // The same two pages after an earlier visit, with an entry for the upper one only.
  await page.goto('/m/pages/main/item?goodsid=101')
  await page.goto('/m/pages/index')
  // The entry now claims a member page beneath it, while the browser's previous entry is the goods
  // page. After the reload, going back blindly would show goods 101; the app has to open the
  // member page instead.
  await page.evaluate((kept) => history.replaceState(kept, '', '/m/pages/web/login'), state)
  await page.reload()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/\/m\/pages\/member$/)
})
