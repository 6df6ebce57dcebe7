import { beforeEach, expect, test, vi } from 'vitest'
import { fakeBackEnd } from '@/common/app/testing'
import { readStorage, writeStorage } from '@/platform/storage'
import { retryCookieCart, updateCookieCart } from '@/features/guest-cart/cartMerge'
import { readSignedIn, startSession, type SessionKind } from './complete'

vi.mock('@/platform/dialogs', () => ({ toast: vi.fn(), modal: vi.fn(), showLoading: () => () => {} }))

const names = ['username', 'userid', 'key', 'expire', 'refresh', 'user_type', 'qita']
const signedIn = { username: 'Li', userid: 7, key: 'new', expire_time: 99, refresh_token: 'token', user_type: 1 }

beforeEach(() => {
  localStorage.clear()
  names.forEach((name) => writeStorage(name, 'former'))
})

test.each<[SessionKind, unknown[]]>([
  ['renewable', ['Li', 7, 'new', 99, 'token', 1, undefined]],
  ['provider', ['Li', 7, 'new', undefined, undefined, undefined, '3']],
  ['plain', ['Li', 7, 'new', undefined, undefined, undefined, undefined]],
])('a %s session leaves nothing of the former member', (kind, values) => {
  expect(startSession(signedIn, kind)).toBe(true)
  expect(names.map((name) => readStorage(name))).toEqual(values)
})

test('a reply that names nobody changes nothing', () => {
  expect([startSession(readSignedIn(null)), startSession(readSignedIn({ username: 'Li' }))]).toEqual([false, false])
  expect(readStorage('key')).toBe('former')
})

test.each([
  { reply: { code: 200, datas: 1 }, left: undefined },
  { reply: { code: 200, datas: { error: '商品已下架' } }, left: '12,3|15,1' },
  { reply: undefined, left: '12,3|15,1' },
])('the guest cart after $reply', async ({ reply, left }) => {
  writeStorage('goods_cart', '12%2C3|15,1')
  const log = fakeBackEnd(({ action }) => {
    if (action !== 'member_cart/cart_batchadd') return { code: 200, datas: {} }
    expect(readStorage('goods_cart')).toBeUndefined()
    return reply
  })
  startSession(signedIn)
  await updateCookieCart()
  expect(log[0]).toEqual({ action: 'member_cart/cart_batchadd', fields: expect.objectContaining({ key: 'new', cartlist: '12,3|15,1' }) })
  expect(readStorage('goods_cart')).toBe(left)
})

test('a cart whose way was cut off goes along with the next one', async () => {
  writeStorage('goods_cart_underway', '12,3')
  writeStorage('goods_cart', '15,1')
  const log = fakeBackEnd(() => ({ code: 200, datas: 1 }))
  startSession(signedIn)
  await updateCookieCart()
  expect(log[0]?.fields.cartlist).toBe('12,3|15,1')
  expect(readStorage('goods_cart_underway')).toBeUndefined()
})

test.each([
  { held: {}, ok: true, sent: '12,3|15,1', left: undefined },
  { held: { 12: 3 }, ok: true, sent: '15,1', left: undefined },
  { held: { 12: 3, 15: 4 }, ok: true, sent: undefined, left: undefined },
  { held: { 12: 3 }, ok: false, sent: '15,1', left: '15,1' },
])('a second try sends only what the cart with $held lacks', async ({ held, ok, sent, left }) => {
  writeStorage('goods_cart_underway', '12,3')
  writeStorage('goods_cart', '15,1')
  const log = fakeBackEnd(() => (ok ? { code: 200, datas: 1 } : undefined))
  expect(await retryCookieCart((goodsId) => (held as Record<number, number>)[goodsId] ?? 0)).toBe(ok && Boolean(sent))
  expect(log[0]?.fields.cartlist).toBe(sent)
  expect([readStorage('goods_cart'), readStorage('goods_cart_underway')]).toEqual([left, undefined])
})
