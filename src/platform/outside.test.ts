import { expect, it } from 'vitest'
import { safeUrl } from './outside'

it.each([
  ['https://example.com/a?b=1&c=2', 'https://example.com/a?b=1&c=2'],
  [' http://example.com ', 'http://example.com/'],
  ['//example.com/x', 'https://example.com/x'],
  ['javascript:alert(1)', undefined],
  [' java\nscript:alert(1)', undefined],
  ['data:text/html,<script>', undefined],
  ['weixin://dl', undefined],
  ['/pages/index', undefined],
  ['', undefined],
])('opens %j as %j', (text, url) => expect(safeUrl(text)).toBe(url))
