/*
 * Runs the app in browsers that lack newer functions. One way takes away a list of them and still
 * has to get from the home tab to the payment sheet without an uncaught error; the other takes
 * away `Array.prototype.at` and has to end in the request to update the browser. Both change the
 * page through `addInitScript`, which runs before the app's own scripts.
 */
import { button, expect, openAsMember, paySheet, test } from './road'

/** Runs before the app: the phone is one of 2021 then. */
function forgetNewFunctions(): void {
  const gone: [object, string[]][] = [
    [window, ['structuredClone', 'requestIdleCallback', 'navigation', 'BarcodeDetector']],
    [URL, ['canParse', 'parse']],
    [AbortSignal, ['timeout', 'any']],
    [Object, ['hasOwn', 'groupBy']],
    [Promise, ['withResolvers', 'try']],
    [Array.prototype, ['findLast', 'findLastIndex', 'toReversed', 'toSorted', 'toSpliced', 'with']],
    [Set.prototype, ['union', 'difference', 'intersection']],
    [CanvasRenderingContext2D.prototype, ['roundRect']],
    [HTMLElement.prototype, ['inert', 'popover']],
  ]
  // The function is carried into the page as text, so it can use nothing declared outside it.
  // Deleting a name that the browser doesn't have does no harm.
  for (const [owner, names] of gone) for (const name of names) Reflect.deleteProperty(owner, name)
}

test('a phone of 2021 leads from the home tab to the payment', async ({ page }) => {
  const faults: string[] = []
  page.on('pageerror', ({ message }) => faults.push(message))
  await page.addInitScript(forgetNewFunctions)
  await openAsMember(page, '/m/')
  await page.locator('a[href*="/pages/main/item"]').locator('visible=true').first().tap()
  await button(page, '立即购买').tap()
  const sheet = page.getByRole('dialog', { name: '选择规格' })
  await sheet.getByRole('button', { name: '立即购买' }).tap()
  await button(page, '提交订单').tap()
  await expect(paySheet(page)).toBeVisible()
  expect(faults).toEqual([])
})

test('a phone that is too old for the app is told so', async ({ page }) => {
  await page.addInitScript(() => void Reflect.deleteProperty(Array.prototype, 'at'))
  await page.goto('/m/pages/main/item?goodsid=101')
  await page.waitForLoadState('networkidle')
  await expect(page.getByText('请更新浏览器')).toBeVisible()
})
