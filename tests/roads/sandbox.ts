import type { BrowserContext, Page } from '@playwright/test'
import type { SandboxState } from '../../sandbox/frame/desk'
import type { Fault } from '../../sandbox/records'

const desk = '/mo_bile/sandbox'

/** Gives the browser a back end of its own. */
export async function newWorld(context: BrowserContext, baseURL: string): Promise<void> {
  await context.addCookies([{ name: 'sandbox-world', value: crypto.randomUUID(), url: baseURL }])
}

/** Makes the next requests of an action go wrong. */
export async function fault(page: Page, fault: Fault): Promise<void> {
  const reply = await page.request.post(`${desk}/faults`, { data: fault })
  if (!reply.ok()) throw new Error(`The sandbox knows no such fault: ${JSON.stringify(fault)}`)
}

/** Keeps the next requests of an action on their way, however long the page takes meanwhile, until the returned function is called. */
export async function hold(page: Page, action: string, times?: number): Promise<() => void> {
  const [app, zeb] = action.split('/')
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  const isMeant = ({ searchParams }: URL) => searchParams.get('app') === app && searchParams.get('zeb') === zeb
  await page.route(isMeant, async (route) => {
    await released
    await route.continue()
  }, { times })
  return release
}

export async function sandboxState(page: Page): Promise<SandboxState> {
  return (await (await page.request.get(`${desk}/state`)).json()) as SandboxState
}

/** The requests that an action has received, with their fields. */
export async function requests(page: Page, action: string) {
  return (await sandboxState(page)).requests.filter((request) => request.action === action)
}

/** Lets a store do what waits for it: "order-2" sends order 2. */
export async function sellerDoes(page: Page, id: string): Promise<void> {
  const reply = await page.request.post(`${desk}/seller`, { data: { id } })
  if (!reply.ok()) throw new Error(`Nothing waits for a store under "${id}"`)
}

/** What the store of the first orders does with one of them at its own desk: "order_cancel". */
export async function storeSends(page: Page, action: string, form: Record<string, string | number>): Promise<void> {
  const send = async (path: string, fields: typeof form) =>
    (await (await page.request.post(`/mo_bile/index.php?app=${path}`, { form: fields })).json()) as { datas: { key: string; error?: string } }
  const { datas: { key } } = await send('seller_login', { seller_name: 'Arbena自营', password: 'garden123' })
  const { datas: { error } } = await send(`seller_order&zeb=${action}`, { key, ...form })
  if (error) throw new Error(error)
}

/** Reads the captcha in sight and types it. */
export async function typeCaptcha(page: Page, hint = '请输入验证码'): Promise<void> {
  const picture = page.getByRole('button', { name: '换一张图形验证码' }).locator('img').locator('visible=true')
  const key = new URL((await picture.getAttribute('src'))!, page.url()).searchParams.get('k')!
  await page.getByPlaceholder(hint, { exact: true }).locator('visible=true').fill((await sandboxState(page)).captchas[key]!)
}

/** The code that the phone received last. */
export async function latestSms(page: Page, phone: string): Promise<string> {
  const code = (await sandboxState(page)).smsCodes.findLast((sms) => sms.phone === phone)?.code
  if (!code) throw new Error(`No SMS went to ${phone}`)
  return code
}

async function begin(page: Page, action: string, form: Record<string, string>, names: Record<string, string>): Promise<void> {
  const reply = await page.request.post(`/mo_bile/index.php?app=${action}`, { form: { ...form, password: 'garden123' } })
  const { datas } = (await reply.json()) as { datas: Record<string, unknown> }
  const session = Object.entries(datas).map(([name, value]) => [names[name] ?? name, JSON.stringify(value)] as const)
  await page.evaluate((entries) => entries.forEach(([name, value]) => localStorage.setItem(name, value)), session)
}

/** Signs a member in, the first one if no other is named; the page has to stand on the site already, and sees it from its next load or show. */
export const signIn = (page: Page, username = '13800000001') =>
  begin(page, 'login', { username }, { refresh_token: 'refresh', expire_time: 'expire' })

/** The same for a store's account. */
export const signInSeller = (page: Page, seller_name = '青禾苗圃') =>
  begin(page, 'seller_login', { seller_name }, { key: 'seller_key', refresh_token: 'seller_refresh', expire_time: 'seller_expire' })
