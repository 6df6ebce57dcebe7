/*
 * Checks how the buyer's and the seller's sessions expire, are renewed, end and change hands, by
 * sending requests to a fake back end and then reading storage, the open pages and the log of what
 * was sent. Both sessions start anew before each test, but the session objects themselves live on,
 * with the person and the turn they remember. Tests therefore compare a page id with one read
 * earlier in the same test. Replies that must arrive late are held back by a promise.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { modal, showLoading } from '@/platform/dialogs'
import { topPage } from '@/platform/pages'
import { readStorage, writeStorage } from '@/platform/storage'
import { buyerSession, checkLogin, memberRequest, sellerRequest, sellerSession, selleropt, upload_user, zebopt, zebopt1 } from '.'
import { fakeBackEnd, openPaths, openSomePage } from './testing'

/**
 * vi.mock is moved above the imports, so the function its factory refers to has to be created that
 * early too.
 */
const hideLoading = vi.hoisted(() => vi.fn())
vi.mock('@/platform/dialogs', () => ({
  toast: vi.fn(),
  modal: vi.fn(() => Promise.resolve(true)),
  showLoading: vi.fn(() => hideLoading),
}))

const orders = '/index.php?app=member_order&zeb=order_list'
const ended = { code: 200, login: -2, datas: {} }
const expired = { code: 200, login: '-1', datas: {} }
const issued = (key: string) => ({ code: 200, datas: { ok: true, key, refresh_token: `${key}-next`, expire_time: 99 } })
/**
 * The key is passed in by hand, so that a test can send one that is no longer stored.
 */
const askWith = (key: string) => zebopt({ url: orders, method: 'POST', data: { key, page: 1 } })

/** A promise that the test settles when it wants the reply to arrive. */
function later<Value>() {
  let arrive!: (value: Value) => void
  const reply = new Promise<Value>((resolve) => (arrive = resolve))
  return { reply, arrive }
}

beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
  openSomePage()
  // A refresh token and a type loosely equal to 1 make this session renewable; the seller's needs
  // type 2.
  buyerSession.start({ key: 'old', refresh: 'token', user_type: '1', username: 'Li' })
  sellerSession.start({ seller_key: 'shop', seller_refresh: 'shop-token', seller_type: 2 })
})

test('three requests that meet an expired key share one renewal and get one reply each', async () => {
  const log = fakeBackEnd(({ action, fields }) => {
    if (action === 'login/refreshtoken') return issued('new')
    return fields.key === 'new' ? { code: 200, datas: `page ${fields.page}` } : expired
  })
  // The first expired reply starts the renewal and the others wait for the same promise; then each
  // request is sent again with 'new'.
  const replies = await Promise.all([askWith('old'), askWith('old'), askWith('old')])
  expect(replies.map(({ datas }) => datas)).toEqual(['page 1', 'page 1', 'page 1'])
  expect(log.filter(({ action }) => action === 'login/refreshtoken')).toEqual([
    { action: 'login/refreshtoken', fields: expect.objectContaining({ refresh_token: 'token' }) },
  ])
  expect([readStorage('key'), readStorage('refresh'), readStorage('expire')]).toEqual(['new', 'new-next', 99])

  // A straggler that still carries the key from before needs no second renewal.
  expect((await askWith('old')).ok).toBe(true)
  // The expired 'old' differs from the stored 'new', so replacementFor hands over 'new' without
  // asking the back end.
  expect(log.filter(({ action }) => action === 'login/refreshtoken')).toHaveLength(1)
})

test('a key that another tab has renewed meanwhile serves here too', async () => {
  const log = fakeBackEnd(({ fields }) => {
    if (fields.key === 'new') return { code: 200, datas: 'orders' }
    // The username stays as it was, which marks this as a renewal: with another name the new key
    // would not be used for this request.
    writeStorage('key', 'new')
    return expired
  })
  expect(await askWith('old')).toMatchObject({ ok: true, datas: 'orders' })
  expect(log.map(({ fields }) => fields.key)).toEqual(['old', 'new'])
})

test('a list sorted by a field named key keeps it when it is sent again', async () => {
  // Both sends carry '3', so the fake can't tell them apart by key; the flag makes just the first
  // reply expired.
  let isExpired = true
  const log = fakeBackEnd(({ action }) => {
    if (action === 'login/refreshtoken') return issued('new')
    const reply = isExpired ? expired : { code: 200, datas: [] }
    isExpired = false
    return reply
  })
  await zebopt({ url: '/index.php?app=goods&zeb=goods_list&page=10', data: { key: '3' } })
  expect(log.filter(({ action }) => action === 'goods/goods_list').map(({ fields }) => fields.key)).toEqual(['3', '3'])
})

// None of these counts as the back end's own word: there is no answer, no datas, or a status of
// 500 and above. The session is kept for a later attempt, and `lost` is false because the order
// request itself was answered.
test.each([
  ['lost', undefined],
  ['answered by a gateway', 'Bad gateway'],
  ['answered by a failing server', new Response('{"code":500,"datas":{"error":"系统繁忙"}}', { status: 503 })],
])('a renewal that is %s leaves the page with the expired reply, and the session as it was', async (_, answer) => {
  fakeBackEnd(({ action }) => (action === 'login/refreshtoken' ? answer : expired))
  expect(await askWith('old')).toMatchObject({ ok: false, login: '-1', lost: false })
  expect(readStorage('key')).toBe('old')
  expect(openPaths()).toEqual(['pages/some'])
})

// The first two have no refresh token, so keepAlive signs out without trying a renewal. In the
// third, status and datas make the refusal the back end's word, and renew() signs out itself.
test.each([
  ['without a token', { key: 'old', username: 'Li' }],
  ['that began at a provider', { key: 'old', username: 'Li', qita: '3' }],
  ['whose renewal is refused', { key: 'old', refresh: 'token', user_type: 1 }],
])('an expired session %s leads to the login page', async (_, session) => {
  buyerSession.start(session)
  fakeBackEnd(({ action }) => (action === 'login/refreshtoken' ? { code: 400, datas: { error: 'no' } } : expired))
  expect((await askWith('old')).ok).toBe(false)
  expect(openPaths()).toEqual(['pages/some', 'pages/web/login'])
})

test('a burst of replies that end the session opens one login page and clears the keys', async () => {
  fakeBackEnd(() => ended)
  // The first reply removes the key; the others then no longer match the stored one and do
  // nothing.
  const replies = await Promise.all([askWith('old'), askWith('old'), askWith('old')])
  expect(replies.every(({ ok, error }) => !ok && error)).toBe(true)
  expect(openPaths()).toEqual(['pages/some', 'pages/web/login'])
  expect(['key', 'refresh', 'user_type', 'username'].map((name) => readStorage(name))).toEqual(Array(4).fill(undefined))
  expect(readStorage('seller_key')).toBe('shop')

  // The next session ends in the same way, also when it began in another tab.
  openSomePage()
  // signOut has barred a second login page since the burst; finding a key in storage lifts that
  // bar.
  writeStorage('key', 'second')
  writeStorage('username', 'Li')
  await askWith('second')
  expect(openPaths()).toEqual(['pages/some', 'pages/web/login'])
})

test('a seller whose renewal says that the session has ended comes to the seller login', async () => {
  fakeBackEnd(({ action }) => (action === 'seller_login/refreshtoken' ? ended : expired))
  await selleropt({ url: '/index.php?app=seller_order', data: { key: 'shop' } })
  expect(openPaths()).toEqual(['pages/some', 'pages/seller/login'])
  expect(readStorage('seller_key')).toBeUndefined()
  expect(readStorage('key')).toBe('old')
})

test.each([
  ['ended', ended],
  ['expired', expired],
  ['not signed in', { code: 200, login: 0, datas: {} }],
])('a late "%s" for the session before leaves the new one alone', async (_, answer) => {
  const late = later<unknown>()
  fakeBackEnd(() => late.reply)
  const asked = askWith('old')
  // The username is the same, so the turn doesn't move and the request runs to its end instead of
  // being rejected.
  buyerSession.start({ key: 'new', refresh: 'new-token', user_type: '1', username: 'Li' })
  late.arrive(answer)
  const reply = await asked
  expect(reply.ok).toBe(false)
  // For login 0 this holds because keepAlive has made it '-1'; a plain 0 would open the login page
  // and end the new session.
  expect(checkLogin(reply.login)).toBe(true)
  expect([readStorage('key'), readStorage('refresh')]).toEqual(['new', 'new-token'])
  expect(openPaths()).toEqual(['pages/some'])
})

test('a renewal that arrives after a new sign-in is dropped', async () => {
  const late = later<unknown>()
  const renewing = later<void>()
  fakeBackEnd(({ action }) => {
    if (action !== 'login/refreshtoken') return expired
    renewing.arrive()
    return late.reply
  })
  const asked = askWith('old')
  // Signing in before the renewal is under way would only show the stored key being taken over,
  // not a late renewal being dropped.
  await renewing.reply
  buyerSession.start({ key: 'new', refresh: 'new-token', username: 'Li' })
  late.arrive(issued('old-next'))
  expect((await asked).ok).toBe(false)
  expect(readStorage('key')).toBe('new')
})

test.each([
  ['member', memberRequest, 'old', () => buyerSession.start({ key: 'her', username: 'Wang' })],
  ['store', sellerRequest, 'shop', () => sellerSession.start({ seller_key: 'other', seller_name: '青石' })],
] as const)('what a %s has under way ends with the sign-in of another, and nothing more is sent with that key', async (_, ask, key, enter) => {
  // A name is needed here: followPerson ignores a change from a person it has no name for, so the
  // turn would stay.
  sellerSession.start({ seller_key: 'shop', seller_name: '青禾' })
  const late = later<unknown>()
  const log = fakeBackEnd(() => late.reply)
  const steps = (async () => {
    await ask('some/first_step')
    await ask('some/second_step')
  })()
  enter()
  late.arrive({ code: 200, datas: {} })
  await expect(steps).rejects.toThrow()
  expect(log.map(({ fields }) => fields.key)).toEqual([key])
})

// The second row is the moment between the other tab's two writes, key first and name after. A
// missing name also differs from the one remembered, so the pages are renewed in both cases.
test.each([
  ['her name', { username: 'Zhao', key: 'her' }],
  ['only her key', { username: undefined, key: 'her' }],
])('a tap before another tab has told who signed in there sends nothing: storage holds %s', async (_, values) => {
  const log = fakeBackEnd(() => ({ code: 200, datas: {} }))
  const before = topPage.value?.id
  for (const [name, value] of Object.entries(values)) writeStorage(name, value)
  await expect(memberRequest('member_order/order_cancel')).rejects.toThrow()
  expect(log).toEqual([])
  // The pages are hers from then on.
  expect(topPage.value?.id).not.toBe(before)
  expect((await memberRequest('member_order/order_list')).ok).toBe(true)
})

test('a new session keeps nothing of the former member, nor of a direct sign-in', () => {
  buyerSession.start({ key: 'direct', userid: 7, qita: '3' })
  buyerSession.start({ key: 'plain', username: 'Wang' })
  expect([readStorage('userid'), readStorage('qita')]).toEqual([undefined, undefined])
})

test('who signs in again finds the open pages as they were, and another person finds them begun anew', () => {
  const present = () => topPage.value?.id
  const first = present()
  // The key differs from the first one even for the same username, which shows that pages follow
  // the name and not the key.
  const enter = (username: string) => buyerSession.start({ key: username, username })
  buyerSession.end()
  enter('Li')
  expect(present()).toBe(first)
  buyerSession.end()
  enter('Wang')
  expect(present()).not.toBe(first)
  expect(openPaths()).toEqual(['pages/some'])
})

test('another store changes nothing for the buyer on the same phone: neither his page nor what he has under way', async () => {
  sellerSession.start({ seller_key: 'shop', seller_name: '青禾' })
  const late = later<unknown>()
  fakeBackEnd(() => late.reply)
  const before = topPage.value?.id
  const paying = memberRequest('member_buy/pay')
  // This raises the seller's turn alone and renews only pages that belong to stores.
  sellerSession.start({ seller_key: 'other', seller_name: '青石' })
  late.arrive({ code: 200, datas: {} })
  expect((await paying).ok).toBe(true)
  expect(topPage.value?.id).toBe(before)
})

test('a lost connection is told and leaves nothing waiting', async () => {
  fakeBackEnd(() => undefined)
  const file = new Blob(['x'])
  const replies = await Promise.all([askWith('old'), zebopt1({ url: orders }), upload_user({ url: orders, name: 'file', file })])
  expect(replies.map(({ ok, lost }) => [ok, lost])).toEqual(Array(3).fill([false, true]))
  expect(modal).toHaveBeenCalledWith({ title: '提示', text: '数据请求失败，请重试', confirmText: '好的', cancel: false })
  // Each indicator that was shown must be hidden again, also after a lost reply.
  expect(hideLoading).toHaveBeenCalledTimes(vi.mocked(showLoading).mock.calls.length)

  vi.clearAllMocks()
  await zebopt({ url: orders, visible: false })
  expect([modal, showLoading].some((shown) => vi.mocked(shown).mock.calls.length)).toBe(false)
})

test('the login page is never opened twice, and nothing of an ended session stays', () => {
  writeStorage('cart_count', 3)
  // An empty text counts as 0, so it too means that nobody is signed in. The first such call ends
  // the session and opens the login page; the next two find it on top.
  expect([checkLogin(undefined), checkLogin('-1'), checkLogin(1)]).toEqual([true, true, true])
  expect([checkLogin(0), checkLogin('0'), checkLogin('')]).toEqual([false, false, false])
  expect(openPaths()).toEqual(['pages/some', 'pages/web/login'])
  expect(['key', 'username', 'cart_count'].map((name) => readStorage(name))).toEqual(Array(3).fill(undefined))
})
