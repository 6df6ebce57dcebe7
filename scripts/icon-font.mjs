// Draws the icon font and its glyph classes from src/styles/icons.json. Run by `npm run icons`; the results are committed.
import { readFileSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import svg2ttf from 'svg2ttf'
import wawoff2 from 'wawoff2'

const require = createRequire(import.meta.url)
const paper = require('paper/dist/paper-core')
const { icons: library } = require('@iconify-json/mingcute/icons.json')
const root = new URL('../', import.meta.url)
const styles = new URL('src/styles/', root)
/** Glyph name: [code point, drawing of the library or `own/` and a file of `drawings`]. */
const glyphs = JSON.parse(readFileSync(new URL('icons.json', styles), 'utf8'))

/**
 * What home tab and goods page show. These glyphs have a small font of their own, so that the first screen doesn't wait for
 * all; one that is missing here comes a moment later.
 */
const first = new Set([
  'login104', 'sousuo', 'xiaoxi2', 'laba', 'xuanzeqixiayige', 'video', 'miaosha', 'pintuan', 'xianshicuxiao', 'shangou', 'qingtan',
  'gongchengjindu-toubiaozhong', 'gongchengjindu-xuanbiaozhong', 'gongchengjindu-jiaofuzhong', 'gongchengjindu-yijieshu',
  'zaojiayusuan', 'jishuzixun', 'gongjiagusuan', 'xiangmuzixun', 'shangwuhezuo', 'xiangzuo', 'gouwuche1', 'ziyuan', 'fenxiang',
  'jiantou_liebiaoxiangyou', 'jiantou_yemian_xiangshang', 'ditu_dingwei', 'dianpu', 'star-full', 'star-empty', 'wangwang', 'shoucang', 'guanbi',
])

const grid = 24
const unit = 50
const em = grid * unit
const descent = 3 * unit

paper.setup(new paper.Size(grid, grid))

const attribute = (tag, name) => tag.match(new RegExp(`\\s${name}="([^"]*)"`))?.[1]

/** One outline that font renderers fill rightly, whatever fill rule the drawing used. */
function outline(drawing) {
  const svg = drawing.startsWith('own/')
    ? readFileSync(new URL(`drawings/${drawing.slice(4)}.svg`, styles), 'utf8')
    : library[drawing]?.body
  if (!svg) throw new Error(`No drawing "${drawing}"`)
  const groupRule = attribute(svg.match(/<g[^>]*>/)?.[0] ?? '', 'fill-rule')
  const shapes = [...svg.matchAll(/<path[^>]*>/g)]
    .map(([tag]) => tag)
    // The library marks its visible paths with a colour; the others are the designer's notes.
    .filter((tag) => drawing.startsWith('own/') || attribute(tag, 'fill') === 'currentColor')
    .map((tag) => {
      const path = new paper.CompoundPath(attribute(tag, 'd'))
      path.fillRule = attribute(tag, 'fill-rule') ?? groupRule ?? 'nonzero'
      return path.unite()
    })
  const whole = shapes.reduce((sum, shape) => sum.unite(shape))
  whole.scale(unit, -unit, [0, 0])
  whole.translate([0, em - descent])
  return whole.getPathData(null, 0)
}

const rows = Object.entries(glyphs)
const codes = rows.map(([, [code]]) => code)
const twice = codes.filter((code, index) => codes.indexOf(code) !== index)
if (twice.length) throw new Error(`Used by two glyphs: ${twice.join(', ')}`)

const outlines = new Map()
const shape = (drawing) => outlines.get(drawing) ?? outlines.set(drawing, outline(drawing)).get(drawing)
const svgFont = (glyphRows) => `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="zeb-icon" horiz-adv-x="${em}">
<font-face font-family="zeb-icon" units-per-em="${em}" ascent="${em - descent}" descent="${-descent}" />
<missing-glyph />
${glyphRows.map(([name, [code, drawing]]) => `<glyph glyph-name="${name}" unicode="&#x${code};" d="${shape(drawing)}" />`).join('\n')}
</font></defs></svg>`

// A fixed date keeps the files the same when nothing was drawn anew.
const drawFont = (glyphRows) => Buffer.from(svg2ttf(svgFont(glyphRows), { ts: 0 }).buffer)
const compress = async (font) => Buffer.from(await wawoff2.compress(font))
const ttf = drawFont(rows)
const woff2 = await compress(ttf)
const firstRows = rows.filter(([name]) => first.has(name))
writeFileSync(new URL('public/static/zeb.ttf', root), ttf)
writeFileSync(new URL('zeb-icon.woff2', styles), woff2)
writeFileSync(new URL('zeb-icon-first.woff2', styles), await compress(drawFont(firstRows)))

const selector = (name) => (name === 'aq' ? '.wzeb-icon-aq' : `.zeb-icon-${name}`)
writeFileSync(
  new URL('icons.css', styles),
  `/* Made by scripts/icon-font.mjs from icons.json. Drawings: MingCute Icon, Apache License 2.0. */
@font-face {
  font-family: zeb-icon;
  src: url('./zeb-icon.woff2') format('woff2');
  font-display: block;
}
@font-face {
  font-family: zeb-icon;
  src: url('./zeb-icon-first.woff2') format('woff2');
  font-display: block;
  unicode-range: ${firstRows.map(([, [code]]) => `U+${code}`).join(', ')};
}
${rows.map(([name, [code]]) => `${selector(name)}::before { content: '\\${code.toLowerCase()}'; }`).join('\n')}
`,
)
console.log(`${rows.length} glyphs, ${outlines.size} drawings, woff2 ${(woff2.length / 1024).toFixed(1)} kB`)
