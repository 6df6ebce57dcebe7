/*
 * Checks where `wrapText` breaks and shortens a text, with the measure counting each character as
 * one wide.
 */
import { expect, test } from 'vitest'
import { wrapText } from './poster'

test.each([
  ['短名', 10, 2, ['短名']],
  ['金桂八年全冠庭院树', 5, 2, ['金桂八年全', '冠庭院树']],
  ['金桂八年全冠庭院树带土球', 5, 2, ['金桂八年全', '冠庭...']],
  ['宽', 0, 1, ['宽']],
])('%j in lines of %d, at most %d', (text, width, lines, expected) =>
  expect(wrapText(text, width, lines, (line) => line.length)).toEqual(expected),
)
