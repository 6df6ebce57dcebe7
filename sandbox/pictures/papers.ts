/*
 * Draws flat designs, from a garden plan to a logo, as SVG markup for a frame of any width and
 * height. Each one first paints a background over the whole frame and then draws its content in
 * fixed coordinates of its own, which are scaled and centred to fit. The sketch chooses colours
 * and variants, and on the shop sign and the certificate its look replaces the default wording.
 */
import { brandNames } from '../data/catalogue.ts'
import { clump } from './foliage.ts'
import { person } from './people.ts'
import { at, darker, lighter, line, mix, moved, oval, placed, shape, type Sketch } from './sketch.ts'

/**
 * With the middle anchor, the x given to `text` is the centre of the words, while y is their
 * baseline.
 */
const font = 'font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif" text-anchor="middle"'
const text = (words: string, x: number, y: number, size: number, fill: string, more = ''): string =>
  `<text x="${at(x)}" y="${at(y)}" font-size="${at(size)}" fill="${fill}" ${font} ${more}>${words}</text>`

/** Draws what was designed for a frame of its own in the middle of any other frame. */
const centred = (body: string, width: number, height: number, ownWidth: number, ownHeight: number): string => {
  // The smaller ratio keeps the whole design visible. A 750 by 500 design in a 300 by 300 frame
  // gets scale 0.4, measures 300 by 200 and moves down by 50. The bars left over show whatever
  // `filled` painted before.
  const scale = Math.min(width / ownWidth, height / ownHeight)
  return moved(body, (width - ownWidth * scale) / 2, (height - ownHeight * scale) / 2, scale)
}
const filled = (fill: string, width: number, height: number): string =>
  shape(fill, `M0 0H${at(width)}V${at(height)}H0z`)

/** A garden's plan from above. */
function plan(sketch: Sketch, w: number, h: number): string {
  // One seed in three gives a blueprint with light ink on blue paper. There `tone` mixes the
  // colours into the paper, while on light paper it leaves them as they are.
  const blue = sketch.seed % 3 === 0
  const [paper, ink] = blue ? ['#1f4f86', '#dcecf8'] : ['#faf7ee', '#45545c']
  const tone = (colour: string) => (blue ? mix(colour, paper, 0.72) : colour)
  const crown = (colour: string) => {
    let spokes = ''
    // Ten steps of 0.63 radians make 6.3, about one full turn, so the spokes go evenly round the
    // crown.
    for (let i = 0; i < 10; i++) spokes += `M0 0L${at(Math.cos(i * 0.63) * 26, Math.sin(i * 0.63) * 26)}`
    return sketch.define(
      oval('#20342a', 5, 6, 30, 30, 'opacity=".18"') +
        oval(tone(colour), 0, 0, 30, 30, `stroke="${ink}" stroke-width="1.5"`) +
        line(ink, 1, spokes, 'opacity=".5"') +
        oval(ink, 0, 0, 2.5, 2.5),
    )
  }
  const crowns = [crown('#8fc46a'), crown('#6fae62'), crown(sketch.vary(['#f2a9bd', '#eeb54a', '#e0795a']))]
  let grid = ''
  for (let i = 40; i < 750; i += 40) grid += `M${i} 0V500M0 ${i}H750`
  let trees = ''
  for (let i = 0; i < 26; i++) {
    // The trees follow three sides of the plot. Numbers 0 to 10 run along the top from x = 80 to
    // 638, 11 to 14 go down the right side, and 15 to 25 return along the bottom to x = 137. The
    // random shift below keeps the rows from looking ruled.
    const along = i / 26
    const [x, y] =
      along < 0.4
        ? [80 + along * 1450, 76]
        : along < 0.55
          ? [672, 76 + (along - 0.4) * 2300]
          : [672 - (along - 0.55) * 1300, 424]
    trees += placed(
      crowns[Math.floor(sketch.random() * 3)] ?? '',
      x + sketch.between(-10, 10),
      y + sketch.between(-10, 10),
      sketch.between(0.6, 1.15),
    )
  }
  // The chosen path is drawn twice, 33 wide in ink and then 29 wide in the path's colour, which
  // leaves an edge of 2 on both sides.
  const way = sketch.vary([
    'M60 262C180 262 190 330 300 320S420 190 520 210 600 330 690 320',
    'M60 200C200 180 230 350 360 340S470 240 560 250 640 200 690 210',
    'M60 320C160 340 220 220 330 226S460 350 560 330 640 260 690 250',
  ])
  const house =
    shape('#20342a', 'M98 128h170v70h-60v64H98z', 'opacity=".2" transform="translate(7 8)"') +
    shape(tone('#efe4d2'), 'M98 128h170v70h-60v64H98z', `stroke="${ink}" stroke-width="3"`) +
    line(ink, 1.4, 'M98 128L153 195M268 128L208 163M208 198L153 195V262M153 163H240')
  const pond =
    shape(
      tone('#9fd4e2'),
      'M430 130Q500 100 556 140T540 204Q480 226 440 200T430 130z',
      `stroke="${ink}" stroke-width="2"`,
    ) + line(ink, 1.2, 'M456 150q20-8 40 0M478 174q24-8 48 0', 'opacity=".6"')
  // The lawn is opaque and covers the grid, which therefore shows only in the margin round the
  // plot. Pond, house and trees come after the path so that they lie over it.
  return (
    filled(paper, w, h) +
    centred(
      line(ink, 0.7, grid, 'opacity=".16"') +
        shape(tone('#cfe5ae'), 'M50 50H700V450H50z', `stroke="${ink}" stroke-width="3"`) +
        line(ink, 33, way) +
        line(tone('#f0e4cb'), 29, way) +
        pond +
        house +
        trees +
        line(ink, 1.5, 'M50 474H700M50 467v14M375 467v14M700 467v14M724 50V450M717 50h14M717 450h14') +
        shape(ink, 'M662 18l8 24-8-6-8 6z') +
        text('N', 662, 16, 13, ink),
      w,
      h,
      750,
      500,
    )
  )
}

function avatar(sketch: Sketch, w: number, h: number): string {
  const ground = sketch.vary(['#cfeedd', '#fde3c8', '#d5e4f7', '#f9d7dc', '#e6e0f6', '#f7efc4', '#d2eef0'])
  const dress = sketch.vary(['#2cb476', '#e8775a', '#12194c', '#f0ab2c', '#5b7fb8'])
  // Mixing the green with the background keeps the leaves pale behind the person.
  const leaf = clump(sketch, { leaf: 'oval', colour: mix('#62a860', ground, 0.45), size: 1.3 })
  // The shoulders end at 146 + 130 * 0.96, about 271, which is below the design's height of 220,
  // so a square frame cuts through the clothes instead of showing where they end.
  return (
    filled(sketch.gradient([lighter(ground, 0.4), ground]), w, h) +
    centred(
      placed(leaf, 22, 172, 0.9) + placed(leaf, 204, 184, 0.8) + moved(person(sketch, dress), 110, 146, 0.96),
      w,
      h,
      220,
      220,
    )
  )
}

const shops = ['翠林苗木', '青石坊', '花漾园艺', '江南景观', '木语户外', '泉润灌溉', '盆景人家', '绿野草坪'] as const

function storesign(sketch: Sketch, w: number, h: number): string {
  const colour = sketch.vary(['#1f8a5b', '#12194c', '#a8523a', '#3d6b7a', '#8a6a2f'])
  const name = sketch.look ?? sketch.vary(shops)
  // Long names shrink to fit the board. Four characters stay at 52, while ten get 38. Adding 0.35
  // of the size to the baseline keeps the letters centred on y = 108, the middle of the board.
  const letters = Math.min(52, 380 / name.length)
  const green = clump(sketch, {
    leaf: 'small',
    colour: '#5a9f46',
    blossom: sketch.vary(['#ff8fb0', '#ffcb47', '#ffffff']),
    blossomSize: 5,
  })
  let awning = ''
  // Ten stripes of 40 cover x = 50 to 450 and alternate between the shop's colour and cream.
  for (let i = 0; i < 10; i++)
    awning += shape(i % 2 ? '#fbf7ec' : lighter(colour, 0.12), `M${50 + i * 40} 150h40v46a20 16 0 0 1-40 0z`)
  const glass = sketch.gradient(['#ffeebf', '#cfe3dc'])
  // The pavement spans the whole frame, so it is drawn outside `centred` and has to repeat its
  // arithmetic. It starts at 422 in the design's coordinates, 172 below the middle. In a frame of
  // 300 by 600 that is 300 + 172 * 0.6 = 403.2. Changing the design's size of 500 means changing
  // this too.
  return (
    filled(sketch.gradient(['#eaf4f0', '#d6e6de']), w, h) +
    shape('#cfc8b9', `M0 ${at(h / 2 + (172 * Math.min(w, h)) / 500)}H${at(w)}V${at(h)}H0z`) +
    centred(
      shape('#f3ecde', 'M40 60H460V424H40z') +
        shape(sketch.gradient([lighter(colour, 0.14), colour]), 'M40 66H460V150H40z') +
        text(name, 250, 108 + letters * 0.35, letters, '#fff', 'font-weight="700" letter-spacing="2"') +
        shape(glass, 'M66 190H196V380H66zM304 190H434V380H304z') +
        shape(darker(colour, 0.1), 'M208 190h84v234h-84z') +
        shape(glass, 'M218 204h64v150h-64z') +
        oval('#f3d98a', 276, 372, 4, 4) +
        line('#8d7a62', 4, 'M66 300H196M304 300H434') +
        [96, 136, 174, 334, 374, 412].map((x) => placed(green, x, 280, 0.34)).join('') +
        awning +
        shape('#b9b1a0', 'M30 418H470v10H30z') +
        [66, 116, 166, 334, 384, 434]
          .map((x) => shape('#c66f48', `M${x - 20} 398h40l-6 30h-28z`) + placed(green, x, 380, 0.56))
          .join(''),
      w,
      h,
      500,
      500,
    )
  )
}

/** A certificate that nobody can take for a real one. */
function licence(sketch: Sketch, w: number, h: number): string {
  const gold = '#c39a45'
  // Bars of random length stand where the entries would be written. The longest ends at x = 580.
  const rows = ['名称', '类型', '住所', '法定代表人', '成立日期'].map(
    (label, i) =>
      text(label, 150, 222 + i * 40, 17, '#6b5a3a') +
      shape('#ded0ab', `M220 ${212 + i * 40}h${Math.round(sketch.between(180, 360))}v9H220z`),
  )
  // The stamp comes last, so it lies over the paper and the rows. Its word, 样本, means sample.
  return (
    filled('#ece7db', w, h) +
    centred(
      shape('#fffaf0', 'M24 20H726V480H24z') +
        line(gold, 7, 'M44 40H706V460H44z') +
        line(gold, 1.6, 'M56 52H694V448H56z') +
        oval('#f6ead0', 375, 280, 120, 120) +
        oval('#d0402f', 375, 92, 25, 25) +
        shape('#ffe08a', 'M375 74l5 12h13l-10 8 4 13-12-8-12 8 4-13-10-8h13z') +
        text(sketch.look ?? '营业执照', 375, 168, 42, '#3d3424', 'font-weight="700" letter-spacing="12"') +
        rows.join('') +
        `<g transform="rotate(-12 600 380)" opacity=".8"><circle cx="600" cy="372" r="50" fill="none" stroke="#d0402f" stroke-width="4"/>${text('样本', 600, 383, 30, '#d0402f', 'font-weight="700"')}</g>`,
      w,
      h,
      750,
      500,
    )
  )
}

/** Logo number 1 is that of the first brand. */
const brands = [brandNames.at(-1)!, ...brandNames.slice(0, -1)]

function brand(sketch: Sketch, w: number, h: number): string {
  const colour = sketch.vary(['#2cb476', '#12194c', '#d1603d', '#2f7fa8', '#b0852e', '#5c8a3a', '#7d4f8c'])
  // Each mark is drawn round 0, 0, so one `moved` call can place any of them. In the third, turns
  // of 0, 120 and 240 leave no remainder and get the lighter colour, so the six petals alternate.
  const mark = sketch.vary([
    shape(colour, 'M0 62Q-74 30-50-54-4-40 0 14 4-40 50-54 74 30 0 62z') +
      shape(lighter(colour, 0.45), 'M0-72Q30-40 0 4-30-40 0-72z'),
    shape(colour, 'M-70 56L-18-52 14 8 30-18 74 56z') + oval('#f0ab2c', 38, -46, 15, 15),
    [0, 60, 120, 180, 240, 300]
      .map((turn) =>
        shape(
          turn % 120 ? colour : lighter(colour, 0.35),
          'M0 0Q-30-40 0-70 30-40 0 0z',
          `transform="rotate(${turn})"`,
        ),
      )
      .join(''),
    shape(colour, 'M0-72Q62 2 44 34T0 64-44 34 0-72z') + line('#ffffff', 8, 'M-22 22Q-18 42 4 44'),
    line(colour, 13, 'M-54 54V-6Q-54-62 0-62T54-6V54') + shape(lighter(colour, 0.3), 'M0 54Q-40 20-20-22 20 10 0 54z'),
  ])
  // `brands` has the last brand name moved to the front, so index 0 is the last brand and index 1
  // the first. The list of names must not be empty.
  const name = sketch.vary(brands)
  return (
    filled('#ffffff', w, h) +
    centred(
      moved(mark, 150, 116, 1) +
        text(name, 150, 246, name.length > 2 ? 40 : 48, colour, 'font-weight="700" letter-spacing="8"'),
      w,
      h,
      300,
      300,
    )
  )
}

/**
 * All take the sketch, width and height and return markup, so a caller can pick one by its key.
 */
export const papers = { plan, avatar, storesign, licence, brand }
