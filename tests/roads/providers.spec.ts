/*
 * Drives the street of stores and the front of a single store in a browser, on a back end that
 * each test gets fresh from the shared `test` fixture. What the member sees is read by role and
 * label; what the page asked for is read from the back end's log through `requests`. A `fault`
 * strikes the next requests of its action, so its place between the steps decides which request
 * goes wrong. Lists that grow by scrolling are pushed inside `toPass`, because one turn of the
 * wheel may come too early.
 */
import { button, expect, heading, signInByPassword, test, type Page } from './road'
import { fault, requests, signIn } from './sandbox'

const stores = (page: Page) => page.getByRole('article')
const pane = (page: Page, name: string) => page.getByRole('navigation', { name: '店铺栏目' }).getByRole('button', { name })
const openFront = (page: Page, id: number) => page.goto(`/m/pages/web/jstore?storeId=${id}`)

test('a guest who follows a store of the street signs in and is back on the street', async ({ page }) => {
  await page.goto('/m/pages/web/searchstore')
  await button(page, '收藏').first().tap()
  await button(page, '登入').tap()
  await signInByPassword(page, '13800000002')
  await expect(page).toHaveURL(/searchstore/)
  await expect(heading(page, '店铺街')).toBeVisible()
})

test('the street is narrowed by region, class and word, and leads to a store and its cases', async ({ page }) => {
  await page.goto('/m/pages/service')
  await page.locator('.title-bar-search').tap()
  // Ten is the first page and not the whole street, which ends at 25 in the test of the lost page.
  await expect(stores(page)).toHaveCount(10)
  await page.getByLabel('店铺所在地').selectOption('浙江省')
  await expect(stores(page)).toHaveCount(5)
  await page.getByLabel('店铺分类').selectOption('景观设计')
  await expect(stores(page)).toHaveCount(1)
  await page.getByPlaceholder('关键词搜索店铺').fill('苗圃')
  await button(page, '搜索').tap()
  await expect(page.getByText('没有相关店铺')).toBeVisible()
  // Emptying the field isn't enough: words count once 搜索 is tapped, so the search is sent again to
  // lift the last one.
  await page.getByPlaceholder('关键词搜索店铺').fill('')
  await button(page, '搜索').tap()
  await page.getByRole('link', { name: /一方庭院设计/ }).tap()

  await page.getByRole('button', { name: /^案例展示/ }).tap()
  await expect(pane(page, '案例')).toHaveAttribute('aria-current', 'true')
  await expect(page.getByRole('link', { name: '滨江屋顶花园' })).toHaveAttribute('href', '/m/pages/web/case?id=4')
  await pane(page, '信用').tap()
  await expect(page.getByRole('img', { name: '诚信保证金：已通过' })).toBeVisible()
  await expect(page.getByRole('img', { name: '邮箱认证：未通过' })).toBeVisible()
})

test('a lost page of the street comes with the next scroll, and words that nobody searched for change nothing', async ({ page }) => {
  await page.goto('/m/pages/web/searchstore')
  await expect(stores(page)).toHaveCount(10)
  await page.getByPlaceholder('关键词搜索店铺').fill('没有搜索')
  // Laid after the first ten stores have arrived, so that the second page is the one that gets
  // lost.
  await fault(page, { action: 'store/store_list', kind: 'lost' })
  await page.mouse.move(200, 500)
  await page.mouse.wheel(0, 4000)
  await button(page, '好的').tap()
  // The small turn upwards makes sure that the next turn down really scrolls, even from the very
  // bottom. The short timeout inside lets a try that came too early be repeated soon.
  await expect(async () => {
    await page.mouse.wheel(0, -300)
    await page.mouse.wheel(0, 4000)
    await expect(page.getByText('没有更多店铺了！')).toBeVisible({ timeout: 500 })
  }).toPass()
  await expect(stores(page)).toHaveCount(25)
  for (const { fields } of await requests(page, 'store/store_list')) expect(fields).not.toHaveProperty('keyword')
})

test('the street knows the stores that the member follows, and who follows one already hears so', async ({ page }) => {
  await page.goto('/m/pages/web/searchstore')
  await signIn(page, '13800000002')
  const first = stores(page).first()
  await first.getByRole('button', { name: '收藏' }).tap()
  await expect(first).toContainText('139人收藏')
  await page.reload()
  await expect(first.getByRole('button', { name: '已收藏' })).toBeVisible()

  await fault(page, { action: 'member_favorites_store/favorites_list', kind: 'refuse' })
  await page.reload()
  // The exact name matters: "收藏" is also part of "已收藏". With the list of followed stores refused,
  // the page can't know better and offers to follow again.
  await first.getByRole('button', { name: '收藏', exact: true }).tap()
  await expect(page.getByText('您已经收藏了该店铺')).toBeVisible()
  await expect(first.getByRole('button', { name: '已收藏' })).toBeVisible()
  await expect(first).toContainText('139人收藏')
})

test('a second tap turns a sort round, and a pane that was left while it loaded is whole on return', async ({ page }) => {
  await openFront(page, 1)
  await pane(page, '产品').tap()
  await button(page, '价格').tap()
  await button(page, '价格').tap()
  await button(page, '销量').tap()
  // Opening the pane gives "0 0", the two taps on the price give key 2 with both orders, and sales
  // give "3 1". Further pages are filtered out, and sorting makes the order of arrival irrelevant.
  await expect.poll(async () => (await requests(page, 'store/store_goods')).filter(({ fields }) => fields.curpage === '1').map(({ fields }) => `${fields.key} ${fields.order}`).sort()).toEqual(['0 0', '2 0', '2 1', '3 1'])

  await fault(page, { action: 'store/store_goods', kind: 'slow', milliseconds: 1000 })
  // The wait starts before the scroll, since a reply that came earlier than the wait would be
  // missed.
  const late = page.waitForResponse(/store_goods/)
  const goods = page.locator('.picture-tiles:visible .picture-tile')
  await expect(goods).toHaveCount(10)
  // Over the title bar, which lies on the page.
  await page.mouse.move(200, 20)
  await page.mouse.wheel(0, 9000)
  await pane(page, '口碑').tap()
  await expect(page.getByText('来自')).toBeVisible()
  await late
  // The slow page has arrived while another pane was on show. The list must still be able to grow
  // to all 37 goods.
  await pane(page, '产品').tap()
  await expect(async () => {
    await page.mouse.wheel(0, -300)
    await page.mouse.wheel(0, 9000)
    await expect(goods).toHaveCount(37, { timeout: 500 })
  }).toPass()
})
