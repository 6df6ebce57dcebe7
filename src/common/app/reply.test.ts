/*
 * Sends requests through the public helpers to a fake back end and checks how a body is judged,
 * what goes out with a request, and what reaches badges and storage. Each test gives fakeBackEnd a
 * function that returns the body or a promise of it, and may read the log that comes back, where
 * query and form fields are merged. Sessions live in localStorage, which is emptied before each
 * test so that no key turns a later guest into a member.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  buyerSession, getCartCount, getChatCount, guestRequest, memberRequest, sellerRequest, sellerSession, upload_seller, upload_user, zebopt1,
  type UploadOptions,
} from '.'
import { fieldsOf, rowsOf } from '../fields'
import { tabBadges } from '@/platform/pages/stack'
import { readStorage, writeStorage } from '@/platform/storage'
import { fakeBackEnd, openSomePage } from './testing'

const url = '/index.php?app=store&zeb=any'

beforeEach(() => {
  localStorage.clear()
  openSomePage()
})

// guestRequest has no session, so its replies are judged for "anybody": a login of 0 is ignored
// beside good datas, but counts once there is an error text. That text is looked at before the
// code, so 200 with an error is refused, while 400 without one is unknown.
test.each([
  [{ code: 200, datas: 1 }, 'done'],
  [{ code: '200', datas: { list: [] }, login: 1 }, 'done'],
  [{ datas: null }, 'done'],
  [{ code: 200, datas: { error: '库存不足' } }, 'refused'],
  [{ code: 400, datas: { error: '库存不足' } }, 'refused'],
  [{ code: 400, datas: {} }, 'unknown'],
  [{ code: 200, datas: {}, login: '0' }, 'done'],
  [{ code: 200, datas: { list: [] }, login: 0 }, 'done'],
  [{ code: 200, datas: { error: '请登录' }, login: 0 }, 'signedOut'],
  [{ code: 200, datas: { error: '请登录' }, login: -1 }, 'signedOut'],
  ['<h1>502 Bad Gateway</h1>', 'unknown'],
  ['null', 'unknown'],
  [[], 'unknown'],
  [undefined, 'unknown'],
])('the reply %j ends as %s', async (body, outcome) => {
  fakeBackEnd(() => body)
  // A throw in `read` would turn a done reply into an unknown one, so the rows with `datas` 1 and
  // null also need this reader to cope with them.
  const reply = await guestRequest('store/any', {}, { read: (datas) => rowsOf(fieldsOf(datas).list) })
  expect(reply).toMatchObject({ ok: outcome === 'done', outcome })
  expect(Boolean(reply.error)).toBe(outcome !== 'done')
})

test('"not signed in" ends what a member has asked for, whatever else the reply says, and what a guest gets nothing for', async () => {
  fakeBackEnd(() => ({ code: 200, datas: {}, login: 0 }))
  expect((await memberRequest('store/any')).outcome).toBe('signedOut')
  buyerSession.start({ key: 'old' })
  // This record has a field, so it isn't empty and a guest would be served; the stored key makes
  // the asker a member, for whom login 0 ends the request.
  fakeBackEnd(() => ({ code: 200, datas: { list: [] }, login: 0 }))
  expect((await memberRequest('store/any')).outcome).toBe('signedOut')
})

test('what a guest has asked for arrives, though he has signed in meanwhile', async () => {
  fakeBackEnd(() => {
    // The asker was settled as a guest before sending. keepAlive then finds a key that wasn't
    // there and turns login 0 into '-1', which is no news to a guest whose datas aren't empty.
    buyerSession.start({ key: 'new' })
    return { code: 200, datas: { list: [] }, login: 0 }
  })
  expect((await memberRequest('store/any')).outcome).toBe('done')
  expect(buyerSession.key()).toBe('new')
})

test('each request carries the key of its own session, and the page of a list in its address', async () => {
  buyerSession.start({ key: 'buyer' })
  sellerSession.start({ seller_key: 'seller' })
  const log = fakeBackEnd(() => ({ code: 200, datas: 1 }))
  await guestRequest('goods/goods_list', { key: '3' }, { page: 2 })
  await memberRequest('member_cart')
  await sellerRequest('seller_order/list', { state: 'new' }, { method: 'GET' })
  // Page 2 goes out as curpage 2, while `page` holds the number of rows, 10 by default.
  expect(log.map(({ fields }) => fields)).toEqual([
    { app: 'goods', zeb: 'goods_list', page: '10', curpage: '2', key: '3' },
    { app: 'member_cart', key: 'buyer' },
    { app: 'seller_order', zeb: 'list', key: 'seller', state: 'new' },
  ])
})

test('an action that answers a text hands it over', async () => {
  fakeBackEnd(() => '<p>青石板</p>')
  expect(await zebopt1({ url, dataType: 'text' })).toMatchObject({ ok: true, datas: '<p>青石板</p>' })
})

test('absent fields are left out, and GET fields join the query of the path', async () => {
  const log = fakeBackEnd(() => ({ code: 200, datas: 1 }))
  await zebopt1({ url, data: { word: 'a&b=c', none: undefined, page: 0 } })
  expect(log[0]?.fields).toEqual({ app: 'store', zeb: 'any', word: 'a&b=c', page: '0' })
})

const picture: UploadOptions = { url, name: 'file', file: new Blob(['x'], { type: 'image/png' }), formData: { key: 'old' } }

// A file name makes an upload good, unless err or error stands beside it; the user reads the same
// general text after each failure.
test.each([
  ['a stored file', { code: 200, datas: { file_name: 'a.png' } }, true],
  ['a stored album picture', { code: 200, datas: { name: 'a.png' } }, true],
  ['err', { code: 200, datas: { err: 1, file_name: 'a.png' } }, false],
  ['error', { code: 200, datas: { error: 'too big' } }, false],
  ['no file name', { code: 200, datas: {} }, false],
  ['a broken body', '<b>Warning</b>{', false],
])('an upload answered with %s', async (_, body, ok) => {
  fakeBackEnd(() => body)
  expect(await upload_seller(picture)).toMatchObject({ ok, error: ok ? '' : '上传失败' })
})

test('a form saved with its file is judged as a form', async () => {
  fakeBackEnd(() => ({ code: 200, datas: 1 }))
  expect((await upload_seller({ ...picture, savesForm: true })).ok).toBe(true)
})

test('an upload with an expired key sends the same file again with the new one', async () => {
  buyerSession.start({ key: 'old', refresh: 'token', user_type: 1 })
  const log = fakeBackEnd(({ action, fields }) => {
    if (action === 'login/refreshtoken') return { code: 200, datas: { ok: true, key: 'new' } }
    return fields.key === 'new' ? { code: 200, datas: { file_name: 'a.png' } } : { login: '-1', datas: {} }
  })
  const onProgress = vi.fn()
  expect((await upload_user({ ...picture, onProgress })).ok).toBe(true)
  // The skipped entry between the two uploads is the renewal.
  const [first, , second] = log
  const sentFile = expect.objectContaining({ type: 'image/png', size: 1 }) as unknown
  expect([first?.fields.file, second?.fields.file]).toEqual([sentFile, sentFile])
  expect(onProgress.mock.calls).toEqual([[50]])
})

test('the cart badge shows the stored count at once and the new one when it arrives', async () => {
  vi.useFakeTimers()
  buyerSession.start({ key: 'old' })
  // Written after the sign-in, because start() removes the stored counts.
  writeStorage('cart_count', 3)
  let arrive!: (body: unknown) => void
  fakeBackEnd(() => new Promise((resolve) => (arrive = resolve)))
  const counted = getCartCount()
  await vi.advanceTimersByTimeAsync(100)
  expect(tabBadges[0]).toBe('3')
  vi.useRealTimers()
  arrive({ code: 200, datas: { cart_count: '150' } })
  await counted
  expect([tabBadges[0], readStorage('cart_count')]).toEqual(['99', '150'])
})

test('unread messages belong to the member who is signed in', async () => {
  buyerSession.start({ key: 'old' })
  fakeBackEnd(() => ({ code: 200, datas: 4 }))
  await getChatCount()
  expect(readStorage('chat_count')).toBe(4)
  // Only the key goes, without end(), so the stored count is still there for getChatCount to
  // remove.
  localStorage.removeItem('key')
  await getChatCount()
  expect(readStorage('chat_count')).toBeUndefined()
})
