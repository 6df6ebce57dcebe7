/*
 * Checks the page that shows an outside address in a frame. The outside site is answered by a
 * route on the browser context, so no network is needed. Addresses that are not web pages get a
 * message and no frame.
 */
import { expect, test } from './road'

test('steps inside an outside page do not stay in the way back', async ({ page, context }) => {
  await context.route('http://outside.test/**', (route) =>
    route.fulfill({
      contentType: 'text/html; charset=utf-8',
      body: route.request().url().endsWith('/next') ? '<h1>Second</h1>' : '<h1>First</h1><a href="/next">Go on</a>',
    }),
  )
  await page.goto('/m/pages/web/tourl?url=http://outside.test/a?b=1&c=2')
  const browserLink = page.getByRole('link', { name: '在浏览器中打开' })
  await expect(browserLink).toHaveAttribute('href', 'http://outside.test/a?b=1&c=2')
  const outside = page.frameLocator('iframe')
  await outside.getByRole('link', { name: 'Go on' }).click()
  await expect(outside.getByText('Second')).toBeVisible()

  // The link in the frame has added an entry to the browser's history. One press must still leave
  // the whole page, not return the frame to "First".
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/\/m\/pages\/index$/)
  await expect(browserLink).toBeHidden()
})

test('an address that is no web page is refused', async ({ page }) => {
  await page.goto('/m/pages/web/tourl?url=javascript:alert(1)')
  await expect(page.getByText('无法打开此链接')).toBeVisible()
  await expect(page.locator('iframe')).toHaveCount(0)
})
