/*
 * Compares the page addresses written in the sources with the page files on disk, then opens those
 * pages in a browser. The list of pages is built once, when the module loads, and serves both as
 * the measure for links and as the source of the batches. In a batch a page is opened by its bare
 * path first; a link with a query found on the way is kept, so that its page can be opened again
 * with it. Faults of the tabs gather in one array, which has to be empty at the end.
 */
import { readdirSync, readFileSync } from 'node:fs'
import type { BrowserContext } from '@playwright/test'
import { expect, test } from './road'
import { signIn, signInSeller } from './sandbox'

const filesBelow = (folder: string) => readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((name) => `${folder}/${name.replaceAll('\\', '/')}`)

/** Every file below `pages` is a page, at its own path. */
const pages = filesBelow('src/pages').filter((file) => file.endsWith('.vue') && !file.includes('/dev/')).map((file) => file.slice(3, -4)).sort()
/**
 * The host is there because `URL` can't parse a relative address without a base.
 * `/m/pages/my/join?state=13` becomes `/pages/my/join`, the form in which `pages` holds it.
 */
const pathOf = (address: string) => new URL(address, 'http://any').pathname.replace(/^\/m\//, '/')

test('every page to which the code leads is there', () => {
  // The lookbehind leaves out `x.test.ts` and `testing.ts`, whose addresses needn't be real pages.
  const named = ['src/common', 'src/features', 'src/pages'].flatMap(filesBelow).filter((file) => /(?<!\.test|\/testing)\.(ts|vue)$/.test(file))
    .flatMap((file) => [...readFileSync(file, 'utf8').matchAll(/['"`](\/pages\/[\w/]*\w)['"`?]/g)].map(([, path]) => path!))
  // Without this, a pattern that matches nothing would let the next check pass on an empty list.
  expect(named.length).toBeGreaterThan(100)
  expect([...new Set(named)].filter((path) => !pages.includes(path))).toEqual([])
})

/** Opens a page as the first one of a tab, and gives the addresses to which it leads. */
async function open(context: BrowserContext, address: string, faults: string[]): Promise<string[]> {
  const page = await context.newPage()
  page.on('pageerror', (error) => faults.push(`${page.url()}: ${error.message}`))
  await page.goto(`/m${address}`)
  const front = page.locator('.page-frame:not(.page-frame-covered)')
  await expect(front.locator('.page-content > *').first(), address).toBeAttached()
  // A skeleton or a failure still on show would mean that the links are read too early.
  await expect(front.locator(':is(.page-waiting, .page-failed, .bone):visible'), `${address} is still loading`).toHaveCount(0)
  await expect(page.getByText('该功能暂未开放'), address).toHaveCount(0)
  const links = await front.locator('a[href*="/pages/"]').evaluateAll((all) => all.map((link) => link.getAttribute('href')!.replace(/^\/m/, '')))
  await page.close()
  return links
}

const together = 20
for (let first = 0; first < pages.length; first += together) {
  const paths = pages.slice(first, first + together)

  test(`pages open by their own address, with and without what they are asked for: ${paths[0]} to ${paths.at(-1)}`, async ({ page, context }) => {
    test.slow()
    const faults: string[] = []
    await page.goto('/m/pages/web/scan')
    await signIn(page)
    await signInSeller(page)
    const details = new Map<string, string>()
    for (const address of paths) {
      for (const link of await open(context, address, faults)) {
        const path = pathOf(link)
        expect(pages, `${address} leads to ${link}`).toContain(path)
        // Links to pages of another batch are checked but not kept. If several links lead to one
        // page, the last one wins.
        if (link.includes('?') && paths.includes(path)) details.set(path, link)
      }
    }
    for (const address of details.values()) await open(context, address, faults)
    expect(faults).toEqual([])
  })
}
