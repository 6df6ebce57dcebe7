/*
 * Walks through a store's pages and the pages around them with taps, partly as a guest and partly
 * as a member, and checks both what is shown and what was asked of the server. Sent requests are
 * read back with requests(), while hold() and fault() decide when a reply arrives and whether it
 * refuses. Such holds, faults and waits are therefore set up before the tap or load that sets off
 * the request.
 */
import { atRest, button, expect, heading, newOrders, paySheet, signInByPassword, test, type Page } from './road'
import { fault, hold, requests, signIn } from './sandbox'

const openStore = (page: Page, id = 1) => page.goto(`/m/pages/main/store?storeid=${id}`)
const tabOf = (page: Page, name: string) => page.getByRole('tab', { name })
/**
 * Reads the names at once, without waiting for rows to arrive, so a caller that expects the list
 * to change has to poll. Rows of a hidden list don't count.
 */
const goodsNames = (page: Page) => page.locator('.goods-name:visible .h4').allTextContents()

test('a guest is asked to sign in before a store counts as a favourite; a member follows it and claims a voucher', async ({ page }) => {
  await openStore(page)
  await expect(page.getByText('138人收藏')).toBeVisible()
  await button(page, '收藏').tap()
  await expect(page.getByText('请登入后操作')).toBeVisible()
  await button(page, '取消').tap()
  // Counted after the question was turned down: a guest's tap must not have reached the server at
  // all.
  expect(await requests(page, 'member_favorites_store/favorites_add')).toHaveLength(0)

  await signIn(page, '13800000002')
  // The refusal is used up by the next tap, so the double click after it gets a normal reply.
  await fault(page, { action: 'member_favorites_store/favorites_add', kind: 'refuse', text: '收藏已满' })
  await button(page, '收藏').tap()
  await expect(page.getByText('收藏已满')).toBeVisible()
  // The second click lands while the first is still being dealt with. It must not undo it: the
  // count goes from 138 to 139, and no favorites_del is sent.
  await button(page, '收藏').dblclick()
  await expect(page.getByText('139人收藏')).toBeVisible()
  await expect(button(page, '已收藏')).toBeVisible()
  expect(await requests(page, 'member_favorites_store/favorites_del')).toHaveLength(0)

  await button(page, '免费领券').tap()
  await button(page, '领取').first().tap()
  await expect(page.getByText('领取成功')).toBeVisible()
})

test('the header makes room while the page is read, and nothing below it moves', async ({ page }) => {
  await openStore(page)
  const recommended = page.getByRole('heading', { name: '店主推荐' })
  const search = page.getByRole('link', { name: '搜索店内商品' })
  const scrollTo = (top: number) => page.locator('.page-scroll').evaluate((element, to) => void (element.scrollTop = to), top)
  // The position below is measured once the ranking has its pictures, or their arrival could shift
  // the heading and spoil the comparison.
  await expect(page.locator('.rank img').first()).toBeVisible()
  const before = (await recommended.boundingBox())!.y

  await scrollTo(31)
  await expect(search).not.toBeInViewport()
  await expect(tabOf(page, '首页')).toBeInViewport()
  // The box is measured from the top of the window, so 31 pixels of scrolling must lift the
  // heading by 31 and no more. If the shrinking header took its height out of the flow, the
  // difference would be larger.
  expect((await recommended.boundingBox())!.y).toBeCloseTo(before - 31, 0)
  // Down to 200 and then up to 150: it is the upward move that brings the search link back. The
  // store's name stays away until the page is close to its top, as at 25.
  await scrollTo(200)
  await scrollTo(150)
  await expect(search).toBeInViewport()
  await expect(heading(page, '青禾苗圃')).toBeHidden()
  await scrollTo(25)
  await expect(heading(page, '青禾苗圃')).toBeVisible()
  expect((await recommended.boundingBox())!.y).toBeCloseTo(before - 25, 0)
})

test("nothing moves when the store's record comes after its ranking", async ({ page }) => {
  // Has to be registered before the store is opened, so that the observer runs ahead of the page's
  // own scripts.
  await page.addInitScript(() => {
    const seen = Object.assign(window, { moved: 0 })
    new PerformanceObserver((list) => {
      // The general type of a performance entry has no value, hence the cast. The scores are added
      // up, so many small shifts count as much as one big one.
      for (const { value } of list.getEntries() as unknown as { value: number }[]) seen.moved += value
    }).observe({ type: 'layout-shift', buffered: true })
  })
  const reply = await hold(page, 'store/store_info', 1)
  // Waiting starts before the page is opened, otherwise the ranking could arrive unnoticed and the
  // test would hang.
  const ranking = page.waitForResponse(/store_goods_rank/)
  await openStore(page)
  await ranking
  // The page must have settled with the ranking alone before the store's record is let through;
  // only then can the late record push something aside.
  await atRest(page)
  reply()
  await expect(page.getByRole('img', { name: '广告1' })).toBeVisible()
  await atRest(page)
  const moved = await page.evaluate(() => (window as { moved?: number }).moved)
  expect(moved).toBeLessThan(0.02)
})

test('a sort and a price range hold for every page; a late reply to the sort before changes nothing', async ({ page }) => {
  await openStore(page)
  await expect(page.getByText('138人收藏')).toBeVisible()
  // Keeps back one reply, that of the list as it was before the price sort, while the later ones
  // pass.
  const reply = await hold(page, 'store/store_goods', 1)
  const late = page.waitForResponse(/store_goods/)
  await tabOf(page, '全部商品').tap()
  await button(page, '综合排序').tap()
  await button(page, '价格从低到高').tap()
  await button(page, '筛选').tap()
  await page.getByPlaceholder('最低价').fill('100')
  // 90 is below the lowest price of 100, so the range is refused. Afterwards just the highest
  // price is typed again; the 100 has to have stayed in its field.
  await page.getByPlaceholder('最高价').fill('90')
  await button(page, '确定').tap()
  await expect(page.getByText('输入最高价必须大于最低价')).toBeVisible()
  await page.getByPlaceholder('最高价').fill('900')
  await button(page, '确定').tap()
  // Let go after the sort and the range were chosen, so the oldest question is answered last. Its
  // rows must not replace the newer ones.
  reply()
  await late
  const pricesSeen = async () => (await page.locator('.goods-price:visible').allTextContents()).map((text) => Number(text.replace('￥', '')))
  // The cheapest rows of before may still be there.
  await expect.poll(async () => (await pricesSeen())[0]).toBeGreaterThanOrEqual(100)
  await page.locator('.goods-item:visible').last().scrollIntoViewIfNeeded()
  await page.mouse.wheel(0, 3000)
  // The first page is taken to hold ten goods, so an eleventh name shows that the next page was
  // added below it.
  await expect.poll(async () => (await goodsNames(page)).length).toBeGreaterThan(10)

  const names = await goodsNames(page)
  const prices = await pricesSeen()
  // toSorted gives back a copy. Sorting in place would compare the array with itself, and the
  // check would pass in whatever order the prices came.
  expect(prices).toEqual(prices.toSorted((a, b) => a - b))
  // A goods that came with both pages would make the set smaller than the list.
  expect(new Set(names).size).toBe(names.length)
  // The request for the second page is the one that could forget the choices, since it is sent by
  // scrolling and not by the form.
  const second = (await requests(page, 'store/store_goods')).findLast(({ fields }) => fields.curpage === '2')
  expect(second!.fields).toMatchObject({ store_id: '1', key: '2', order: '1', price_from: '100', price_to: '900' })
})

test('words are searched for as they were typed, and a goods becomes a favourite in the list', async ({ page }) => {
  await page.goto('/m/pages/web/storesearch?id=1')
  await signIn(page)
  // The & and = would cut the words apart if they were put into the request unescaped: the keyword
  // would end at "A", and cid would become a field of its own.
  await page.getByPlaceholder('请输入搜索关键词').fill('A&B x&cid=5')
  await button(page, '搜索').tap()
  await expect(page.getByText('没有查询到相关商品')).toBeVisible()
  const [search] = await requests(page, 'store/store_goods')
  expect(search!.fields).toMatchObject({ store_id: '1', keyword: 'A&B x&cid=5' })
  expect(search!.fields).not.toHaveProperty('stc_id')

  await button(page, '返回').tap()
  await page.getByRole('link', { name: '桂花', exact: true }).tap()
  await expect.poll(async () => (await goodsNames(page)).every((name) => name.includes('桂'))).toBe(true)
  // The button in a row is named with a blank and more text after 收藏, which the pattern relies on.
  // The plain 收藏 tapped next is a different button.
  await page.getByRole('button', { name: /^收藏 / }).nth(1).tap()
  await button(page, '收藏').tap()
  await expect(button(page, '已收藏')).toBeVisible()

  // Opened from a link, the list leads back to its store.
  await page.goto('/m/pages/web/storegoods?sid=1')
  await button(page, '返回').tap()
  await expect(heading(page, '青禾苗圃')).toBeVisible()
})

test('a branch opens in the map, and its telephone calls', async ({ page, context }) => {
  // Set on the context because the map opens in a new tab, which a route on this page would not
  // cover. The reply is made up here, so the test needs no map service.
  await context.route(/uri\.amap\.com/, (route) => route.fulfill({ body: 'map' }))
  await page.goto('/m/pages/main/storeshop?id=13')
  await expect(page.getByText('全部实体分店共2家')).toBeVisible()
  const map = context.waitForEvent('page')
  await page.getByRole('button', { name: /^园丁之家历下店/ }).tap()
  // A new tab may report its opening before it has its address, so the address is waited for
  // before it is read.
  await (await map).waitForURL(/uri\.amap\.com/)
  const [longitude, latitude] = new URL((await map).url()).searchParams.get('position')!.split(',').map(Number)
  // The sandbox names 117.0438, 36.6683 in Baidu's system.
  expect(longitude).toBeCloseTo(117.0373, 3)
  // Three digits allow a difference below 0.0005. The conversion moves the point by about 0.006
  // each way, so coordinates passed on unconverted would fail.
  expect(latitude).toBeCloseTo(36.6623, 3)
})

test('what an outlet sells is bought there, paid, and waits to be fetched', async ({ page }) => {
  await page.goto('/m/pages/web/chain?id=1')
  const buy = button(page, '立即购买 长嘴浇水壶 两升')
  await buy.tap()
  await expect(page.getByText('请登入后操作')).toBeVisible()
  await button(page, '取消').tap()
  await signIn(page)
  await page.getByRole('button', { name: /^领券/ }).tap()
  await button(page, '点击领取').first().tap()
  await expect(page.getByText('领取成功')).toBeVisible()
  // Closes the vouchers, so that the button to buy can be tapped again.
  await button(page, '取消').tap()

  await buy.tap()
  const outlets = page.getByRole('dialog', { name: '使用自提门店' })
  await outlets.getByPlaceholder('收货人姓名').fill('王林')
  await outlets.getByPlaceholder('收货人手机号码').fill('13900000000')
  await button(page, '确定').tap()
  await button(page, '提交订单').tap()
  await expect(paySheet(page)).toBeVisible()
  await button(page, '确认支付').tap()
  await button(page, '支付成功').tap()
  await expect(page.getByRole('alertdialog').getByText('订单支付成功')).toBeVisible()
  const orders = await newOrders(page)
  // Matching against an array also checks its length: exactly one new order, already paid.
  expect(orders).toMatchObject([{ state: 'paid', storeId: 2, receiver: { name: '王林' } }])
  // No address was typed. The receiver's address has to come from the outlet that was chosen.
  expect(orders[0]!.receiver.address).toContain('张江自提点')
})

test('what a member keeps on one page looks kept on the others, also after a guest has signed in from there', async ({ page }) => {
  await page.goto('/m/pages/web/storegoods?sid=1')
  const cover = page.locator('.cover').getByRole('button')
  await page.getByRole('button', { name: /^收藏 / }).first().tap()
  await cover.tap()
  // Goes through the real login page from the open cover, and the next check expects the same
  // cover to be there again afterwards.
  await button(page, '登入').tap()
  await signInByPassword(page, '13800000002')
  await expect(cover).toHaveText('收藏')
  // A tap in the corner, away from the button, closes the cover without keeping anything.
  await page.locator('.cover').tap({ position: { x: 5, y: 5 } })
  await page.locator('.goods-name').first().tap()
  await button(page, '收藏').tap()
  await expect(page.getByText('收藏成功')).toBeVisible()
  await page.goBack()
  await page.getByRole('button', { name: /^收藏 / }).first().tap()
  // The goods was kept on its own page, so the list has to know of it without having been tapped
  // itself.
  await expect(cover).toHaveText('已收藏')

  // Two different stores, so the second round also starts from a store that isn't a favourite yet.
  for (const [address, store, mark] of [
    ['/m/pages/main/videoDetail?videoId=1', '青禾苗圃', '收藏'],
    ['/m/pages/web/case?id=1', '一方庭院设计', '收藏店铺'],
  ] as const) {
    await page.goto(address)
    await expect(button(page, mark)).toHaveAttribute('aria-pressed', 'false')
    await page.getByRole('link', { name: store }).tap()
    await button(page, '收藏').tap()
    await expect(button(page, '已收藏')).toBeVisible()
    await page.goBack()
    await expect(button(page, mark)).toHaveAttribute('aria-pressed', 'true')
    // What is shown after going back may come from the page's memory. After a reload it has to be
    // fetched or read anew.
    await page.reload()
    await expect(button(page, mark)).toHaveAttribute('aria-pressed', 'true')
  }
})
