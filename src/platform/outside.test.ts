/*
 * Tables of input and expected result for `safeUrl` and `phonesIn`, one test for each row.
 */
import { expect, it } from 'vitest'
import { phonesIn, safeUrl } from './outside'

// The URL parser drops the line break inside "java\nscript:", so the scheme still shows and is
// refused. "/pages/index" fails because it is parsed without a base.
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

// Short numbers count only where no longer pattern matches: "客服1：95555" gives 95555, as the lone 1
// has fewer than five digits.
it.each([
  ['0571-86001001 13800000001', ['0571-86001001', '13800000001']],
  ['138 0000 0001/(021)50801001转12、400-000-0000', ['138 0000 0001', '(021)50801001转12', '400-000-0000']],
  ['0571-86001001-8005', ['0571-86001001-8005']],
  ['+86 138-0000-0001', ['+86 138-0000-0001']],
  ['95588', ['95588']],
  ['联系人1：13800000001', ['13800000001']],
  ['00852-23456789', ['00852-23456789']],
  ['（0571）88886666', ['(0571)88886666']],
  ['电话：（0571） 88886666，0571——8888 6666', ['(0571) 88886666', '0571-8888 6666']],
  ['０５７１－８８８８６６６６', ['0571-88886666']],
  ['客服1：95555', ['95555']],
  ['电话0571--88886666 或 0571.88886667', ['0571-88886666', '0571-88886667']],
  ['总机：+86 571 88886666', ['0571 88886666']],
])('finds in %j the numbers %j', (text, numbers) => expect(phonesIn(text)).toEqual(numbers))
