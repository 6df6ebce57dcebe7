import { expect, test as base, type BrowserContext, type FileChooser, type Locator, type Page } from '@playwright/test'
import { newWorld, sandboxState, signIn, signInSeller } from './sandbox'

export { expect, type Locator, type Page } from '@playwright/test'

/** Runs in the browser: what the page gives so many milliseconds gets more of them. */
export function lengthen([from, to]: readonly [from: number, to: number]): void {
  const wait = window.setTimeout.bind(window) as (run: TimerHandler, delay?: number, ...rest: unknown[]) => number
  window.setTimeout = ((run: TimerHandler, delay?: number, ...rest: unknown[]) =>
    wait(run, delay === from ? to : delay, ...rest)) as typeof window.setTimeout
}
/** A short note is gone sooner than a busy machine may look for it. */
const shortNotes = [1500, 5000] as const

interface Phones {
  /** Somebody else's browser, on the same back end. */
  newPhone: () => Promise<Page>
}

/** Every test has a back end of its own, fresh and untouched by the others. */
export const test = base.extend<Phones>({
  context: async ({ context, baseURL }, use) => {
    await newWorld(context, baseURL!)
    await context.addInitScript(lengthen, shortNotes)
    await use(context)
  },
  newPhone: async ({ browser, context }, use) => {
    const phones: BrowserContext[] = []
    await use(async () => {
      const phone = await browser.newContext()
      phones.push(phone)
      await phone.addCookies(await context.cookies())
      await phone.addInitScript(lengthen, shortNotes)
      return phone.newPage()
    })
    for (const phone of phones) await phone.close()
  },
})

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })
export const heading = (page: Page, name: string) => page.getByRole('heading', { level: 1, name, exact: true })
export const tab = (page: Page, name: string) => page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name })
/** The head of the "mine" tab: who is signed in, or "点击登入". */
export const memberLink = (page: Page, name: string) => page.getByRole('link', { name: new RegExp(`^${name}`) })
export const purchaseSheet = (page: Page) => page.getByRole('dialog', { name: '选择规格' })
export const paySheet = (page: Page) => page.getByRole('dialog', { name: '支付', exact: true })
/** What the button for an SMS code says after a good one: each second's number is gone too soon to wait for it. */
export const smsSent = /^发送成功\(\d+\)$/

/** What the page says in a dialog; read, it is gone. */
export async function reads(page: Page, text: string): Promise<void> {
  const words = page.getByRole('alertdialog').getByText(text, { exact: true })
  await expect(words).toBeVisible()
  await button(page, '确定').tap()
  await expect(words).toBeHidden()
}

/** What the page does next in answer to a reply, it has done by then. */
export const atRest = (page: Page) => page.evaluate(() => new Promise((rest) => requestIdleCallback(rest)))

/** An order in anybody's list. */
export const orderCard = (page: Page, id: number) => page.getByRole('article', { name: `订单 ${8e11 + id}` })

/** The row of a list that says this, wherever it stands: most lists promise no order. */
export async function rowWith(rows: Locator, text: string): Promise<Locator> {
  const row = rows.filter({ hasText: text })
  const further = async () => {
    await rows.last().scrollIntoViewIfNeeded()
    return row.count()
  }
  await expect.poll(further).toBeGreaterThan(0)
  return row
}

/** Pays on the sheet that is in sight. */
export async function pay(page: Page): Promise<void> {
  await expect(paySheet(page)).toBeVisible()
  await button(page, '确认支付').tap()
  await button(page, '支付成功').tap()
  await reads(page, '订单支付成功')
}

/** Opens a page for a member who has signed in before. */
export async function openAsMember(page: Page, address: string, username?: string): Promise<void> {
  await page.goto('/m/pages/web/scan')
  await signIn(page, username)
  await page.goto(address)
}

export async function openAsSeller(page: Page, address: string, store?: string): Promise<void> {
  await page.goto('/m/pages/web/scan')
  await signInSeller(page, store)
  await page.goto(address)
}

/** On the login page. */
export async function signInByPassword(page: Page, account = '13800000001'): Promise<void> {
  await page.getByRole('tab', { name: '密码登陆' }).click()
  await page.getByPlaceholder('请输入账号/手机号/邮箱').fill(account)
  await page.getByPlaceholder('请输入密码').fill('garden123')
  await button(page, '登录').click()
}

/** Taps what asks for a file, and chooses this one. */
export async function chooseFile(opener: Locator, file: Parameters<FileChooser['setFiles']>[0]): Promise<void> {
  const chooser = opener.page().waitForEvent('filechooser')
  await opener.tap()
  await (await chooser).setFiles(file)
}

/** A value in the phone's storage. */
export const stored = (page: Page, name: string) =>
  page.evaluate((key) => JSON.parse(localStorage.getItem(key) ?? 'null') as unknown, name)

/** The orders of this test; those that every world begins with are older. */
export const newOrders = async (page: Page) => (await sandboxState(page)).orders.filter(({ placedAt }) => placedAt > Date.now() / 1000 - 300)

/**
 * Two taps on one place, whatever stands there by the second. Both are on their way before the page has answered the first:
 * a tap that waited for a busy machine would no longer belong to a double tap. From here on the page moves as it does for people.
 */
export async function doubleTap(target: Locator, at?: { x: number; y: number }): Promise<void> {
  await target.page().emulateMedia({ reducedMotion: 'no-preference' })
  await target.tap({ trial: true, position: at })
  const box = (await target.boundingBox())!
  const finger = { x: box.x + (at?.x ?? box.width / 2), y: box.y + (at?.y ?? box.height / 2) }
  const devtools = await target.page().context().newCDPSession(target.page())
  const touch = (type: 'touchStart' | 'touchEnd') =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: type === 'touchStart' ? [finger] : [] })
  await Promise.all([touch('touchStart'), touch('touchEnd'), touch('touchStart'), touch('touchEnd')])
  await devtools.detach()
}
