/*
 * Checks that `parseRoute` keeps a nested web address whole and reads keywords whose escapes are
 * incomplete.
 */
import { expect, it } from 'vitest'
import { parseRoute, route } from './route'

it.each([
  ['http://a.cn/x?b=1&c=%26#/top', '/pages/web/tourl?url=http://a.cn/x?b=1&c=%26#/top'],
  ['http://a.cn/x?b=1&c=%26#/top', route('/pages/web/tourl', { url: 'http://a.cn/x?b=1&c=%26#/top' })],
])('takes the address %s whole from %s', (url, text) =>
  expect(parseRoute(text)).toEqual({ path: 'pages/web/tourl', query: { url } }))

// A lone sign makes decoding the whole text fail, so each run of escapes is then decoded by
// itself.
it.each([
  ['100%%E6%A1%82%E8%8A%B1', '100%桂花'],
  ['100%25%E6%A1%82', '100%桂'],
  ['%E6%A1', '%E6%A1'],
])('reads the keyword %s as %s', (encoded, keyword) => expect(parseRoute(`/pages/web/glist?keyword=${encoded}`).query).toEqual({ keyword }))
