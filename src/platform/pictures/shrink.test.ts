/*
 * Checks how `fitInside` scales and rounds with a limit of 1600.
 */
import { expect, it } from 'vitest'
import { fitInside } from './shrink'

// In the last row 3 × 0.08 is 0.24, which would round to 0; a side keeps at least 1.
it.each([
  [4000, 3000, 1600, 1200],
  [3000, 4000, 1200, 1600],
  [1600, 900, 1600, 900],
  [20000, 3, 1600, 1],
])('fits %i × %i into %i × %i', (width, height, newWidth, newHeight) =>
  expect(fitInside(width, height, 1600)).toEqual({ width: newWidth, height: newHeight }))
