/*
 * Draws each kind in a square and a wide frame and checks that the SVG parses, holds no broken
 * numbers, stays short, repeats for one seed and differs for the next.
 */
import { expect, test } from 'vitest'
import { kinds, picture } from './pictures.ts'

test.each(Object.keys(kinds))('%s is a sound, light picture that the seed fixes', (kind) => {
  for (const [width, height] of [
    [750, 750],
    [750, 366],
  ] as const) {
    const svg = picture(kind, 4, width, height)
    const parsed = new DOMParser().parseFromString(svg, 'image/svg+xml')
    expect(parsed.querySelector('parsererror')).toBeNull()
    expect(svg).not.toMatch(/NaN|undefined|Infinity/)
    expect(svg.length).toBeLessThan(18_000)
    expect(picture(kind, 4, width, height)).toBe(svg)
    expect(picture(kind, 5, width, height)).not.toBe(svg)
  }
})
