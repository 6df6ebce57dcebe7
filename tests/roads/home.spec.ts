/*
 * Covers the home page and what starts from it: the first load under slow or lost requests, the
 * menu and pictures, the demand form, the scanner and the guide. Faults are set before the page is
 * opened or the button is tapped, since they act on requests still to come. Where the screen alone
 * can't prove a result, the tests read the requests recorded by the sandbox, the address or the
 * inviter in local storage. The scanner gets its code as a picture from the album, so no camera is
 * needed.
 */
import QRCode from 'qrcode'
import { chooseFile, expect, test, type Page } from './road'
import { fault, requests, signIn } from './sandbox'

/** Shows the scanner a picture with a code. */
async function scan(page: Page, text: string) {
  await page.getByRole('button', { name: '扫一扫' }).click()
  // The code is drawn afresh from the text, so a test can scan an address that depends on
  // `baseURL`.
  await chooseFile(page.getByRole('button', { name: '从相册选择' }), { name: 'code.png', mimeType: 'image/png', buffer: await QRCode.toBuffer(text, { width: 400 }) })
}

test('nothing on the first screen moves, whatever arrives first', async ({ page }) => {
  // With these delays the parts arrive against each other: the video classes after half a second,
  // the trade information after one, the index last after one and a half. Content without reserved
  // space would push down what is already there.
  for (const [action, milliseconds] of [['index/index', 1500], ['default/tradeinfo', 1000], ['video_list/index_class', 500]] as const) {
    await fault(page, { action, kind: 'slow', milliseconds })
  }
  // The script has to be in place before the page's own code runs, or the earliest shifts would go
  // unseen. The list hangs on `window` because the test reads it later from outside.
  await page.addInitScript(() => {
    const shifts: string[] = []
    Object.assign(window, { shifts })
    new PerformanceObserver((list) => {
      for (const entry of list.getEntries()) {
        const { value, sources } = entry as PerformanceEntry & { value: number; sources: { node?: Node | null }[] }
        // Shifts up to 0.001 are let pass as rounding. The class names are added so that a failure
        // tells which elements moved.
        if (value > 0.001) shifts.push(`${value.toFixed(3)} ${sources.map(({ node }) => (node as Element | null)?.className).join()}`)
      }
    }).observe({ type: 'layout-shift' })
  })
  await page.goto('/m/')
  await expect(page.getByText('我是有底线的')).toBeAttached()
  await expect(page.getByRole('button', { name: /苗圃直采/ })).toBeVisible()
  expect(await page.evaluate(() => (window as unknown as { shifts: string[] }).shifts)).toEqual([])
})

test('a lost connection is told once, and one tap brings what is missing', async ({ page }) => {
  await fault(page, { action: 'index/index', kind: 'lost' })
  await fault(page, { action: 'demand/indexdemandlist', kind: 'lost' })
  await page.goto('/m/')
  // Two requests are lost but one message is allowed, and the single tap below has to repeat both:
  // the heading and the demand links come from different answers.
  await expect(page.getByText('数据请求失败，请重试')).toHaveCount(1)
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByText('数据请求失败，请重试')).toBeHidden()
  await expect(page.getByRole('heading', { name: '庭院灵感' })).toBeAttached()
  await expect(page.getByRole('link', { name: /我需要：/ }).first()).toHaveAttribute('href', /tradingInfo\?trad_id=\d+$/)
})

test('the menu opens the engineering centre at the chosen class', async ({ page }) => {
  await page.goto('/m/')
  await page.getByRole('button', { name: '找设计' }).click()
  await expect(page.getByText('屋顶花园设计')).toBeVisible()
})

test('a picture opens the goods list for the whole of its word', async ({ page }) => {
  await page.goto('/m/')
  // The link is found by the encoded `&` in its keyword. Decoded too early, the word would end at
  // the `&`, and 铺装 would be searched for instead of 铺装&石材.
  await page.locator('a[href*="glist"][href*="%26"]').click()
  await expect(page).toHaveURL(/glist\?keyword=%E9%93%BA%E8%A3%85%26%E7%9F%B3%E6%9D%90$/)
  await expect(page.getByPlaceholder('铺装&石材')).toBeVisible()
})

test('a guest who taps the messages is asked to sign in, and may stay', async ({ page }) => {
  await page.goto('/m/')
  await page.getByRole('button', { name: '消息', exact: true }).click()
  await expect(page.getByText('您还没有登入,请先登入后操作')).toBeVisible()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(page.getByText('您还没有登入,请先登入后操作')).toBeHidden()
  await expect(page).toHaveURL(/\/pages\/index$/)
})

test('a member publishes one demand, however often the button is tapped', async ({ page }) => {
  await page.goto('/m/')
  await signIn(page)
  // Four blanks fall short of the five characters asked for, so a dialog comes up instead of a
  // request.
  await page.getByPlaceholder('我需要').fill('    ')
  const send = page.getByRole('button', { name: '马上为我推荐' })
  await send.click()
  await expect(page.getByText('请输入您的需求不低于5个字符')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()

  await page.getByPlaceholder('我需要').fill('给小院铺一条石板路')
  await page.getByPlaceholder('手机号').fill('+86 138-0000-0001')
  // The slow answer keeps the first request open while the second tap of the double click lands.
  // Without the delay the test might pass although nothing holds the second tap back.
  await fault(page, { action: 'publish/fabu', kind: 'slow', milliseconds: 300 })
  await send.dblclick()
  await expect(page.getByText('发布成功')).toBeVisible()
  // The whole list is compared, so a second request would fail here. The phone number typed as
  // `+86 138-0000-0001` is sent as its bare eleven digits.
  expect(await requests(page, 'publish/fabu')).toEqual([
    { action: 'publish/fabu', fields: expect.objectContaining({ title: '给小院铺一条石板路', phone: '13800000001' }) as object },
  ])
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByPlaceholder('我需要')).toHaveValue('给小院铺一条石板路')
})

test('the quick menu keeps off the form on a short screen', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 664 })
  await page.goto('/m/')
  const menu = page.getByRole('button', { name: '快捷菜单' })
  await expect(page.getByRole('button', { name: '马上为我推荐' })).toBeInViewport()
  await expect(menu).toBeHidden()
  // The wheel acts on what lies under the pointer, so the mouse is put over the page first.
  await page.mouse.move(200, 400)
  await page.mouse.wheel(0, 600)
  await expect(menu).toBeVisible()
})

test("a stranger's code opens as a web page and sets no inviter", async ({ page }) => {
  await page.goto('/m/')
  // The parameters look like those of our own posters, so the host has to decide: neither the
  // goods may open nor 9 be kept as inviter.
  await scan(page, 'http://stranger.test/?goods_id=101&invite=9')
  await expect(page).toHaveURL(/tourl\?url=http%3A%2F%2Fstranger\.test/)
  expect(await page.evaluate(() => localStorage.getItem('invite'))).toBeNull()
})

test('a poster of ours opens its goods and keeps the inviter', async ({ page, baseURL }) => {
  await page.goto('/m/')
  await scan(page, `${baseURL}/m/pages/main/item?goodsid=101&invite=2`)
  await expect(page).toHaveURL(/\/pages\/main\/item\?goodsid=101&invite=2$/)
  expect(await page.evaluate(() => localStorage.getItem('invite'))).toBe('"2"')
})

test('a scanned sign-in can be refused, and is given only when it is allowed', async ({ page }) => {
  const code = 'http://weixin.qq.com/q/02garden'
  const sent = async () => (await requests(page, 'member_index/goLogin')).map(({ fields }) => fields.type)
  await page.goto('/m/')
  await signIn(page)
  await scan(page, code)
  await expect(page.getByText('您正在使用扫码登入，请点击确认授权')).toBeVisible()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(page.getByText('您正在使用扫码登入，请点击确认授权')).toBeHidden()
  await scan(page, code)
  await page.getByRole('button', { name: '确认授权' }).click()
  await expect(page.getByText('登入成功')).toBeVisible()
  // A scan reports type 1 at once, and permission adds type 2. Scan, refuse, scan, allow therefore
  // gives 1, 1, 2; a 2 in second place would mean that the refusal was sent as consent.
  expect(await sent()).toEqual(['1', '1', '2'])
})

test('the guide is shown once', async ({ page }) => {
  await page.goto('/m/pages/main/guideIndex')
  await expect(page.getByRole('button', { name: '跳过' }).first()).toBeInViewport()
  // The first visit has to be remembered across a full load, as this second one goes straight to
  // the index.
  await page.goto('/m/pages/main/guideIndex')
  await expect(page).toHaveURL(/\/pages\/index$/)
  await expect(page.getByRole('navigation', { name: '主导航' })).toBeVisible()
})
