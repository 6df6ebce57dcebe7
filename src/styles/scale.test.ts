/*
 * Searches the `.vue` and `.css` files below `src` for font sizes that bypass the shared
 * variables.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, it } from 'vitest'

it('takes every letter and icon size from the scales of base.css', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) => /\.(vue|css)$/.test(file))
  // Finds declarations that fill a line of their own: `1.2em` and `inherit` pass, `14px` is
  // reported with its file.
  const strays = files.flatMap((file) =>
    [...readFileSync(`src/${file}`, 'utf8').matchAll(/^ *font(?:-size)?: (.+);$/gm)]
      .filter(([, size]) => !/var\(--(text|icon)|inherit|^(max\()?[\d.]+em/.test(size!))
      .map(([rule]) => `${file}: ${rule.trim()}`),
  )
  expect(strays).toEqual([])
})
