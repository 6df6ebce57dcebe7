/*
 * Drives the goods page through changes of variant, region, sharing, favourites, vouchers,
 * pictures and orders, mostly against answers that come late, are refused or get lost. `hold`
 * keeps a request waiting until the function it gives back is called, which lets an older answer
 * arrive after a newer choice; `fault` has to be set before the step whose request it should hit.
 * The small locators on top are looked up afresh at each use, so they stay good after a reload or
 * a change of variant.
 */
import jsqr from 'jsqr'
import { atRest, button, expect, openAsMember, paySheet, purchaseSheet, test, type Page } from './road'
import { fault, hold, requests, signIn } from './sandbox'

const openGoods = (page: Page, id: number) => page.goto(`/m/pages/main/item?goodsid=${id}`)
const chosen = (page: Page) => page.getByRole('button', { name: /^已选/ })
const delivery = (page: Page) => page.getByRole('button', { name: /^送至/ })
async function deliverTo(page: Page, province: string): Promise<void> {
  await delivery(page).click()
  const regions = page.getByRole('dialog', { name: '选择地区' })
  await regions.getByRole('listbox', { name: '省份' }).getByRole('option', { name: province }).click()
  // Asking for the enabled button makes the click wait until the sheet accepts a choice.
  await regions.getByRole('button', { name: '确定', disabled: false }).click()
}
const closeSheet = (page: Page) => purchaseSheet(page).getByRole('button', { name: '关闭' }).click()

/** Makes the poster and reads its QR code. */
async function posterCode(page: Page): Promise<string | undefined> {
  await page.getByRole('button', { name: '分享', exact: true }).click()
  await page.getByRole('button', { name: '生成海报' }).click()
  // The QR code is cut out of the poster at its natural size, 220 by 220 from the point 70, 1084.
  // If the layout of the poster moves, these numbers have to move too, or nothing is decoded.
  const pixels = await page.getByRole('img', { name: '分享海报' }).evaluate(async (poster: HTMLImageElement) => {
    await poster.decode()
    const context = new OffscreenCanvas(220, 220).getContext('2d')!
    context.drawImage(poster, 70, 1084, 220, 220, 0, 0, 220, 220)
    // One of the four bytes of a pixel is enough for a black and white code. Sent as one character
    // each, the 48,400 values cross over from the browser as a plain string.
    return String.fromCharCode(...context.getImageData(0, 0, 220, 220).data.filter((_, place) => place % 4 === 0))
  })
  const grey = Buffer.from(pixels, 'latin1')
  // The decoder wants four bytes a pixel, so each grey value is repeated: places 4 to 7 all take
  // `grey[1]`. A picture without a readable code gives undefined.
  return jsqr(Uint8ClampedArray.from({ length: grey.length * 4 }, (_, place) => grey[place >> 2]!), 220, 220)?.data
}

test('after quick changes of the variant everything belongs to the last one', async ({ page }) => {
  await openGoods(page, 101)
  await page.getByRole('button', { name: '立即购买' }).click()
  await expect(purchaseSheet(page)).toContainText('已选:')
  const reply = await hold(page, 'goods/goods_detail', 1)
  // The wait starts before the click that causes the request, or a quick answer could be missed.
  // Goods 107 are the 15公分 variant, whose answer is being held.
  const late = page.waitForResponse(/goods_detail.*goods_id=107/)
  await purchaseSheet(page).getByRole('button', { name: '15公分' }).click()
  await expect(purchaseSheet(page).getByRole('button', { name: '立即购买' })).toBeDisabled()
  await purchaseSheet(page).getByRole('button', { name: '10公分' }).click()
  await expect(purchaseSheet(page)).toContainText('已选:"10公分""常规土球"')
  await closeSheet(page)

  // The answer for 15公分 arrives now, after 10公分 was chosen and shown. It must change neither the
  // name nor the price, and the reload shows that the later choice was also the one kept.
  reply()
  await late
  await expect(chosen(page)).toContainText('10公分')
  await expect(page.getByText('￥899.00', { exact: true }).first()).toBeVisible()
  await page.reload()
  await expect(chosen(page)).toContainText('10公分')
})

test('a poster names the variant and the sharer, also after another variant was chosen', async ({ page, baseURL }) => {
  await openGoods(page, 101)
  await signIn(page)
  expect(await posterCode(page)).toBe(`${baseURL}/m/pages/main/item?goodsid=101&fid=0&invite=1`)
  await page.goBack()

  await chosen(page).click()
  await purchaseSheet(page).getByRole('button', { name: '加大土球' }).click()
  await expect(purchaseSheet(page)).toContainText('"加大土球"')
  await closeSheet(page)
  const link = (await posterCode(page))!
  // The variant has its own goods number, so the code has to change from 101 to 102. A poster kept
  // from the first call would still say 101.
  expect(link).toBe(`${baseURL}/m/pages/main/item?goodsid=102&fid=0&invite=1`)

  await page.goto(link)
  await expect(chosen(page)).toContainText('加大土球')
  // The inviter is stored as JSON, hence the quotes within the string.
  expect(await page.evaluate(() => localStorage.getItem('invite'))).toBe('"1"')
})

test('removed goods say so and offer nothing to buy; goods that the network lost can be asked for again', async ({ page }) => {
  await openGoods(page, 801)
  await expect(page.getByText('商品已下架')).toBeVisible()
  await expect(page.getByRole('button', { name: '立即购买' })).toBeHidden()

  // One request is cut off and the next gets through, so the reload button can succeed. Unlike the
  // removed goods above, these must not be reported as gone.
  await page.route(/goods_detail/, (route) => route.abort(), { times: 1 })
  await openGoods(page, 101)
  await page.getByRole('button', { name: '好的' }).click()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('heading', { name: '金桂 八年全冠庭院树', level: 2 })).toBeVisible()
})

test('the description takes the place of the goods and gives it back; the reviews have a tab', async ({ page }) => {
  // The first request for the description is refused. The page has to open it all the same and
  // offer to load it again, which then works.
  await fault(page, { action: 'goods/goods_body', kind: 'refuse' })
  await openGoods(page, 101)
  const name = page.getByRole('heading', { name: '金桂 八年全冠庭院树', level: 2 })
  const title = page.getByRole('heading', { name: '商品详情', level: 1 })
  await expect(name).toBeVisible()
  await page.getByRole('button', { name: '继续上滑加载详情' }).click()
  await expect(title).toBeVisible()
  await expect(name).toBeHidden()
  await page.getByRole('button', { name: '重新加载' }).first().click()
  await expect(page.getByText('现货实拍').first()).toBeInViewport()
  await page.getByRole('button', { name: '下拉返回商品' }).click()
  await expect(title).toBeHidden()
  await expect(page.getByText('店铺推荐')).toBeInViewport()

  // By now the description has been loaded, so the tabs are tested for scrolling alone. A ratio of
  // 1 asks for the whole element, not just an edge of it.
  for (const [tab, shown] of [['详情', page.getByText('现货实拍').last()], ['评价', page.getByRole('button', { name: '订单晒图' })]] as const) {
    await page.getByRole('button', { name: tab, exact: true }).click()
    await expect(shown).toBeInViewport({ ratio: 1 })
  }
  await page.getByRole('button', { name: '订单晒图' }).click()
  await expect(page.getByRole('button', { name: '订单晒图' })).toHaveAttribute('aria-pressed', 'true')
  await expect(page.getByText('店铺推荐')).not.toBeInViewport()
})

test('a region has its own freight: the last one that could be had, for every variant and after a reload', async ({ page }) => {
  await openGoods(page, 101)
  await fault(page, { action: 'goods/calc', kind: 'refuse', text: '暂时查不到运费' })
  await deliverTo(page, '北京市')
  await expect(page.getByText('暂时查不到运费')).toBeVisible()
  // A refused request leaves the text as it was before a region was chosen, though the region was
  // confirmed.
  await expect(delivery(page)).toContainText('全国有货')

  const first = await hold(page, 'goods/calc', 1)
  // 110100 is the area for which 北京市 asks. Its answer is held while 西藏自治区 is chosen and answered,
  // so the two come back in the wrong order.
  const late = page.waitForResponse(/calc.*area_id=110100/)
  await deliverTo(page, '北京市')
  await deliverTo(page, '西藏自治区')
  await expect(delivery(page)).toContainText(/西藏自治区.*该地区暂不配送/)
  first()
  await late
  // Having the late answer isn't enough: the page needs time to act on it. Without this pause the
  // check below could pass before a wrong text appears.
  await atRest(page)
  await expect(delivery(page)).toContainText(/西藏自治区.*该地区暂不配送/)

  // While the freight of the new variant is held, the page knows the region but not yet whether it
  // is served. The region has to stay and the old verdict has to go until the reply.
  const reply = await hold(page, 'goods/calc', 1)
  await chosen(page).click()
  await purchaseSheet(page).getByRole('button', { name: '加大土球' }).click()
  await closeSheet(page)
  await expect(chosen(page)).toContainText('加大土球')
  // What was true of the other variant isn't said of this one.
  await expect(delivery(page)).not.toContainText('暂不配送')
  await expect(delivery(page)).toContainText('西藏自治区')
  reply()
  await expect(delivery(page)).toContainText('该地区暂不配送')
  await page.reload()
  await expect(delivery(page)).toContainText(/西藏自治区.*该地区暂不配送/)
})

test('a member keeps goods as favourite and claims a voucher once', async ({ page }) => {
  await openGoods(page, 501)
  await signIn(page)
  const favourite = page.getByRole('button', { name: '收藏' })
  await favourite.click()
  await expect(page.getByText('收藏成功')).toBeVisible()
  await page.reload()
  await expect(favourite).toHaveAttribute('aria-pressed', 'true')

  const sheet = page.getByRole('dialog', { name: '领取代金券' })
  const openVouchers = () => page.getByText('点击领取店铺代金券').click()
  // Two requests for the same list overlap: the first is held while its sheet is closed, and the
  // second is refused in the reopened sheet. The first is let go only once the failure shows, and
  // the reload button must still be there to click.
  const reply = await hold(page, 'voucher/voucher_tpl_list', 1)
  await openVouchers()
  await sheet.getByRole('button', { name: '取消' }).click()
  await fault(page, { action: 'voucher/voucher_tpl_list', kind: 'refuse' })
  await openVouchers()
  await expect(sheet.getByRole('button', { name: '重新加载' })).toBeVisible()
  reply()
  await sheet.getByRole('button', { name: '重新加载' }).click()
  await sheet.getByRole('button', { name: '领取', exact: true }).click()
  await expect(page.getByText('领取成功')).toBeVisible()
  // The button stays after a successful claim, so the second click does reach the back end, and
  // its refusal is what the member reads.
  await sheet.getByRole('button', { name: '领取', exact: true }).click()
  await expect(page.getByText('领取失败该代金券您已领取过')).toBeVisible()
})

test('a guest who wants to keep goods signs in, and comes back to a page of their own, as they left it', async ({ page }) => {
  await openGoods(page, 101)
  await deliverTo(page, '西藏自治区')
  await expect(delivery(page)).toContainText('该地区暂不配送')
  await page.getByRole('button', { name: '查看图片3' }).scrollIntoViewIfNeeded()
  await page.getByRole('button', { name: '收藏' }).click()
  // The form is filled in by hand instead of calling `signIn`, because the way from the goods to
  // the sign-in and back is what is being tested.
  await page.getByRole('tab', { name: '密码登陆' }).click()
  await page.getByPlaceholder('请输入账号/手机号/邮箱').fill('园艺小张')
  await page.getByPlaceholder('请输入密码').fill('garden123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  // This member has kept these goods before.
  await expect(page.getByRole('button', { name: '收藏' })).toHaveAttribute('aria-pressed', 'true')
  // The guest's tap led to the sign-in. Had it been carried out afterwards as well, goods already
  // kept would have been added again.
  expect(await requests(page, 'member_favorites/favorites_add')).toEqual([])
  await expect(delivery(page)).toContainText(/西藏自治区.*该地区暂不配送/)
  await expect(page.getByRole('button', { name: '查看图片3' })).toBeInViewport({ ratio: 1 })
  const asked = await requests(page, 'goods/goods_detail')
  await page.getByRole('button', { name: '收藏' }).click()
  await expect(page.getByText('已取消收藏')).toBeVisible()
  // Taking the favourite back must not load the goods anew, so the list of detail requests is the
  // same before and after.
  expect(await requests(page, 'goods/goods_detail')).toEqual(asked)
})

test('pictures on the full screen are dragged by a mouse as by a finger, and a tap or the cross closes them', async ({ page }) => {
  await openGoods(page, 101)
  const preview = page.getByRole('dialog', { name: '图片预览' })
  const open = () => page.getByRole('button', { name: '查看图片1' }).first().click()
  await open()
  await expect(preview).toContainText('1 / 4')
  // More than half the way: a slow drag counts by its length.
  await preview.locator('img').first().hover({ position: { x: 350, y: 150 } })
  // The button is held down over five separate moves, because a single jump would give the gallery
  // hardly any drag to follow.
  await page.mouse.down()
  await page.mouse.move(20, 420, { steps: 5 })
  await page.mouse.up()
  await expect(preview).toContainText('2 / 4')
  // After the drag the second picture is the one in view, hence index 1.
  await preview.locator('img').nth(1).tap()
  await expect(preview).toBeHidden()
  await open()
  await preview.locator('.van-image-preview__close-icon').tap()
  await expect(preview).toBeHidden()
})

test('whoever comes back from an order finds the goods as they are since; what the store has taken away isn’t offered any more', async ({ page }) => {
  await openAsMember(page, '/m/pages/main/item?goodsid=101')
  await expect(page.getByText('销量：251')).toBeVisible()
  await chosen(page).tap()
  await purchaseSheet(page).getByRole('button', { name: '立即购买' }).tap()
  await button(page, '提交订单').tap()
  await expect(paySheet(page)).toBeVisible()
  // Leaving the payment doesn't lead back to the order form, where the order could be placed
  // again, but to the list of orders. The next step back reaches the goods.
  await page.goBack()
  await expect(page.getByRole('heading', { level: 1, name: '订单列表' })).toBeVisible()
  await page.goBack()
  // One order raises the sales from 251 to 252. The old number here would mean that the page came
  // back without asking again.
  await expect(page.getByText('销量：252')).toBeVisible()

  await fault(page, { action: 'goods/goods_detail', kind: 'refuse', text: '商品已下架', times: 2 })
  await chosen(page).tap()
  await expect(page.getByRole('link', { name: '去逛逛' })).toBeVisible()
  await expect(button(page, '立即购买')).toBeHidden()
})

test('a key that couldn’t be renewed for lack of a reply is no end of the goods', async ({ page }) => {
  await page.goto('/m/pages/web/scan')
  await signIn(page)
  // Signing in before the goods are opened leaves these two faults for the first detail request:
  // it finds the key expired, and the renewal gets no answer. The page then has to offer a reload,
  // not call the goods removed or sign the member out for good.
  await fault(page, { action: 'goods/goods_detail', kind: 'expire' })
  await fault(page, { action: 'login/refreshtoken', kind: 'lost' })
  await openGoods(page, 101)
  await button(page, '重新加载').tap()
  await expect(chosen(page)).toBeVisible()
})
