/*
 * Checks what signing in does to the browser's storage and to the guest's cart. Each test starts
 * with a former member's values in storage, signs in against a fake back end, and then compares
 * the requests that were sent with what storage still holds. The later tests follow the cart
 * through refused goods and through a reply that got lost.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { buyerSession } from '@/common/app'
import { fakeBackEnd } from '@/common/app/testing'
import { readStorage, writeStorage } from '@/platform/storage'
import { retryCookieCart, updateCookieCart } from '@/features/guest-cart/cartMerge'
import { readSignedIn, startSession, type SessionKind } from './complete'

// `showLoading` has to return a function, as its caller ends the indicator by calling it.
vi.mock('@/platform/dialogs', () => ({ toast: vi.fn(), modal: vi.fn(), showLoading: () => () => {} }))

/**
 * The expected values in the first table stand in this order.
 */
const names = ['username', 'userid', 'key', 'expire', 'refresh', 'user_type', 'qita']
/**
 * The reply's `expire_time` and `refresh_token` are stored as `expire` and `refresh`.
 */
const signedIn = { username: 'Li', userid: 7, key: 'new', expire_time: 99, refresh_token: 'token', user_type: 1 }

beforeEach(() => {
  // The last test moves the clock, which would otherwise carry over into the next one.
  vi.useRealTimers()
  localStorage.clear()
  names.forEach((name) => writeStorage(name, 'former'))
  buyerSession.followPerson()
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
  // The second reply has a username but no key, and the key alone decides.
  expect([startSession(readSignedIn(null)), startSession(readSignedIn({ username: 'Li' }))]).toEqual([false, false])
  expect(readStorage('key')).toBe('former')
})

/** A back end whose cart holds these quantities by goods id. */
function cartWith(held: Partial<Record<number, number>>, reply: object | undefined) {
  const goods = Object.entries(held).map(([goods_id, goods_num]) => ({ goods_id, goods_num }))
  const log = fakeBackEnd(({ action }) => (action === 'member_cart/cart_batchadd' ? reply : { code: 200, datas: { cart_list: [{ goods }] } }))
  // The log is read when the returned function is called, so it includes requests made after the
  // setup.
  return () => log.filter(({ action }) => action === 'member_cart/cart_batchadd').map(({ fields }) => fields.cartlist)
}
const done = { code: 200, datas: 1 }

// When the whole list is refused, each entry is expected to go again by itself: "12,3|15,1", then
// "12,3", then "15,1". Only the refused "15,1" stays in storage.
test.each([
  { gone: 'nothing', left: undefined, sent: ['12,3|15,1'] },
  { gone: '15,1', left: '15,1', sent: ['12,3|15,1', '12,3', '15,1'] },
])("what can't be had any more, here $gone, stays the guest's and keeps nothing else out", async ({ gone, left, sent }) => {
  // One comma is stored encoded, yet both entries have to be sent with a plain one.
  writeStorage('goods_cart', '12%2C3|15,1')
  const log = fakeBackEnd(({ fields }) => (String(fields.cartlist).includes(gone) ? { code: 200, datas: { error: '商品已下架' } } : { code: 200, datas: { cart_list: [] } }))
  startSession(signedIn)
  await updateCookieCart()
  const lists = log.filter(({ action }) => action === 'member_cart/cart_batchadd').map(({ fields }) => fields.cartlist)
  expect([lists, readStorage('goods_cart')]).toEqual([sent, left])
})

// The member had 2 of goods 12, and the guest adds 3 of them and 1 of goods 15. A cart with 5 and
// 1 shows that the request arrived; one still at 2 shows that it didn't, so the goods go again.
// With 4 neither fits, and the person is asked. An undefined `isMissing` also means that no
// question may be put.
test.each([
  { case: 'has got them', now: { 12: 5, 15: 1 }, isMissing: undefined, sent: undefined },
  { case: 'had as many before', now: { 12: 2 }, isMissing: undefined, sent: '12,3|15,1' },
  { case: 'has changed, and they are missed', now: { 12: 4 }, isMissing: true, sent: '12,3|15,1' },
  { case: 'has changed, and they are not missed', now: { 12: 4 }, isMissing: false, sent: undefined },
])("what a lost reply left of the guest's goods, where the member's cart $case", async ({ now, isMissing, sent }) => {
  writeStorage('goods_cart', '12,3|15,1')
  // An undefined reply stands for a lost one; the cart itself can still be read, with 2 of goods
  // 12.
  cartWith({ 12: 2 }, undefined)
  startSession(signedIn)
  await updateCookieCart()
  // By then the request has arrived or never will.
  vi.setSystemTime(Date.now() + 60_000)
  const ask = vi.fn(() => Promise.resolve(isMissing))
  // A new log begins here, so `sentNow` leaves out the first attempt.
  const sentNow = cartWith(now, done)
  expect(await retryCookieCart(ask)).toBe(Boolean(sent))
  expect([sentNow(), ask.mock.calls.length]).toEqual([sent ? [sent] : [], isMissing === undefined ? 0 : 1])
  // Once is enough.
  expect(await retryCookieCart(ask)).toBe(false)
})
