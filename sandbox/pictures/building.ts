/*
 * Draws paving, stones, garden structures and play equipment as SVG text, one function for each
 * kind, in a frame of 400 by 400. SVG paints in the order of the text, so each drawing starts with
 * its floor shadow and goes from the back to the front; moving a part changes what it covers. Some
 * parts are boxes placed in space and projected, others are paths in plain frame coordinates.
 * Chance comes from the sketch and not from `Math.random`, so that a seed gives the same picture
 * again.
 */
import { clump, floorShadow } from './foliage.ts'
import { at, darker, lighter, line, mix, moved, oval, placed, polygon, shape, type Sketch } from './sketch.ts'
import { box, grains, project, stone, turned } from './solid.ts'

/**
 * The pergola takes these by index, so the four places matter there.
 */
const timber = ['#b98050', '#8d5a3b', '#d3a269', '#7d6f63'] as const
const stones = ['#a9aca8', '#c9a888', '#6f7579', '#d8d2c4'] as const

/** Draws a large thing smaller, so that it stands free in its frame. */
const smaller = (body: string, scale: number, x: number, y: number) =>
  moved(body, 200 - 200 * scale + x, 200 - 200 * scale + y, scale)

/**
 * Returns a function, so that `grains` can ask for a new spot each time. The spots lie on a level
 * rectangle at height `z`, from the corner `x`, `y` over `width` and `depth`.
 */
const spotOn = (sketch: Sketch, x: number, y: number, z: number, width: number, depth: number) => () =>
  project(x + sketch.random() * width, y + sketch.random() * depth, z)

function paving(sketch: Sketch): string {
  const colour = sketch.colour(['#b9584a', '#9aa0a2', '#d8a766'])
  const colours = [colour, lighter(colour, 0.22), darker(colour, 0.14)] as const
  let body = floorShadow(sketch, 205, 268, 200, 74)
  // Sixteen cells of 72 units, each with two bricks of 70 by 34 and gaps of 2. The bricks lie the
  // other way in every second cell, which gives a basket weave. The remainder may be -1 for
  // negative cells, which still counts as true.
  for (let x = -2; x < 2; x++)
    for (let y = -2; y < 2; y++) {
      const [u, v] = [x * 72, y * 72 + 42]
      // Called once for each brick, so the two in a cell may differ. The index is 0 to 2; the
      // fallback only satisfies the type checker.
      const pick = () => colours[Math.floor(sketch.random() * 3)] ?? colours[0]
      body +=
        (x + y) % 2
          ? box(u, v, 0, 70, 34, 15, pick()) + box(u, v + 36, 0, 70, 34, 15, pick())
          : box(u, v, 0, 34, 70, 15, pick()) + box(u + 36, v, 0, 34, 70, 15, pick())
    }
  // Two loose bricks lie on the finished floor: the first starts at 15, the thickness of the
  // floor, and the second at 30, on top of the first. The grains keep to the front part, from y 44
  // on, clear of both.
  return smaller(
    body +
      box(-60, -34, 15, 70, 34, 15, colours[1]) +
      box(-52, -38, 30, 70, 34, 15, colours[0]) +
      grains(colours[0], spotOn(sketch, -140, 44, 15, 280, 140), 70),
    0.84,
    30,
    6,
  )
}

function granite(sketch: Sketch): string {
  const colour = sketch.colour(stones)
  let body = floorShadow(sketch, 205, 272, 190, 66)
  // Slabs 15 thick at steps of 17, so a gap of 2 shows between them. They start at -30, -13, 4, 21
  // and 38, each pushed a little aside and slightly paler than the one below.
  for (let i = 0; i < 5; i++) {
    const shift = sketch.between(-7, 7)
    body += box(-100 + shift, -70 - shift, i * 17 - 30, 200, 140, 15, mix(colour, '#ffffff', i * 0.03))
  }
  // Height 53 is the top of the fifth slab: 4 × 17 - 30 + 15. It has to follow when the number or
  // thickness of the slabs changes.
  const top = spotOn(sketch, -98, -68, 53, 196, 136)
  return body + grains(colour, top, 190)
}

/**
 * Place, size and turn of each hole, in frame coordinates that fit the large boulder; they must
 * move along with it.
 */
const holes = [[118, 282, 0.8, 24], [150, 228, 1.1, -38], [186, 176, 0.62, 12], [196, 272, 1.35, 30], [244, 216, 0.85, -20], [232, 300, 0.6, 70], [164, 306, 0.5, -60], [272, 272, 0.7, 10]] as const

/**
 * The dark opening lies over a slightly different pale one, which stays visible at the edge as a
 * lit rim. The transform scales and turns the hole about its own origin first and moves it last.
 */
const hole = (colour: string, x: number, y: number, size: number, turn: number): string =>
  `<g transform="translate(${x} ${y})rotate(${turn})scale(${size})">${shape(lighter(colour, 0.5), 'M-13-14Q2-31 16-12 21 9 7 23-11 27-17 6z')}${shape(darker(colour, 0.7), 'M-12-13Q2-27 13-11 17 7 5 18-10 22-14 5z')}</g>`

function boulder(sketch: Sketch): string {
  const colour = sketch.colour(['#9b9a92', '#c0a078', '#7c858a', '#b9b3a6'])
  // The corners are given relative to the middle of the base and scaled by `s`, so one outline
  // serves both boulders: at 186, 324 and 1.16 the corner (-120, 0) lands on (46.8, 324). The
  // first polygon is the whole outline in the plain colour, and the lit and shaded faces lie on
  // it. Neighbouring faces repeat their shared corners, so a corner must be changed in each of
  // them or the plain colour shows through.
  const facets = (x: number, y: number, s: number) => {
    const p = (px: number, py: number): [number, number] => [x + px * s, y + py * s]
    return (
      polygon(colour, [
        p(-120, 0),
        p(-104, -76),
        p(-52, -150),
        p(18, -176),
        p(84, -126),
        p(122, -44),
        p(112, 2),
        p(20, 14),
        p(-70, 12),
      ]) +
      polygon(lighter(colour, 0.42), [p(-104, -76), p(-52, -150), p(18, -176), p(4, -118), p(-46, -84)]) +
      polygon(lighter(colour, 0.2), [p(18, -176), p(84, -126), p(52, -84), p(4, -118)]) +
      polygon(darker(colour, 0.1), [p(-46, -84), p(4, -118), p(52, -84), p(26, -8), p(-34, 2)]) +
      polygon(darker(colour, 0.34), [p(52, -84), p(84, -126), p(122, -44), p(112, 2), p(20, 14), p(26, -8)]) +
      polygon(lighter(colour, 0.1), [p(-120, 0), p(-104, -76), p(-46, -84), p(-34, 2), p(-70, 12)]) +
      line(
        darker(colour, 0.45),
        1.4,
        `M${at(...p(-46, -84))}l${at(18 * s, 34 * s)} ${at(-8 * s, 26 * s)}M${at(...p(70, -70))}l${at(12 * s, 30 * s)}`,
        'opacity=".6"',
      )
    )
  }
  // Only this exact look gets the holes; with other looks the stone stays whole.
  const pierced = sketch.look === '太湖石' ? holes.map(([x, y, size, turn]) => hole(colour, x, y, size, turn)).join('') : ''
  const moss = clump(sketch, { leaf: 'small', colour: '#6c9a44' })
  // With -1 the group is mirrored, x becoming 400 - x, so it stays within the frame. The shadow is
  // left outside the group and keeps its place.
  const way = sketch.vary([1, -1])
  return (
    floorShadow(sketch, 205, 330, 180, 34) +
    `<g transform="translate(${way < 0 ? 400 : 0} 0)scale(${way} 1)">${facets(186, 324, 1.16)}${facets(306, 338, 0.44)}${grains(colour, () => [sketch.between(90, 290), sketch.between(200, 318)], 60)}${pierced}${placed(moss, 84, 334, 0.42, 0.26)}${placed(moss, 240, 342, 0.5, 0.24)}</g>`
  )
}

function pebbles(sketch: Sketch): string {
  const { look } = sketch
  // A given look makes the three tones shades of one colour; without it the pebbles are mixed.
  const tones = look ? ([look, darker(look, 0.16), lighter(look, 0.3)] as const) : (['#c49a74', '#9aa09c', '#e2cdb0'] as const)
  // Seven shapes are defined once and then placed again and again, which keeps the text short
  // although 52 pebbles are drawn.
  const shapes = [0, 1, 2, 3, 4, 5, 6].map((i) =>
    sketch.define(stone(sketch, 0, 0, 24 + (i % 3) * 2, 15 + (i % 2) * 2, tones[i % 3] ?? tones[0])),
  )
  let body = floorShadow(sketch, 205, 330, 190, 34)
  // Rows run from the back to the front and widen from 3 pebbles to 10, so nearer ones overlap
  // those behind.
  for (let row = 0; row < 8; row++) {
    const half = 42 + row * 16
    const count = 3 + row
    for (let i = 0; i < count; i++) {
      // Centres the pebbles in equal slots and then jogs them: the first row, with `half` 42 and
      // three pebbles, has its slots at 172, 200 and 228, before up to 7 either way. Further from
      // the middle a pebble also sits lower, which bends the row.
      const x = 200 - half + ((i + 0.5) / count) * half * 2 + sketch.between(-7, 7)
      body += placed(
        shapes[Math.floor(sketch.random() * 7)] ?? '',
        x,
        168 + row * 21 + Math.abs(x - 200) * 0.12,
        1,
        1,
        sketch.between(-16, 16),
      )
    }
  }
  return body
}

function steppingstone(sketch: Sketch): string {
  const colour = sketch.colour(stones)
  const grass = clump(sketch, { leaf: 'blade', colour: '#71a648', size: 0.7 })
  // Three ovals make the lawn: the darker one lies lower and shows as an edge at the front, and
  // the lightest covers the top.
  let body =
    oval('#8abf5b', 200, 256, 176, 92) + oval('#79b04c', 200, 262, 176, 92) + oval('#8ec660', 200, 254, 172, 86)
  // From the far stone to the near one, growing from 0.66 to 1.1 for depth. The dark oval is 9
  // units lower, scaled alike, and shows beneath the stone as its shade.
  for (const [x, y, s] of [
    [136, 196, 0.66],
    [222, 218, 0.8],
    [158, 258, 0.95],
    [254, 300, 1.1],
  ] as const)
    body += oval('#47742f', x, y + 9 * s, 60 * s, 25 * s) + stone(sketch, x, y, 60 * s, 25 * s, colour)
  for (const [x, y] of [
    [62, 262],
    [318, 226],
    [196, 324],
    [84, 216],
    [270, 184],
  ] as const)
    body += placed(grass, x, y, 0.34, 0.24)
  return floorShadow(sketch, 205, 300, 200, 66) + body
}

function decking(sketch: Sketch): string {
  const colour = sketch.colour(timber)
  let body = floorShadow(sketch, 205, 270, 200, 70)
  // The bearers are 16 high and start at -16, so they end at 0, where the boards begin.
  for (const y of [-80, -10, 60]) body += box(-120, y, -16, 240, 18, 16, darker(colour, 0.4))
  // Boards 25 wide at steps of 28 leave gaps of 3, through which the darker bearers can show.
  for (let i = 0; i < 9; i++) {
    const x = -126 + i * 28
    const tone = mix(colour, i % 2 ? '#ffffff' : '#5c3a24', sketch.between(0, 0.13))
    body += box(x, -100, 0, 25, 200, 9, tone)
    // The ends of two grooves on the top of the board, at height 9, stopping 4 short of its ends.
    const [a, b, c, d] = [
      project(x + 8, -96, 9),
      project(x + 8, 96, 9),
      project(x + 17, -96, 9),
      project(x + 17, 96, 9),
    ]
    body += line(darker(tone, 0.3), 1, `M${at(...a)}L${at(...b)}M${at(...c)}L${at(...d)}`, 'opacity=".45"')
  }
  return smaller(body, 0.9, 0, 6)
}

function pergola(sketch: Sketch): string {
  const colour = sketch.colour([timber[0], '#f1efe8', timber[1], timber[2], timber[3]])
  const vine = clump(sketch, {
    leaf: 'oval',
    colour: '#5d9c45',
    blossom: sketch.vary(['#b58be0', '#f6a1ba', '#fff2d0']),
    blossomSize: 4,
  })
  // From -60 and 165 high, so a post ends at 105, where the long beams rest.
  const post = (x: number, y: number) => box(x, y, -60, 13, 13, 165, colour)
  let body = floorShadow(sketch, 200, 272, 200, 70) + box(-122, -86, -68, 244, 172, 8, '#c9c3b6')
  // The far posts come first, then the low box between, then the near posts, which may cover it.
  body +=
    post(-110, -74) +
    post(95, -74) +
    box(-100, -40, -60, 30, 90, 18, darker(colour, 0.1)) +
    post(-110, 60) +
    post(95, 60)
  // The beams are 13 high from 105, so the rafters start at 118. These are 190 long and reach
  // beyond both beams.
  body += box(-126, -72, 105, 252, 9, 13, colour) + box(-126, 62, 105, 252, 9, 13, colour)
  for (let i = 0; i < 9; i++) body += box(-120 + i * 28, -94, 118, 9, 190, 11, colour)
  // The vines sit at 134, just above the rafters, whose top is 129. One more, narrow and tall,
  // hangs lower at a front post.
  for (const [x, y, s] of [
    [-110, 66, 0.6],
    [-70, 60, 0.5],
    [-112, 20, 0.5],
    [-96, -40, 0.5],
    [-30, 74, 0.34],
  ] as const)
    body += placed(vine, ...project(x, y, 134), s, s * 0.8)
  return smaller(body + placed(vine, ...project(-104, 74, 84), 0.34, 0.62), 0.86, 0, 24)
}

function pavilion(sketch: Sketch): string {
  const roof = sketch.vary(['#4d5b66', '#a5483a', '#2f6f64'])
  const wood = sketch.colour(['#a04a35', '#8d5a3b', '#6b4630'])
  const tiles = sketch.gradient([lighter(roof, 0.25), roof, darker(roof, 0.25)])
  const pillar = sketch.gradient([lighter(wood, 0.3), wood, darker(wood, 0.35)], true)
  let ribs = ''
  // Ribs of the roof fan out from 5 units apart at the ridge to 25 at the eaves. The square term
  // lifts the outer ends: the middle rib ends at 176, the outermost at about 166, following the
  // upturned corners.
  for (let i = -6; i <= 6; i++)
    ribs += `M${at(200 + i * 5, 92)}Q${at(200 + i * 13, 146)} ${at(200 + i * 25, 176 - i * i * 0.28)}`
  let rails = ''
  // A bar every 12 units, none from 168 to 232, which leaves the entrance above the steps open.
  for (let x = 98; x <= 302; x += 12) if (x < 168 || x > 232) rails += `M${x} 276v26`
  // The thin rear pillars come before the railing and the front pillars after it. The roof is
  // painted later still and covers the tops of the pillars.
  return (
    floorShadow(sketch, 205, 342, 190, 28) +
    shape('#bdb8ac', 'M54 322h292v16H54z') +
    shape('#d6d1c5', 'M66 308h268v14H66z') +
    shape('#a49e91', 'M160 324h80v16h-80z') +
    shape('#e2ddd2', 'M160 322h80v5h-80zM154 332h92v4h-92z') +
    shape(darker(wood, 0.3), 'M128 176h9v130h-9zM263 176h9v130h-9z') +
    line(darker(wood, 0.1), 3, rails) +
    line(wood, 6, 'M92 274h76M232 274h76M92 302h76M232 302h76') +
    shape(pillar, 'M84 172h14v138H84zM302 172h14v138h-14zM160 172h11v138h-11zM229 172h11v138h-11z') +
    shape(wood, 'M80 178h240v13H80z') +
    line(lighter(wood, 0.4), 2, 'M88 198h222M100 191v8M140 191v8M180 191v8M220 191v8M260 191v8M300 191v8') +
    shape(tiles, 'M34 160Q140 148 180 86Q200 78 220 86Q260 148 366 160Q350 178 320 182Q200 192 80 182Q50 178 34 160z') +
    line(darker(roof, 0.32), 2.2, ribs, 'opacity=".7"') +
    line(lighter(roof, 0.35), 4, 'M34 160Q140 148 180 86M366 160Q260 148 220 86') +
    shape('#e0b252', 'M192 86q-4-10 4-15 0-10 4-19 4 9 4 19 8 5 4 15z')
  )
}

function bench(sketch: Sketch): string {
  const colour = sketch.colour(timber)
  const iron = sketch.vary(['#3e474d', '#2f5b4c', '#6b6f72'])
  let body = floorShadow(sketch, 205, 290, 195, 56)
  // The rear upright is 118 high and carries the backrest; the front one, 44 high, ends at 0, just
  // below the seat. A bar joins the two.
  const leg = (x: number) =>
    box(x, -40, -44, 9, 9, 118, iron) + box(x, 30, -44, 9, 9, 44, iron) + box(x, -34, -4, 9, 70, 7, iron)
  body += leg(-122) + leg(112)
  // The backrest comes before the seat, since it stands behind it. Both have slats of 12 at steps
  // of 15, with gaps of 3.
  for (let i = 0; i < 4; i++) body += box(-132, -42, 20 + i * 15, 264, 5, 12, mix(colour, '#ffffff', i * 0.04))
  for (let i = 0; i < 5; i++) body += box(-132, -33 + i * 15, 3, 264, 12, 6, colour)
  return (
    body +
    box(-122, 30, 9, 9, 9, 30, iron) +
    box(112, 30, 9, 9, 9, 30, iron) +
    box(-124, -40, 37, 13, 84, 6, colour) +
    box(110, -40, 37, 13, 84, 6, colour)
  )
}

function table(sketch: Sketch): string {
  const colour = sketch.colour(timber)
  const cloth = sketch.vary(['#2cb476', '#e7824f', '#4f7fb5'])
  const iron = '#4a5459'
  // `back` tells on which side the backrest stands. On the far side it is painted before the seat,
  // on the near side after it, so that it covers the seat.
  const chair = (x: number, y: number, back: boolean) =>
    (back ? box(x, y - 4, -30, 44, 5, 60, lighter(iron, 0.2)) : '') +
    box(x + 2, y, -30, 5, 5, 30, iron) +
    box(x + 37, y + 36, -30, 5, 5, 30, iron) +
    box(x + 2, y + 36, -30, 5, 5, 30, iron) +
    box(x, y, 0, 44, 42, 9, cloth) +
    (back ? '' : box(x, y + 42, -30, 44, 5, 74, lighter(iron, 0.2)))
  // Only the top's centre is projected; the leg and foot below use fixed frame coordinates.
  // Another height than 48 would lift the top off its leg unless those change too.
  const [x, y] = project(0, 0, 48)
  return (
    floorShadow(sketch, 205, 270, 190, 70) +
    chair(-24, -112, true) +
    shape(darker(iron, 0.2), 'M194 160h12v82h-12z') +
    oval(iron, 200, 242, 46, 20) +
    oval(darker(colour, 0.4), x, y + 8, 92, 44) +
    oval(lighter(colour, 0.15), x, y, 92, 44) +
    line(
      darker(colour, 0.2),
      1.2,
      `M${at(x - 80, y - 20)}l130 52M${at(x - 52, y - 34)}l132 52M${at(x - 18, y - 42)}l104 40M${at(x - 91, y - 2)}l100 42`,
      'opacity=".5"',
    ) +
    turned(
      sketch,
      x - 4,
      [
        [10, y - 24],
        [13, y - 14],
        [8, y - 2],
      ],
      '#f4f1ea',
    ) +
    placed(
      clump(sketch, { leaf: 'small', colour: '#5da24b', blossom: '#ffc93f', blossomSize: 5 }),
      x - 4,
      y - 36,
      0.4,
    ) +
    chair(-124, 30, false) +
    chair(74, 62, false)
  )
}

function fence(sketch: Sketch): string {
  const colour = sketch.colour(['#f4f3ee', '#b98050', '#59656d', '#8d5a3b'])
  const fill = sketch.gradient([lighter(colour, 0.3), colour, darker(colour, 0.14)], true)
  // Drawn upwards from y 0, so placing it at 324 stands its foot there. The shape of the tip is
  // picked once, and the whole fence shares it.
  const picket = sketch.define(
    shape(fill, sketch.vary(['M0 0V-150L13-168 26-150V0z', 'M0 0V-148Q0-164 13-164T26-148V0z', 'M0 0V-160H26V0z'])) +
      line(darker(colour, 0.3), 1, 'M26 0V-148', 'opacity=".5"'),
  )
  const bush = clump(sketch, {
    leaf: 'small',
    colour: '#5d9f45',
    blossom: sketch.vary(['#ff9db8', '#ffd24d', '#ffffff']),
    blossomSize: 3.6,
  })
  let body = floorShadow(sketch, 205, 326, 200, 24) + shape(darker(colour, 0.2), 'M24 196h352v17H24zM24 272h352v17H24z')
  // Pickets 26 wide at steps of 35 leave gaps of 9, through which the two rails, painted earlier,
  // stay visible.
  for (let i = 0; i < 10; i++) body += placed(picket, 30 + i * 35, 324)
  return (
    body +
    [
      [44, 318, 0.55],
      [92, 324, 0.42],
      [352, 314, 0.62],
      [306, 324, 0.42],
    ]
      .map(([x = 0, y = 0, s]) => placed(bush, x, y, s))
      .join('')
  )
}

function fountain(sketch: Sketch): string {
  const colour = sketch.vary(['#d9d2c3', '#aeb3b1', '#c7a98a'])
  // The falling water is one path stroked twice below: broad and white, then narrow and blue,
  // which leaves a white edge along each jet.
  const jet =
    'M200 92Q176 60 150 150M200 92Q224 60 250 150M200 92Q188 64 172 150M200 92Q212 64 228 150M128 162Q100 168 92 262M272 162Q300 168 308 262M160 170Q136 186 134 270M240 170Q264 186 266 270'
  // Built from the basin up to the spout, with each water surface painted after its bowl. The
  // pairs are half-width and height in the frame, so the lower water, 144 wide to each side, fits
  // the basin's 158.
  return (
    floorShadow(sketch, 205, 338, 190, 34) +
    turned(
      sketch,
      200,
      [
        [158, 270],
        [160, 284],
        [146, 300],
        [148, 334],
      ],
      colour,
    ) +
    oval('#4f9fb4', 200, 272, 144, 26) +
    oval('#8ecbd6', 190, 269, 112, 17) +
    turned(
      sketch,
      200,
      [
        [12, 176],
        [14, 220],
        [24, 276],
      ],
      colour,
    ) +
    turned(
      sketch,
      200,
      [
        [82, 158],
        [66, 176],
        [20, 192],
      ],
      colour,
    ) +
    oval('#7fc3d0', 200, 158, 73, 12) +
    turned(
      sketch,
      200,
      [
        [9, 92],
        [8, 130],
        [15, 160],
      ],
      colour,
    ) +
    line('#ffffff', 5, jet, 'opacity=".75"') +
    line('#8fd0e2', 2, jet)
  )
}

function slide(sketch: Sketch): string {
  // The three colours are picked as a set, so that they go together whatever the seed.
  const [deck, chute, roof] = sketch.vary([
    ['#f2b632', '#e5533d', '#2cb476'],
    ['#4f9fd8', '#ffb52e', '#e8604c'],
    ['#7cc04b', '#3f8fd0', '#f29a2e'],
  ])
  const post = sketch.gradient(['#d9dfe2', '#8b989f', '#5c6970'], true)
  // The chute is painted after the posts and deck it passes. Its dark side comes first, then the
  // bright surface, then a pale line along the edge.
  return (
    floorShadow(sketch, 205, 338, 185, 28) +
    shape(post, 'M76 110h9v226h-9zM160 110h9v226h-9z') +
    line('#8b989f', 6, 'M44 336L78 206M66 336L96 214') +
    line(deck, 6, 'M50 312h20M56 288h20M62 264h20M68 240h20') +
    shape(darker(deck, 0.1), 'M70 204h106v14H70z') +
    shape(lighter(deck, 0.2), 'M70 200h106v6H70z') +
    line(chute, 6, 'M82 172h80M96 172v28M112 172v28M128 172v28M144 172v28') +
    shape(sketch.gradient([lighter(roof, 0.25), roof]), 'M122 46L188 112H56z') +
    shape(darker(roof, 0.18), 'M122 46L188 112h-40z') +
    shape(darker(chute, 0.3), 'M168 196Q210 200 244 262T352 326V338H330Q250 330 222 274T168 214z') +
    shape(
      sketch.gradient([lighter(chute, 0.3), chute], true),
      'M168 188Q218 192 252 254T356 318V330H336Q258 322 230 266T168 206z',
    ) +
    line(lighter(chute, 0.4), 5, 'M168 184Q222 188 256 248T358 312')
  )
}

function swing(sketch: Sketch): string {
  const colour = sketch.vary(['#e5533d', '#2f9ccb', '#2cb476', '#b98050'])
  const seat = sketch.vary(['#ffc23d', '#f4f1ea', '#e8804f'])
  // The darker far legs come first and the bar covers the tops of all four. The left seat hangs on
  // slanting ropes and 8 units higher than the right one, as if in motion.
  return (
    floorShadow(sketch, 205, 334, 190, 24) +
    line(darker(colour, 0.3), 10, 'M84 92L112 330M316 92L344 330') +
    line(colour, 11, 'M84 90L44 334M316 90L276 334') +
    line(lighter(colour, 0.15), 13, 'M76 90H324') +
    line(colour, 6, 'M56 262h48M290 262h44') +
    line('#75838b', 2.6, 'M122 94L112 262M168 94L158 262M232 94V270M278 94V270') +
    shape(seat, 'M104 260h62v10h-62zM224 268h62v10h-62z') +
    shape(darker(seat, 0.25), 'M104 270h62v5h-62zM224 278h62v5h-62z')
  )
}

/**
 * The keys are the kinds by which a picture is looked up. A kind without a drawing falls back to a
 * camphor tree there, so a misspelt key shows up as a tree and not as an error.
 */
export const building = {
  paving,
  granite,
  boulder,
  pebbles,
  steppingstone,
  decking,
  pergola,
  pavilion,
  bench,
  table,
  fence,
  fountain,
  slide,
  swing,
}
