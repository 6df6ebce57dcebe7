/*
 * Checks how `meaningOf` sorts scanned texts into pages, sign-in codes and plain text.
 */
import { expect, test } from 'vitest'
import { WapSiteUrl } from '@/common/app'
import { meaningOf } from './code'

test('a code of ours opens its page and names the inviter; one of another site names nobody', () => {
  expect(meaningOf(`${WapSiteUrl}?goods_id=7&invite=57`)).toEqual({ kind: 'page', to: '/pages/main/item?goodsid=7&invite=57', invite: '57' })
  const stranger = 'https://shop.example/?goods_id=7&invite=9'
  // `toEqual` passes over an `invite` that is undefined.
  expect(meaningOf(stranger)).toEqual({ kind: 'page', to: `/pages/web/tourl?url=${encodeURIComponent(stranger)}` })
})

// The prefixes are matched exactly: `https` makes the sign-in address an ordinary page, and
// capital `HTTP` makes it plain text.
test.each([
  ['login', 'http://weixin.qq.com/q/02abc'],
  ['page', 'https://weixin.qq.com/q/abc'],
  ['text', 'HTTP://weixin.qq.com/q/02abc'],
  ['text', '6901234567892'],
])('%s: %s', (kind, text) => {
  expect(meaningOf(text).kind).toBe(kind)
})
