/*
 * Checks that the route built for a link gives its value back unchanged when parsed, and that
 * unusable links give no route.
 */
import { expect, test } from 'vitest'
import { parseRoute } from '@/platform/pages'
import { buildUrl } from './links'

test.each([
  ['keyword', '灯具&水景 #1=?', 'pages/web/glist', { keyword: '灯具&水景 #1=?' }],
  ['special', '4', 'pages/web/special', { speid: '4' }],
  ['goods', '100', 'pages/main/item', { goodsid: '100' }],
  ['lottery', '7', 'pages/web/lottery', { lotid: '7' }],
  ['redpacket', '3', 'pages/web/redpacket', { rptid: '3' }],
  ['url', 'https://a.example/x?b=1&c=%E7', 'pages/web/tourl', { url: 'https://a.example/x?b=1&c=%E7' }],
])('a link of type %s arrives whole', (type, data, path, query) => {
  expect(parseRoute(buildUrl(type, data)!)).toEqual({ path, query })
})

// Plain objects inherit `constructor`, so looking it up directly would find something; buildUrl
// goes by the table's own keys.
test.each([
  ['url', 'javascript:alert(1)'],
  ['goods', ''],
  ['constructor', '1'],
])('a link of type "%s" with "%s" leads nowhere', (type, data) => {
  expect(buildUrl(type, data)).toBeUndefined()
})
