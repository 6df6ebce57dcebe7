import { expect, it } from 'vitest'
import { parseRoute, route } from './route'

it.each([
  ['http://a.cn/x?b=1&c=%26#/top', '/pages/web/tourl?url=http://a.cn/x?b=1&c=%26#/top'],
  ['http://a.cn/x?b=1&c=%26#/top', route('/pages/web/tourl', { url: 'http://a.cn/x?b=1&c=%26#/top' })],
])('takes the address %s whole from %s', (url, text) =>
  expect(parseRoute(text)).toEqual({ path: 'pages/web/tourl', query: { url } }))
