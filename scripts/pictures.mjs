// Draws the PNG files of `public/static` from their SVG sources; a source's width and height are the PNG's pixels.
import { chromium } from '@playwright/test'
import { mkdir, readdir, readFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { ensureChromium } from './chromium.mjs'

const root = fileURLToPath(new URL('..', import.meta.url))
const sources = join(root, 'src/styles/pictures')

const browser = await chromium.launch({ executablePath: ensureChromium() })
const page = await browser.newPage()
/**
 * An optional argument narrows the run to sources whose path contains it; without one the empty
 * string matches every SVG.
 */
const only = process.argv[2] ?? ''
for (const file of await readdir(sources, { recursive: true })) {
  if (!file.endsWith('.svg') || !file.includes(only)) continue
  const svg = await readFile(join(sources, file), 'utf8')
  // Just plain whole numbers match: `width="750"` gives 750, while `750px` or a missing attribute
  // gives NaN.
  const [width, height] = ['width', 'height'].map((side) => Number(svg.match(`<svg[^>]* ${side}="(\\d+)"`)?.[1]))
  const path = join(root, 'public/static', file.replace(/svg$/, 'png'))
  await mkdir(dirname(path), { recursive: true })
  await page.setViewportSize({ width, height })
  // Without these two rules the body's margin would shift the drawing, and an inline SVG could
  // leave a gap beneath it.
  await page.setContent(`<style>body { margin: 0 } svg { display: block }</style>${svg}`)
  await page.screenshot({ path, omitBackground: true })
}
await browser.close()
