/*
 * Checks the cropping geometry with plain numbers: fitting a picture into a 375-pixel stage, then
 * moving and resizing the box. A box is given by its margins, so a larger number means a smaller
 * box.
 */
import { expect, test } from 'vitest'
import { fitPicture, moveBox, resizeBox, type Handle, type Margins } from './crop'

const box = (left: number, top: number, right: number, bottom: number): Margins => ({ left, top, right, bottom })

test.each([
  ['a wide picture', 2, { width: 375, height: 187.5, left: 0, top: 94 }, box(94, 0, 94, 0)],
  ['a high one', 0.75, { width: 281.25, height: 375, left: 47, top: 0 }, box(20, 67, 20, 67)],
  ['a square one', 1, { width: 375, height: 375, left: 0, top: 0 }, box(0, 0, 0, 0)],
  ['one that is too narrow for margins', 0.1, { width: 37.5, height: 375, left: 169, top: 0 }, box(0, 169, 0, 169)],
])('fits %s', (_, ratio, area, margins) => {
  expect(fitPicture(ratio, 375)).toEqual({ area, box: margins })
})

test('the box stops at the edges of the picture and keeps its size', () => {
  // Only 20 of the 50 pixels to the left are free, so the right margin grows by 20 as well.
  expect(moveBox(box(20, 67, 20, 67), -50, 10)).toEqual(box(0, 77, 40, 57))
})

const high = { width: 281.25, height: 375 }
// At the right edge the square's side is the smaller of 281.25 - 20 and 375 - 67, so 261.25, which
// leaves 46.75 below. In the last case height is the limit: 375 - 134 - 20 = 221 is added to both
// margins.
test.each<[string, Handle, Margins, number, number, typeof high, Margins]>([
  ['an edge goes no further than the picture', 'left', box(20, 67, 20, 67), -90, 0, high, box(0, 67, 20, 67)],
  ['an edge leaves a box that can be held', 'right', box(20, 67, 20, 67), -900, 0, high, box(20, 67, 241.25, 67)],
  ['the corner ignores the way across', 'corner', box(20, 67, 20, 67), 30, 0, high, box(20, 67, 20, 67)],
  ['the corner makes a square at the right edge', 'corner', box(20, 67, 20, 67), 0, 30, high, box(20, 67, 0, 46.75)],
  ['and at the lower edge', 'corner', box(94, 0, 94, 0), 0, 1, { width: 375, height: 187.5 }, box(94, 0, 93.5, 0)],
  ['a square never leaves the picture', 'corner', box(200, 0, 20, 0), 0, 1, { width: 375, height: 187.5 }, box(200, 0, 0, 12.5)],
  ['the corner leaves a box that can be held', 'corner', box(20, 67, 20, 67), 0, -900, high, box(20, 67, 241, 288)],
])('%s', (_, handle, start, x, y, size, end) => {
  expect(resizeBox(start, handle, x, y, size)).toEqual(end)
})
