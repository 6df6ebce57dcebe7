import { doubleTap, expect, test } from './road'
import { hold } from './sandbox'

test.beforeEach(async ({ page }) => {
  await page.goto('/m/pages/dev/samples')
})

test('the region tapped last is chosen, and confirmed only when its own cities and districts are there', async ({ page }) => {
  await page.getByRole('button', { name: '选择地区' }).tap()
  const sheet = page.getByRole('dialog', { name: '选择地区' })
  const confirm = sheet.getByRole('button', { name: '确定' })
  await expect(confirm).toBeEnabled()

  const reply = await hold(page, 'area/area_list')
  await sheet.getByRole('option', { name: '广东省' }).tap()
  await sheet.getByRole('option', { name: '浙江省' }).tap()
  await expect(confirm).toBeDisabled()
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
  await page.goBack()
  await expect(sheet).toBeHidden()
  await expect(page.getByRole('heading', { level: 1, name: '样式一览' })).toBeVisible()
})

test('the second tap of a double tap leaves the sheet that the first has opened', async ({ page }) => {
  // Where the opened sheet leaves a strip of the page free.
  await doubleTap(page.getByRole('button', { name: '选择地址' }), { x: 20, y: 20 })
  const sheet = page.getByRole('dialog', { name: '选择地址' })
  await expect(sheet).toBeVisible()
  await sheet.getByRole('button', { name: '新增收货地址' }).tap()
  await expect(page.getByRole('heading', { level: 1, name: '扫一扫' })).toBeVisible()
})
