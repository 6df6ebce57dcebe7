import { chromium } from '@playwright/test'
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { build, preview } from 'vite'
import { ensureChromium } from './chromium.mjs'
import { ensurePackages } from './packages.mjs'

// Measures what the client costs a phone. Figures depend on the machine: compare runs on one machine only.
ensurePackages()
const executablePath = ensureChromium()
await build({ logLevel: 'error' })
const server = await preview({ build: { outDir: 'dist' }, preview: { port: 4300 }, logLevel: 'error' })
const address = new URL('/m', server.resolvedUrls.local[0]).href
const browser = await chromium.launch({ executablePath })
const rows = []
const note = (what, value, aim) => rows.push({ what, value, aim })

const openPhone = async ({ plainPictures = true } = {}) => {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true })
  // The sandbox draws its pictures with many shapes; a shop's photos cost far less, and they are not what is measured.
  if (plainPictures) await context.route('**/mo_bile/picture/**', (route) => route.fulfill({ path: 'public/static/nopic.png' }))
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
  const metric = async (name) => (await devtools.send('Performance.getMetrics')).metrics.find((one) => one.name === name).value
  return { page, devtools, metric, close: () => context.close() }
}
const kilobytes = (path) => gzipSync(readFileSync(join('dist', path.replace(/^\/m\//, '')))).length / 1024

async function firstScreen() {
  const { page, close } = await openPhone()
  await page.addInitScript(() => {
    const look = () => (document.querySelector('.tab-bar') ? (window.firstDrawn = performance.now()) : requestAnimationFrame(look))
    look()
  })
  await page.goto(`${address}/pages/index`)
  await page.getByRole('navigation', { name: '主导航' }).waitFor()
  await page.waitForLoadState('networkidle')
  // What is fetched from then on serves what comes next.
  const first = await page.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .filter(({ name, startTime }) => name.endsWith('.js') && startTime < window.firstDrawn)
      .map(({ name }) => new URL(name).pathname),
  )
  const size = [...new Set(first)].reduce((sum, path) => sum + kilobytes(path), 0)
  note('First screen, JavaScript (gzip)', `${size.toFixed(1)} kB`, '70 kB')
  await close()
}

/** Runs in the page: how much of what people see has moved by itself, and what did first. */
const shifts = () =>
  new Promise((resolve) => {
    const found = []
    const note = (list) => found.push(...list.getEntries().filter(({ hadRecentInput }) => !hadRecentInput))
    new PerformanceObserver(note).observe({ type: 'layout-shift', buffered: true })
    // What lies in the buffer is told in a turn of its own.
    setTimeout(() => {
      const largest = found.toSorted((one, other) => other.value - one.value)[0]?.sources[0]?.node
      resolve({ sum: found.reduce((sum, { value }) => sum + value, 0), of: (largest?.className ?? largest?.parentElement?.className)?.toString() || largest?.nodeName })
    }, 100)
  })

/** Every page as it opens for a member and a store whose replies are 300 ms late, by itself and as others link to it. */
async function quietPages() {
  // Pictures have to have their own shapes.
  const { page, close } = await openPhone({ plainPictures: false })
  const entry = (action, form) => page.request.post(`${address.slice(0, -2)}/mo_bile/index.php?app=${action}`, { form: { ...form, password: 'garden123' } }).then((reply) => reply.json())
  const [buyer, seller] = [await entry('login', { username: '13800000001' }), await entry('seller_login', { seller_name: '青禾苗圃' })]
  await page.addInitScript(([{ key, username, userid }, store]) => {
    const values = { key, username, userid, seller_key: store.key, seller_name: store.seller_name, store_name: store.store_name }
    for (const name in values) localStorage.setItem(name, JSON.stringify(values[name]))
  }, [buyer.datas, seller.datas])
  await page.route('**/mo_bile/index.php**', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 300))
    await route.continue().catch(() => {})
  })
  const files = readdirSync('src/pages', { recursive: true }).filter((file) => file.endsWith('.vue') && !file.startsWith('dev'))
  const waiting = new Map(files.map((file) => file.replaceAll('\\', '/').slice(0, -4)).map((path) => [path, `/m/pages/${path}`]))
  const details = new Set()
  const restless = []
  let worst = 0
  for (const [name, at] of waiting) {
    await page.goto(new URL(at, address).href, { waitUntil: 'networkidle' })
    // Without what it is asked for a page leads on.
    if (!page.url().includes(name.split(' ')[0])) continue
    const { sum, of } = await page.evaluate(shifts)
    worst = Math.max(worst, sum)
    if (sum >= 0.02) restless.push({ page: name, shift: sum.toFixed(3), of })
    const links = await page.locator('.page-frame:not(.page-frame-covered) a[href*="/pages/"]').evaluateAll((found) => found.map((link) => link.getAttribute('href')))
    for (const link of links) {
      const path = new URL(link, address).pathname.replace('/m/pages/', '')
      if (!link.includes('?') || details.has(path)) continue
      details.add(path)
      waiting.set(`${path} of a link`, link)
    }
  }
  note(`Layout shift of ${waiting.size} pages, the worst`, worst.toFixed(3), 'below 0.02')
  await close()
  if (restless.length) console.table(restless)
}

/** Runs in the page: the time from a tap to the goods being seen, less the time in which the back end was asked. */
async function openingCost() {
  performance.clearResourceTimings()
  const tap = await new Promise((resolve) => addEventListener('click', ({ timeStamp }) => resolve(timeStamp), { once: true, capture: true }))
  const isDrawn = () => document.querySelector('.page-frame:not([inert]) .price-text')
  while (!isDrawn() || !location.pathname.endsWith('/item')) await new Promise(requestAnimationFrame)
  // This is still before the frame is drawn; a timer comes after it.
  await new Promise((resolve) => setTimeout(resolve))
  const drawn = performance.now()
  const asked = performance.getEntriesByType('resource').find(({ name }) => name.includes('goods_detail'))
  return drawn - tap - (asked.responseEnd - asked.startTime)
}

const goodsList = (page) => page.locator('.page-frame:not([inert]) .goods-item')

/** Opens goods from the list and goes back, as a buyer does all day. */
async function openPages() {
  const { page, devtools, metric, close } = await openPhone()
  await page.goto(`${address}/pages/web/glist`)
  await goodsList(page).first().waitFor()
  const visit = async (index) => {
    await goodsList(page).nth(index % 6).click()
    await page.waitForURL(/pages\/main\/item/)
    await page.waitForLoadState('networkidle')
    await page.getByRole('button', { name: '返回' }).last().click()
    await page.waitForURL(/glist/)
    await page.waitForLoadState('networkidle')
  }
  const memory = async () => {
    await devtools.send('HeapProfiler.collectGarbage')
    return { heap: (await metric('JSHeapUsedSize')) / 1048576, nodes: await metric('Nodes') }
  }
  for (let visits = 0; visits < 6; visits++) await visit(visits)
  const before = await memory()
  for (let visits = 0; visits < 50; visits++) await visit(visits)
  const after = await memory()
  note('Fifty pages opened and closed, heap', `${(after.heap - before.heap).toFixed(2)} MB more`, 'about 0')
  note('Fifty pages opened and closed, nodes', `${after.nodes - before.nodes} more`, 'about 0')

  note('Goods page opened, processor 4 × slower', await slowOpening({ page, devtools }, 7), '100 ms')
  await close()
}

/** Opens goods from the list's beginning on a processor 4 times slower: what the middle one of the visits costs. */
async function slowOpening({ page, devtools }, visits) {
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  // A good phone network; the sandbox itself answers faster than any shop can.
  await page.route(/zeb=goods_detail/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 100))
    await route.continue()
  })
  const costs = []
  for (let visit = 0; visit < visits; visit++) {
    const cost = page.evaluate(openingCost)
    await goodsList(page).nth(visit % 6).click()
    costs.push(await cost)
    await page.waitForLoadState('networkidle')
    await page.goBack()
    await page.waitForURL(/glist/)
  }
  costs.sort((a, b) => a - b)
  return `${costs[(visits - 1) / 2].toFixed(0)} ms beyond the reply`
}

async function longList() {
  const { page, devtools, close } = await openPhone()
  await page.route(/zeb=goods_list/, async (route) => {
    const reply = await (await route.fetch()).json()
    const few = reply.datas.goods_list
    reply.datas.goods_list = Array.from({ length: 1000 }, (_, index) => ({ ...few[index % few.length], goods_id: few[index]?.goods_id ?? 100_000 + index }))
    await route.fulfill({ json: { ...reply, hasmore: false } })
  })
  await page.goto(`${address}/pages/web/glist`)
  await goodsList(page).nth(999).waitFor({ state: 'attached' })
  const frames = await page.evaluate(
    () =>
      new Promise((resolve) => {
        const scroller = document.querySelector('.page-frame:not([inert]) .page-scroll')
        const times = []
        const step = (now) => {
          times.push(now)
          scroller.scrollTop += 60
          if (times.length < 300) requestAnimationFrame(step)
          else resolve(times.slice(1).map((time, index) => time - times[index]))
        }
        requestAnimationFrame(step)
      }),
  )
  const late = frames.filter((time) => time > 25).length
  note('Scrolling 1,000 rows, late frames', `${late} of ${frames.length}`, '0')
  await page.evaluate(() => document.querySelector('.page-frame:not([inert]) .page-scroll').scrollTo(0, 0))
  note('Goods page opened with 1,000 rows loaded, processor 4 × slower', await slowOpening({ page, devtools }, 5), '500 ms')
  await close()
}

try {
  await firstScreen()
  await quietPages()
  await openPages()
  await longList()
  console.table(rows)
} finally {
  await browser.close()
  await server.close()
}
process.exit(0)
