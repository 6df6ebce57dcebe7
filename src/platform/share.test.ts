/*
 * Runs sharing against stubbed browser globals: first which targets are offered, then what a
 * failed picture download is told as.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { share, shareTargets } from './share'

afterEach(() => vi.unstubAllGlobals())

test('a browser that passes on links only is offered no pictures', () => {
  // `canShare` refuses as soon as there are `files`, so the probe with an empty PNG fails; for a
  // link it isn't asked.
  vi.stubGlobal('navigator', { share: () => Promise.resolve(), canShare: ({ files }: ShareData) => !files })
  expect(shareTargets('link')).toEqual(['system'])
  expect(shareTargets('picture')).toEqual([])
})

test.each([
  ['a picture that is out of reach', () => Promise.reject(new TypeError('Failed to fetch')), { failed: '分享失败，请重试' }],
  ['a member who changes his mind', () => Promise.reject(new DOMException('Share canceled', 'AbortError')), 'cancelled'],
])('%s is told in words for members, or not at all', async (_, fetch, result) => {
  // Fetching the picture fails before the share sheet would be called, so `navigator` needs no
  // stub.
  vi.stubGlobal('fetch', fetch)
  expect(await share('system', { kind: 'picture', image: '/case.jpg' })).toEqual(result)
})
