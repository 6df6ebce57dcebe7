// @vitest-environment node
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { page } from './frame/controller'
import { handle } from './index'

/**
 * One server serves all the tests of this file; they keep apart by naming different worlds in the
 * cookie.
 */
let server: Server
let root = ''
beforeAll(async () => {
  server = createServer((request, response) => handle(request, response, () => response.end('next')))
  // Port 0 lets the system choose a free port, which can be read only once the server listens.
  await new Promise<void>((done) => server.listen(0, done))
  root = `http://localhost:${(server.address() as AddressInfo).port}/mo_bile`
})
afterAll(() => server.close())

interface Envelope {
  login?: string | number
  datas: { key: string; refresh_token: string; error?: string; cart_count?: number }
}

/**
 * Splits the action into the two query fields: "member_cart/cart_count" gives `app=member_cart`
 * and `zeb=cart_count`, while "login" leaves `zeb` empty.
 */
async function post(action: string, fields: Record<string, string>, world = 'one'): Promise<Envelope> {
  const [app, zeb = ''] = action.split('/')
  const reply = await fetch(`${root}/index.php?app=${app}&zeb=${zeb}`, {
    method: 'POST',
    body: new URLSearchParams(fields),
    headers: { cookie: `sandbox-world=${world}` },
  })
  return (await reply.json()) as Envelope
}
const signIn = async (world?: string) => (await post('login', { username: '13800000001', password: 'garden123' }, world)).datas
const cartCount = (key: string, world?: string) => post('member_cart/cart_count', { key }, world)
/**
 * Sets the fault in world "one", the default of `post`, so only requests to that world meet it.
 */
const fault = (fault: object) =>
  fetch(`${root}/sandbox/faults`, { method: 'POST', body: JSON.stringify(fault), headers: { cookie: 'sandbox-world=one' } })

test('an expired key is refused until it is renewed, and a refresh token serves once', async () => {
  const { key, refresh_token } = await signIn()
  expect((await cartCount(key)).datas.cart_count).toBe(0)
  await fault({ action: 'member_cart/cart_count', kind: 'expire' })
  // The fault is set for a single request, yet the second call is refused as well: the expiry has
  // to stay with the session after the fault is used up.
  expect([(await cartCount(key)).login, (await cartCount(key)).login]).toEqual(['-1', '-1'])

  const renewed = (await post('login/refreshtoken', { refresh_token })).datas
  expect((await cartCount(renewed.key)).datas.cart_count).toBe(0)
  // The first renewal has spent this token, so the answer is "-2", sign in again, and not "-1",
  // renew.
  expect((await post('login/refreshtoken', { refresh_token })).login).toBe('-2')
})

test('a key is good for its own world and its own kind of account only', async () => {
  const { key } = await signIn()
  // A missing key is told apart from a bad one: 0 here, "-2" below.
  expect((await cartCount('')).login).toBe(0)
  expect((await cartCount(key, 'other')).login).toBe('-2')
  // This session is in the same world, so only its kind can be the reason for the refusal.
  const seller = (await post('seller_login', { seller_name: '青禾苗圃', password: 'garden123' })).datas
  expect((await cartCount(seller.key)).login).toBe('-2')
})

test('faults meet as many requests as they were set for', async () => {
  const { key } = await signIn()
  await fault({ action: '*', kind: 'refuse', text: '稍后再试', times: 2 })
  // The awaits run one after another, so it is certain that the third request comes after the two
  // faults are spent.
  const errors = [await cartCount(key), await cartCount(key), await cartCount(key)].map((reply) => reply.datas.error)
  expect(errors).toEqual(['稍后再试', '稍后再试', undefined])
  // A lost request has no reply at all, so `fetch` itself must reject.
  await fault({ action: '*', kind: 'lost' })
  await expect(cartCount(key)).rejects.toThrow()
})

// Each row names an action that adds something, the fields it needs, and the list where the new
// row should turn up.
test.each([
  ['member_fund/pd_add', { amount: '12' }, 'member_fund/pdrechargelist'],
  ['member_fund/pd_out', { amount: '12', bankname: '支付宝', bankno: '1', password: '123456' }, 'member_fund/pdcashlist'],
  ['publish/fabu', { title: '修剪竹林', phone: '13800000001' }, 'publish_order/publishorder_list'],
  ['member_address/address_add', { true_name: '张园', address: '竹林路1号', area_id: '330106' }, 'member_address/address_list'],
])('%s: people who try the product find it on top of its list, roads have to look for it', async (action, fields, list) => {
  for (const [world, isOnTop] of [['', true], ['road', false]] as const) {
    const { key } = await signIn(world)
    const firstRow = async () => {
      // The lists come under names that differ by action, so the first value in `datas` is taken,
      // whatever it is called.
      const [rows] = Object.values((await post(list, { key, state_type: '1' }, world)).datas as object) as unknown[][]
      return JSON.stringify(rows![0])
    }
    const before = await firstRow()
    expect((await post(action, { key, ...fields }, world)).datas?.error).toBeUndefined()
    // Compares the first row as text before and after: it must change in one world and stay the
    // same in "road".
    expect((await firstRow()) !== before).toBe(isOnTop)
  }
})

test('pages of a list', () => {
  const rows = Array.from({ length: 21 }, (_, place) => place)
  // 21 rows at ten a page make three pages, the last holding only row 20.
  expect(page(rows, { page: '10', curpage: '3' })).toEqual({ rows: [20], more: { hasmore: false, page_total: 3 } })
  expect(page(rows, { curpage: '2' }).more.hasmore).toBe(true)
  // A negative page and a size that is no number fall back to page 1 and size 10.
  expect(page(rows, { curpage: '-1', page: 'x' }).rows).toEqual(rows.slice(0, 10))
  // With exactly 20 rows the second page is full but is the last one: 20 < 20 is false.
  expect(page(rows.slice(0, 20), { curpage: '2' }).more.hasmore).toBe(false)
})
