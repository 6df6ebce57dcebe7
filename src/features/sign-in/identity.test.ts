/*
 * Checks how a page's parameter becomes an identity that can be found again, how a person from a
 * phone's provider is described, and how the answer about binding is read. Session storage is
 * emptied before each case, so an identity kept by one can't turn up in the next.
 */
import { beforeEach, expect, test } from 'vitest'
import { identityFrom } from './identity'
import { providerOnPhone, readIsBound } from './providers'

beforeEach(() => sessionStorage.clear())

const identity = { openid: 'o', nickname: '100%&#园丁', id: 7 }
const text = JSON.stringify(identity)

test.each([text, encodeURIComponent(text)])('reads %s', (param) => {
  // The order counts: this call stores the identity under "page", the next finds it there with an
  // empty parameter, and "other" has nothing stored.
  expect(identityFrom(param, 'page')).toEqual(identity)
  expect(identityFrom('', 'page')).toEqual(identity)
  expect(identityFrom('', 'other')).toBeUndefined()
})

// "%7B" decodes to "{", which still isn't JSON. In the last case the nested openid is dropped, and
// no field is left.
test.each(['', 'null', '[1]', '{}', '{"openid":', '%7B', '"text"', '{"openid":{"a":1}}'])('finds nobody in %s', (param) => {
  expect(identityFrom(param, 'page')).toBeUndefined()
})

const person = { openid: 'o', nickname: 'n', headimgurl: 'h', figureurl_qq_1: 'f' }
const origin = { client: 'ios', apn: 'a', cid: 'c', inviteid: '0' }

test.each([
  ['qq', { openid: 'o', client: 'ios', nickname: 'n', figureurl_qq_1: 'f', other: 'qq' }],
  ['weixin', { openid: 'o', client: 'ios', nickname: 'n', headimgurl: 'h', other: 'weixin', apn: 'a', cid: 'c' }],
  ['sinaweibo', { id: 'o', screen_name: 'n', avatar_large: 'h', client: 'ios', apn: 'a', cid: 'c', inviteid: '0', other: 'weibo' }],
])('describes somebody new from %s', (id, described) => {
  // Comparing text also pins the order of the fields, and leaves out those that are undefined,
  // such as the missing unionid.
  expect(JSON.stringify(providerOnPhone(id)?.identity(person, origin))).toBe(JSON.stringify(described))
})

test.each([
  [{ user: '1', is_bind: 1 }, true],
  [{ user: '1', is_bind: '0' }, false],
  [{ user: 0 }, false],
  [{ user: '1' }, undefined],
  [[], undefined],
])('%j says bound: %j', (datas, isBound) => expect(readIsBound(datas)).toBe(isBound))
