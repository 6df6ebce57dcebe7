import { expect, test, type Page } from '@playwright/test'
import { newWorld } from './sandbox'

test.beforeEach(({ context, baseURL }) => newWorld(context, baseURL!))

const heading = (page: Page, name: string) => page.getByRole('heading', { level: 1, name, exact: true })
const tab = (page: Page, name: string) => page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name })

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
  await page.reload()
  await page.goBack()
  await expect(page).toHaveURL(/\/m\/pages\/member$/)
  await page.goForward()
  await expect(page).toHaveURL(/\/m\/pages\/web\/login$/)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/\/m\/pages\/member$/)
})
