/*
 * Checks the sheets that open over a page on a touch screen: late replies, the way back, double
 * taps and reach on a low screen. The sample page is loaded before each test; those made from the
 * table at the end then sign in and go on to an address of their own. Where the state before a
 * reply matters, hold keeps the reply until the function it returned is called.
 */
import { doubleTap, expect, test } from './road'
import { hold, signIn } from './sandbox'

test.beforeEach(async ({ page }) => {
  await page.goto('/m/pages/dev/samples')
})

test('the region tapped last is chosen, and confirmed only when its own cities and districts are there', async ({ page }) => {
  await page.getByRole('button', { name: '选择地区' }).tap()
  const sheet = page.getByRole('dialog', { name: '选择地区' })
  const confirm = sheet.getByRole('button', { name: '确定' })
  // Waits until the first lists are there, so that the hold below meets the requests of the two
  // taps and not the first load.
  await expect(confirm).toBeEnabled()

  const reply = await hold(page, 'area/area_list')
  await sheet.getByRole('option', { name: '广东省' }).tap()
  await sheet.getByRole('option', { name: '浙江省' }).tap()
  await expect(confirm).toBeDisabled()
  // Old cities must go at once, or a province could be confirmed with a city of another.
  await expect(sheet.getByRole('listbox', { name: '城市' }).getByRole('option')).toHaveCount(0)
  reply()
  await expect(confirm).toBeEnabled()
  await confirm.tap()
  await expect(sheet).toBeHidden()
  await expect(page.getByRole('button', { name: '浙江省 杭州市 上城区' })).toBeVisible()
})

test('a page opened from a sheet comes back to it, and back then closes the sheet', async ({ page }) => {
  await page.getByRole('button', { name: '选择地址' }).tap()
  const sheet = page.getByRole('dialog', { name: '选择地址' })
  await sheet.getByRole('button', { name: '新增收货地址' }).tap()
  await expect(page.getByRole('heading', { level: 1, name: '扫一扫' })).toBeVisible()
  await page.goBack()
  await expect(sheet).toBeVisible()
  // The page and the sheet are two steps in the history: the first back leaves the page, the
  // second closes the sheet, and the samples stay.
  await page.goBack()
  await expect(sheet).toBeHidden()
  await expect(page.getByRole('heading', { level: 1, name: '样式一览' })).toBeVisible()
})

test('the second tap of a double tap leaves the sheet that the first has opened', async ({ page }) => {
  // Where the opened sheet leaves a strip of the page free.
  await doubleTap(page.getByRole('button', { name: '选择地址' }), { x: 20, y: 20 })
  const sheet = page.getByRole('dialog', { name: '选择地址' })
  await expect(sheet).toBeVisible()
  // A sheet that is just closing could still count as visible, so it is also used.
  await sheet.getByRole('button', { name: '新增收货地址' }).tap()
  await expect(page.getByRole('heading', { level: 1, name: '扫一扫' })).toBeVisible()
})

const checkout = '/m/pages/main/buy/buystep?goodsId=1401&buynum=1'
// A row gives the sheet's name, the address, the buttons to tap in turn, and the button at the
// sheet's end. With no openers the address alone has to open the sheet.
for (const [name, address, openers, last] of [
  ['选择规格', '/m/pages/main/item?goodsid=101', ['已选'], '立即购买'],
  ['选择地址', checkout, ['收货人：'], '新增收货地址'],
  ['使用自提门店', `${checkout}&ifchain=1&chainId=3`, [], '确定'],
  ['发票管理', checkout, ['发票信息', '需要并填写发票信息', '新增发票内容'], '确定'],
  ['支付', '/m/pages/my/orderlist', ['订单支付', '充值卡支付'], '确认支付'],
] as const) {
  test(`on a phone held sideways all of the sheet "${name}" can be reached`, async ({ page }) => {
    await page.setViewportSize({ width: 844, height: 330 })
    await signIn(page)
    await page.goto(address)
    for (const opener of openers) await page.locator('button', { hasText: opener }).first().tap()
    const sheet = page.getByRole('dialog', { name, exact: true })
    const button = sheet.getByRole('button', { name: last })
    await expect(button).toBeInViewport({ ratio: 1 })

    // Scripts scroll also what no finger can.
    await sheet.evaluate((panel) => {
      for (const part of [panel, ...panel.querySelectorAll<HTMLElement>('*')]) {
        // A script can still scroll what is hidden, but not what is clipped. Without this the tap
        // below could bring a control into view that no finger reaches.
        if (getComputedStyle(part).overflowY === 'hidden') (part as HTMLElement).style.overflow = 'clip'
      }
    })
    for (const control of await sheet.locator(':is(button, input, select):enabled').all()) {
      // A trial does all the checks of a tap, scrolling included, but doesn't tap, so the sheet
      // stays as it is for the next control.
      await control.tap({ trial: true })
      await expect(control).toBeInViewport({ ratio: 0.9 })
      // The last button has to be within reach again from wherever the control has scrolled the
      // sheet.
      await button.tap({ trial: true })
    }
  })
}
