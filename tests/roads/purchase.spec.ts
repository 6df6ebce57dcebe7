/*
 * Drives the purchase sheet of a goods page, from choosing a variant and a quantity to the cart or
 * the checkout, and lastly the page of reviews. A guest's cart is read from the phone's storage,
 * while a member's purchase is read from the requests that the back end logged. Signing in writes
 * to the storage of a page that already stands on the site, so a goods page is opened first.
 * Replies that are held or refused check that the sheet sells nothing but what it has fresh data
 * for.
 */
import { expect, purchaseSheet, signInByPassword, stored, test, type Page } from './road'
import { fault, hold, requests, signIn } from './sandbox'

/**
 * Looks inside the sheet alone, so that a button of the same name on the page behind it is no
 * match.
 */
const button = (page: Page, name: string) => purchaseSheet(page).getByRole('button', { name, exact: true })

/**
 * Without an id the page isn't loaded again: the sheet is opened on the goods in sight, with the
 * address, the storage and the sign-in as they are.
 */
async function openSheet(page: Page, goodsId?: number) {
  if (goodsId) await page.goto(`/m/pages/main/item?goodsid=${goodsId}`)
  await page.getByRole('button', { name: /^已选/ }).tap()
  // A sheet that is still sliding in from below the screen already counts as visible, so being in
  // the viewport is what has to be awaited.
  await expect(purchaseSheet(page)).toBeInViewport()
}

test('a guest picks a variant and adds it until the stock is in the cart', async ({ page }) => {
  await openSheet(page, 101)
  await button(page, '10公分').tap()
  await expect(purchaseSheet(page)).toContainText('￥899.00')
  await purchaseSheet(page).getByRole('spinbutton').fill('50')
  await button(page, '加入采购清单').tap()
  await expect(page.getByText('加入采购清单成功')).toBeVisible()
  // Each variant is a goods with its own id: the sheet was opened for 101, but 10公分 is 103. The
  // count is 1 because it counts entries, not the 50 pieces.
  expect([await stored(page, 'goods_cart'), await stored(page, 'cart_count')]).toEqual(['103,50', 1])

  await openSheet(page)
  await purchaseSheet(page).getByRole('spinbutton').fill('500')
  await button(page, '加入采购清单').tap()
  await expect(page.getByText('最多可购买88件')).toBeVisible()
  await expect(purchaseSheet(page).getByRole('spinbutton')).toHaveValue('500')
  await purchaseSheet(page).getByRole('spinbutton').fill('88')
  await button(page, '加入采购清单').tap()
  // With 50 in the cart, 88 more would make 138. The stock caps the entry at 88, so the cart ends
  // with "103,88".
  await expect(page.getByText('库存仅88件，已全部在采购清单中')).toBeVisible()
  expect(await stored(page, 'goods_cart')).toBe('103,88')
})

test('a guest who buys now is asked to sign in, may decline, and finds his quantity again', async ({ page }) => {
  await openSheet(page, 101)
  await button(page, '立即购买').tap()
  await page.getByRole('alertdialog').getByRole('button', { name: '取消' }).tap()
  await expect(page).toHaveURL(/goodsid=101/)
  await openSheet(page)
  await purchaseSheet(page).getByRole('spinbutton').fill('20')
  await button(page, '立即购买').tap()
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).tap()
  await expect(page).toHaveURL(/pages\/web\/login/)
  await signInByPassword(page)
  // Signing in led back to the goods, so no id is given: loading the page by address would prove
  // less about the way back.
  await openSheet(page)
  await expect(purchaseSheet(page).getByRole('spinbutton')).toHaveValue('20')
})

test('over slow replies only the variant on show can be bought', async ({ page }) => {
  await openSheet(page, 101)
  await signIn(page)
  // One request is held, that of 15公分. The later one of 10公分 passes it, so the replies come in the
  // wrong order.
  const reply = await hold(page, 'goods/goods_detail', 1)
  const late = page.waitForResponse(/goods_detail.*goods_id=107/)
  await button(page, '15公分').tap()
  await expect(button(page, '加入采购清单')).toBeDisabled()
  await button(page, '10公分').tap()
  await expect(purchaseSheet(page)).toContainText('已选:"10公分""常规土球"')
  reply()
  await late
  await expect(button(page, '加入采购清单')).toBeEnabled()
  // The reply for goods 107 has come by now, but it belongs to a variant that is no longer chosen
  // and must not replace the one on show.
  await expect(purchaseSheet(page)).toContainText('已选:"10公分""常规土球"')

  // Refused: the sheet and the page return to what they can sell.
  await fault(page, { action: 'goods/goods_detail', kind: 'refuse', text: '商品已下架' })
  await button(page, '12公分').tap()
  await expect(page.getByText('商品已下架')).toBeVisible()
  await expect(button(page, '10公分')).toHaveAttribute('aria-pressed', 'true')

  await purchaseSheet(page).getByRole('button', { name: '增加' }).tap()
  await button(page, '加入采购清单').dblclick()
  await expect(page.getByText('加入采购清单成功')).toBeVisible()
  const sent = await requests(page, 'member_cart/cart_add')
  // The quantity is one plus a single tap on 增加. The double click must not send the purchase
  // twice, so the log holds one entry.
  expect(sent.map(({ fields }) => [fields.goods_id, fields.quantity])).toEqual([['103', '2']])
})

test.describe('buying now opens the checkout of', () => {
  // `query` follows "goodsid=" in the address, so a row can add parameters of its own: logId and
  // buyerId of the joined group have to turn up again in the checkout's address.
  for (const { kind, query, press, opens } of [
    { kind: 'ordinary goods', query: '101', press: '立即购买', opens: 'buystep?goodsId=101&buynum=1' },
    { kind: 'a group that is joined', query: '301&logId=5&buyerId=9', press: '￥79.20 参与拼单', opens: 'buystep?goodsId=301&buynum=1&pintuan=1&logId=5&buyerId=9' },
    { kind: 'group goods bought alone', query: '301', press: '￥99.00 单独购买', opens: 'buystep?goodsId=301&buynum=1' },
    { kind: 'redeem codes', query: '501', press: '立即购买', opens: 'vrbuystep?goodsId=501&quantity=1' },
  ]) {
    test(kind, async ({ page }) => {
      await page.goto(`/m/pages/main/item?goodsid=${query}`)
      await signIn(page)
      await openSheet(page)
      await button(page, press).tap()
      // The end of the address is compared as a whole, so a parameter too many, such as pintuan=1
      // on group goods bought alone, fails as well.
      await expect(page).toHaveURL((url) => url.href.endsWith(`/m/pages/main/buy/${opens}`))
    })
  }
})

test('no more redeem codes than one purchase may have', async ({ page }) => {
  await openSheet(page, 501)
  await signIn(page)
  await purchaseSheet(page).getByRole('spinbutton').fill('6')
  await button(page, '立即购买').tap()
  await expect(page.getByText('超过限购数量！')).toBeVisible()
  await expect(purchaseSheet(page)).toBeInViewport()
  // The empty log shows that the page itself stops six codes, before the back end is asked for a
  // checkout.
  expect(await requests(page, 'member_vr_buy/buy_step1')).toEqual([])
})

test('the sheet tells what so many cost, and warns of more than the promotion allows', async ({ page }) => {
  await openSheet(page, 401)
  const sheet = purchaseSheet(page)
  await expect(sheet).toContainText('￥328.00')
  // One piece costs ￥328.00, and a second brings each down to ￥246.00. Once two are chosen, that
  // is the price shown and the hint has to go.
  await expect(sheet).toContainText('再买1件，每件￥246.00')
  await sheet.getByRole('button', { name: '增加' }).tap()
  await expect(sheet).toContainText('￥246.00限时折扣')
  await expect(sheet).not.toContainText('再买')

  await openSheet(page, 1101)
  await signIn(page)
  await sheet.getByRole('spinbutton').fill('3')
  await expect(sheet).toContainText('超过限购数量！最多限购2件')
  await button(page, '立即购买').tap()
  await expect(page.getByText(/最多限购2件$/)).toBeVisible()
})

test('the sheet opens with what the page shows, and sells nothing before that is renewed', async ({ page }) => {
  await page.goto('/m/pages/main/item?goodsid=101')
  // The hold comes after the page has loaded, so it catches the request with which the sheet
  // renews its data, not the page's own.
  const release = await hold(page, 'goods/goods_detail')
  await openSheet(page)
  await expect(purchaseSheet(page)).toContainText('￥580.00')
  await expect(button(page, '立即购买')).toBeDisabled()
  await purchaseSheet(page).getByRole('button', { name: '增加' }).tap()
  release()
  // The tap waits until the button is enabled, which the released reply brings about. The quantity
  // raised in the meantime must survive it, hence "101,2".
  await button(page, '加入采购清单').tap()
  await expect(page.getByText('加入采购清单成功')).toBeVisible()
  expect(await stored(page, 'goods_cart')).toBe('101,2')

  await fault(page, { action: 'goods/goods_detail', kind: 'refuse', text: '商品已下架' })
  // `openSheet` is no use here: it expects the sheet to stay in view, while this one closes on the
  // refusal.
  await page.getByRole('button', { name: /^已选/ }).tap()
  await expect(page.getByText('商品已下架')).toBeVisible()
  await expect(purchaseSheet(page)).toBeHidden()
})

test('reviews come by kind and page by page, and a picture opens where it was tapped', async ({ page }) => {
  await page.goto('/m/pages/web/itemeva?id=101')
  const reviews = page.getByRole('article')
  await expect(reviews).toHaveCount(10)
  await fault(page, { action: 'goods/goods_evaluate', kind: 'refuse', text: '系统繁忙' })
  await page.getByText('上拉显示更多').scrollIntoViewIfNeeded()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await page.getByText('加载失败，点击重试').tap()
  await expect(reviews).toHaveCount(20)

  await page.getByRole('button', { name: '回到顶部' }).tap()
  await page.getByRole('button', { name: '差评' }).tap()
  // A bad review has to be there first. An empty list would have no five stars either, and the
  // next check would prove nothing.
  await expect(reviews.first().getByRole('img', { name: '1分' })).toBeVisible()
  await expect(page.getByRole('img', { name: '5分' })).toHaveCount(0)

  await page.getByRole('button', { name: '订单晒图' }).tap()
  await reviews.getByRole('button', { name: '查看图片3' }).first().tap()
  // The third picture was tapped, so the preview has to begin at 3 / 3 and not at the first one.
  await expect(page.getByRole('dialog', { name: '图片预览' })).toContainText('3 / 3')
})
