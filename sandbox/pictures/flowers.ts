/*
 * Draws flowering shrubs, grasses, a hedge, a water lily, turf and a bonsai as strings of SVG
 * markup. Most of them build a small part once, such as a flower head or a tuft of leaves, and
 * then place it many times with changes of position, scale and turn. Round shapes are filled by
 * turning about 2.4 radians from one part to the next, which spreads the parts without visible
 * rows. Upright plants are drawn around a foot at 0, 0 with height as negative y and then handed
 * to one helper that stands them in the picture; the others use canvas coordinates and lay their
 * own floor shadow.
 */
import { clump, floorShadow, standing, type Leaves } from './foliage.ts'
import { at, darker, lighter, line, mix, oval, placed, polygon, shape, type Sketch } from './sketch.ts'

/**
 * Plants passed in here must grow upwards from 0, 0. The hedge, water lily, turf and bonsai don't
 * go through it.
 */
const on = (sketch: Sketch, plant: string): string => standing(sketch, plant, 1, 1.25)

/** A flower head of petals around 0, 0 with radius 20; returns its id. */
function flower(sketch: Sketch, colour: string, petals: number, heart = '#f6c744', rings = 1): string {
  let body = ''
  for (let ring = 0; ring < rings; ring++) {
    // Inner rings shrink in equal steps: four rings get the scales 1, 0.8, 0.6 and 0.4. They are
    // drawn from the outside in, so the small ones lie on top.
    const scale = 1 - ring * (0.8 / rings)
    let d = ''
    for (let i = 0; i < petals; i++) {
      // Each ring is turned by half a petal more than the last, so its petals cover the gaps of
      // the ring beneath.
      const turn = ((i + ring * 0.5) / petals) * Math.PI * 2
      // The angle from a petal's middle to its side. Half the space between petals is about 3.14 /
      // petals, so 2.9 keeps a petal just inside its own share; five petals get 0.58. The cap of
      // 0.75 matters with three petals or fewer.
      const wide = Math.min(0.75, 2.9 / petals)
      const p = (angle: number, length: number) =>
        at(Math.cos(turn + angle) * length * scale, Math.sin(turn + angle) * length * scale)
      // Both curves of a petal share the tip at radius 20 and return to the centre. The control
      // points at 23 lie beyond the tip and round it off.
      d += `M0 0C${p(-wide, 15)} ${p(-wide * 0.8, 23)} ${p(0, 20)}C${p(wide * 0.8, 23)} ${p(wide, 15)} 0 0z`
    }
    // Odd rings are lightened more than even ones, so neighbouring rings stay distinct. All petals
    // of a ring share one path and one outline style.
    body += shape(
      ring % 2 ? lighter(colour, 0.22 + ring * 0.08) : mix(colour, '#ffffff', ring * 0.1),
      d,
      `stroke="${darker(colour, 0.22)}" stroke-width=".7"`,
    )
  }
  return sketch.define(body + (heart && oval(heart, 0, 0, 4, 4)))
}

/** A rounded bush with flower heads spread over it. */
function bush(sketch: Sketch, leaves: Leaves, heads: readonly string[], count: number, scale: number): string {
  const green = clump(sketch, leaves)
  let body = ''
  for (const [x, y, size] of [
    [-84, -56, 1],
    [84, -54, 1],
    [-46, -122, 1],
    [48, -120, 1],
    [0, -44, 1.15],
    [0, -104, 1.2],
  ] as const)
    body += placed(green, x, y, size * 1.15)
  // Heads follow a sunflower pattern: 2.4 radians is close to the golden angle, and the square
  // root gives every head about the same area. With 11 heads the first sits near 22, -80 and the
  // last at 98% of the full spread. The ellipse is 118 by 78 around y -88, so head centres stay at
  // least 10 above the ground.
  for (let i = 0; i < count; i++) {
    const turn = i * 2.4 + 0.5
    const away = Math.sqrt((i + 0.5) / count)
    const head = heads[i % heads.length] ?? ''
    body += placed(
      head,
      Math.cos(turn) * away * 118,
      -88 + Math.sin(turn) * away * 78,
      scale * sketch.between(0.85, 1.15),
      undefined,
      sketch.between(-25, 25),
    )
  }
  return body
}

function hydrangea(sketch: Sketch): string {
  const colour = sketch.colour(['#7f9be8', '#e58bb5', '#b79be6', '#dfe8d8'])
  const floret = flower(sketch, colour, 4, lighter(colour, 0.7))
  let head = oval(darker(colour, 0.3), 0, 0, 23, 21)
  // Nineteen florets are laid from the rim inwards, from radius 22.6 down to 2.9, so the middle
  // ones lie on top and the head looks domed. The soft light has to follow them to fall over the
  // whole head.
  for (let i = 18; i >= 0; i--) {
    const away = Math.sqrt((i + 0.3) / 19) * 23
    head += placed(floret, Math.cos(i * 2.4) * away, Math.sin(i * 2.4) * away * 0.9, 0.4, 0.4, i * 31)
  }
  head += oval(sketch.glow('#ffffff', 0.45), -8, -9, 17, 15)
  // The head is defined once, with its florets inside, and then repeated 11 times by its id.
  return on(sketch, bush(sketch, { leaf: 'oval', size: 1.7, colour: '#4e9347' }, [sketch.define(head)], 11, 1.25))
}

function rose(sketch: Sketch): string {
  const colour = sketch.colour(['#dc3a52', '#f28ba6', '#f5b13d', '#f6ece0'])
  return on(
    sketch,
    bush(sketch, { leaf: 'oval', size: 1.2, colour: '#3f7f40' }, [flower(sketch, colour, 7, '', 4)], 15, 0.95),
  )
}

function azalea(sketch: Sketch): string {
  const colour = sketch.colour(['#e5427f', '#f06a4d', '#c65bc0', '#fbe3ea'])
  return on(
    sketch,
    bush(sketch, { leaf: 'small', size: 1.3, colour: '#4c8a3f' }, [flower(sketch, colour, 5, '#fbe7b0')], 40, 0.62),
  )
}

function lavender(sketch: Sketch): string {
  const colour = sketch.vary(['#8467c9', '#a07fd8', '#5f6fc9'])
  let ear = ''
  for (let i = 0; i < 9; i++) {
    // The ear is widest at the third tier and narrows to the tip: 6, 6.75, 7.5 and then down to 3
    // for the ninth.
    const w = 7.5 - Math.abs(i - 2) * 0.75
    // The four curve ends are relative steps that add up to zero, so each tier closes where it
    // began.
    ear += `M0 ${-i * 6}q${at(-w, -1)} ${at(-w, -9)} ${at(w, 0)} ${at(w, 7)} ${at(0, -7)} ${at(w, -7)} ${at(0, 8)} ${at(-w, 9)}z`
  }
  const ears = [darker(colour, 0.2), colour, lighter(colour, 0.25)].map((fill) => sketch.define(shape(fill, ear)))
  let stems = ''
  let heads = ''
  for (let i = 0; i < 52; i++) {
    // Multiples of 0.618 wrapped to one spread the stems evenly over -1 to 1 without going from
    // left to right. The first three leans are -1, 0.24 and -0.53.
    const lean = ((i * 0.618) % 1) * 2 - 1
    // Outer stems lose up to 35% of their height, and later ones shrink to about 73%. As later
    // stems are painted over earlier ones, the short ones stand in front.
    const height = (150 + sketch.between(0, 60)) * (1 - lean * lean * 0.35) * (0.72 + (0.28 * (52 - i)) / 52)
    const [x, y] = [lean * 112, -height]
    stems += `M${at(lean * 34, 0)}Q${at(lean * 60, y * 0.6)} ${at(x, y)}`
    // Stems 0 to 17 get the dark ear, 18 to 35 the plain one and the rest the light one, so the
    // front looks sunlit. Three ears cover at most 54 stems; beyond that the lookup finds nothing.
    // The ear sits 8 below the stem's tip to hide the joint.
    heads += placed(ears[Math.floor(i / 18)] ?? '', x, y + 8, 0.95, 1, lean * 26)
  }
  const leaves = clump(sketch, { leaf: 'blade', colour: '#7d9d78', size: 1 })
  return on(
    sketch,
    line('#75996a', 2.2, stems) +
      placed(leaves, -34, -24, 0.8) +
      placed(leaves, 34, -24, 0.8) +
      placed(leaves, 0, -34, 0.9) +
      heads,
  )
}

function grass(sketch: Sketch): string {
  const colour = sketch.vary(['#8fae58', '#a3ab5a', '#7f9f56'])
  const plume = sketch.colour(['#f1e4cb', '#e9c9c4', '#dcb98a'])
  let body = ''
  const plumes = sketch.define(
    shape(plume, 'M0 0Q-13-26 0-66 13-26 0 0z', 'opacity=".9"') +
      line(darker(plume, 0.2), 1, 'M0 0L0-58M0-14l-7-12M0-14l7-12M0-28l-7-12M0-28l7-12'),
  )
  // Three layers go from dark and tall to light and short, starting at 215, 181 and 147, so the
  // back ones stay visible above the front.
  for (const [layer, tone] of [darker(colour, 0.3), colour, lighter(colour, 0.28)].entries()) {
    let d = ''
    for (let i = 0; i < 30; i++) {
      const lean = (i / 29) * 2 - 1 + sketch.between(-0.06, 0.06)
      const height = 215 - layer * 34 - Math.abs(lean) * 60 + sketch.between(-16, 16)
      // Leaning blades droop. At the far left of the back layer, leaving out the random part, the
      // height is 155 and the tip lies at -138, -85.
      const [x, y] = [lean * 138, -height * (1 - lean * lean * 0.45)]
      d += `M${at(lean * 30 - 3, 0)}Q${at(lean * 54, -height)} ${at(x, y)}Q${at(lean * 62 + 4, -height + 8)} ${at(lean * 30 + 3, 0)}z`
    }
    body += shape(tone, d)
    // Plumes belong to the back layer only, so the two lighter layers cover the lower part of
    // their stems. A plume starts 6 below its stem's tip to overlap it.
    if (layer === 0)
      for (let i = 0; i < 9; i++)
        body +=
          line('#a99d62', 1.8, `M0 0Q${at((i - 4) * 12, -140)} ${at((i - 4) * 23, -206 + Math.abs(i - 4) * 9)}`) +
          placed(plumes, (i - 4) * 23, -200 + Math.abs(i - 4) * 9, 1, 1, (i - 4) * 8)
  }
  return on(sketch, body)
}

function shrubball(sketch: Sketch): string {
  const colour = sketch.colour(['#4c9440', '#c2473c', '#8fae36', '#2f7a4c'])
  const [dark, bright] = [0.14, 0].map((share) =>
    clump(sketch, { leaf: 'small', colour: darker(colour, share), size: 1.1 }),
  )
  // The dark oval fills the gaps between the tufts, so the floor doesn't show through the ball.
  let body = oval(darker(colour, 0.45), 0, -112, 108, 106)
  for (let i = 24; i >= 0; i--) {
    const away = Math.sqrt((i + 0.2) / 25) * 92
    const [x, y] = [Math.cos(i * 2.4) * away, Math.sin(i * 2.4) * away]
    // Tufts towards the lower right are the dark ones, as if light came from the upper left. The
    // outermost has x + y near 123 and is dark, while the central one has about 8 and is bright.
    // The two glows below strengthen the same light.
    body += placed((x + y > 34 ? dark : bright) ?? '', x, y - 114, 0.64)
  }
  return on(
    sketch,
    body + oval(sketch.glow('#fffbe0', 0.4), -36, -156, 66, 58) + oval(sketch.glow('#12253a', 0.3), 44, -62, 78, 66),
  )
}

function hedge(sketch: Sketch): string {
  const colour = sketch.colour(['#3f8a3f', '#6a9e36', '#a8433f'])
  const [top, side] = [lighter(colour, 0.2), darker(colour, 0.08)].map((tone) =>
    clump(sketch, { leaf: 'small', colour: tone, size: 1.2 }),
  )
  // The front and end faces share the edge at x 300. They are darker than the leaves and show
  // between them as shade.
  let body =
    polygon(darker(colour, 0.4), [
      [46, 190],
      [300, 214],
      [300, 334],
      [46, 306],
    ]) +
    polygon(darker(colour, 0.5), [
      [300, 214],
      [358, 176],
      [358, 284],
      [300, 334],
    ])
  // Rows go from the bottom up so that upper leaves hang over lower ones. The 3.6 added per column
  // follows the slope of the front face; the end face below climbs 16 per column for the same
  // reason.
  for (let row = 2; row >= 0; row--)
    for (let i = 0; i < 7; i++)
      body += placed(
        side ?? '',
        66 + i * 37 + sketch.between(-7, 7),
        214 + row * 39 + i * 3.6 + sketch.between(-5, 5),
        0.6,
      )
  for (let row = 2; row >= 0; row--)
    for (let i = 0; i < 2; i++)
      body += `<g opacity=".82">${placed(side ?? '', 318 + i * 25, 222 + row * 35 - i * 16, 0.52)}</g>`
  // The top is laid last and from back to front. Each row moves 22 left and 15 down, along the end
  // face's slope, and the tufts are flattened to 0.36 because the surface is seen at a low angle.
  for (let row = 0; row < 3; row++)
    for (let i = 0; i < 7; i++)
      body += placed(top ?? '', 108 + i * 37 - row * 22 + sketch.between(-6, 6), 162 + row * 15 + i * 3.6, 0.6, 0.36)
  return floorShadow(sketch, 208, 326, 200, 36) + body
}

function waterlily(sketch: Sketch): string {
  const colour = sketch.colour(['#f08fb4', '#fff4ec', '#f7cf5a', '#b694e4'])
  const pad = sketch.define(
    shape('#3c7f4c', 'M0 0L46-8A47 19 0 1 1 40-11z') +
      shape('#5aa35c', 'M0-2L44-10A45 17 0 1 1 38-12z') +
      line('#83bf78', 1, 'M0-2L-40-8M0-2L-30 10M0-2L6 15M0-2L-8-18M0-2L30 10'),
  )
  const petal = (length: number, width: number) =>
    `M0 0C${at(-width, -length * 0.35)} ${at(-width * 0.8, -length * 0.8)} 0 ${at(-length)}C${at(width * 0.8, -length * 0.8)} ${at(width, -length * 0.35)} 0 0z`
  const fill = sketch.gradient([lighter(colour, 0.55), colour, darker(colour, 0.12)])
  const leaf = sketch.define(shape(fill, petal(58, 17), `stroke="${darker(colour, 0.2)}" stroke-width=".6"`))
  // Petals turn about their common base. The first eight are full length and form the back; the
  // last five are cut to 0.74, about 43 long, and are drawn over them so the flower looks open.
  // The stamens cover the base.
  const bloom = sketch.define(
    [-78, 78, -56, 56, -34, 34, -12, 12, -66, 66, -40, 40, 0]
      .map((turn, i) => placed(leaf, 0, 0, 1, i > 7 ? 0.74 : 1, turn))
      .join('') + shape('#f4b731', 'M-12-3Q-10-20-7-20-4-10-2-24 1-12 4-24 6-10 10-19 12-10 12-3 0 4-12-3z'),
  )
  const water = sketch.gradient(['#bfe0e2', '#7fb9c4', '#4f93a6'])
  const bowl = sketch.gradient(['#75858c', '#4b5a62', '#2e3a42'], true)
  // The water oval is smaller than the bowl's opening, 146 by 37 against 158 by 44, and the
  // difference shows as the rim. Pads lie on the water under both flowers, and the raised flower
  // covers the top of its stem.
  return (
    floorShadow(sketch, 205, 350, 170) +
    shape(bowl, 'M44 236Q60 352 140 354H260Q340 352 356 236z') +
    oval('#8d9ca2', 200, 236, 158, 44) +
    oval(water, 200, 238, 146, 37) +
    [
      [124, 238, 0.9],
      [284, 232, 0.95],
      [206, 222, 0.7],
      [240, 260, 0.85],
      [162, 262, 0.7],
    ]
      .map(([x = 0, y = 0, s]) => placed(pad, x, y, s))
      .join('') +
    line('#4a8a52', 5, 'M262 232Q270 170 268 140') +
    placed(bloom, 268, 146, 0.85) +
    placed(bloom, 168, 236, 1.5)
  )
}

function turf(sketch: Sketch): string {
  const colour = sketch.vary(['#66ab3a', '#4f9a3c', '#86b840'])
  const blades = (seedX: number, y: number, width: number, slope: number, tone: string, height: number) => {
    let d = ''
    // Blades stand 6 apart, so a width of 172 gives 29 of them. Each step also moves down by 6
    // times `slope`, which keeps the row parallel to the edge of the sod.
    for (let i = 0; i < width / 6; i++)
      d += `M${at(seedX + i * 6, y + i * 6 * slope)}l${at(sketch.between(-2, 4), -sketch.between(0.5, 1) * height)}l4 ${at(height * 0.8)}z`
    return shape(tone, d)
  }
  let body =
    floorShadow(sketch, 205, 318, 190, 34) +
    polygon('#6e4c33', [
      [36, 276],
      [214, 336],
      [366, 262],
      [366, 252],
      [214, 322],
      [36, 264],
    ])
  // The front corner lies at y 324, 2 below the top of the soil strip, so the green overlaps it
  // without a seam.
  body += polygon(sketch.gradient([lighter(colour, 0.15), colour]), [
    [36, 264],
    [180, 200],
    [366, 252],
    [214, 324],
  ])
  for (let i = 0; i < 6; i++)
    body += blades(42 + i * 26, 264 - i * 11, 172, 0.32, i % 2 ? lighter(colour, 0.22) : darker(colour, 0.12), 9)
  // The rolled-up end lies over the far corner.
  const roll = sketch.gradient([lighter(colour, 0.3), colour, darker(colour, 0.35)])
  body += shape(roll, 'M96 152L268 208A46 46 0 0 1 262 296L92 238A46 46 0 0 1 96 152z')
  // These rows follow the slope of the roll, about 0.33. The last blades run past x 238, where the
  // cut end begins, so the end must be drawn after them.
  for (let i = 0; i < 5; i++)
    body += blades(74 + i * 3, 162 + i * 16, 184, 0.33, i % 2 ? lighter(colour, 0.3) : darker(colour, 0.12), 9)
  return (
    body +
    oval('#6e4c33', 274, 252, 36, 46) +
    line('#b58a63', 5, 'M274 252m0-4a8 10 0 1 1-9 9 17 21 0 1 1 27-17 25 32 0 1 1-44-8') +
    line(lighter(colour, 0.1), 5, 'M252 216A36 46 0 1 1 250 288')
  )
}

function bonsai(sketch: Sketch): string {
  const colour = sketch.colour(['#3f7d45', '#c8452f', '#6b9b3c'])
  const leaf = clump(sketch, { leaf: sketch.look ? 'small' : sketch.vary(['small', 'star', 'small']), colour, size: 1 })
  // Mirrors only the tree, about x 200. Pot, moss and stone stay as they are, because the scale
  // applies just to the last group.
  const way = sketch.vary([1, -1])
  const wood = sketch.gradient(['#b08765', '#7f593f', '#4e3628'], true)
  const glaze = sketch.vary(['#2d5c7e', '#8c4a36', '#3f4a50'], 2)
  // Each entry holds x, y, the scale and a flattening factor for the height: 0.95 with 0.62 gives
  // a vertical scale of 0.589. The first three pads sit on the ends of the branches and the last
  // covers the top of the trunk, so moving a branch means moving its pad.
  const pads: [number, number, number, number][] = [
    [-92, -92, 1, 0.62],
    [88, -128, 0.95, 0.62],
    [-46, -152, 0.95, 0.62],
    [36, -180, 0.9, 0.65],
    [-6, -214, 0.95, 0.7],
  ]
  // The tree follows the moss so that the foot of the trunk stands on it. Inside the tree, the
  // trunk covers the roots of the branches and the leaves cover both.
  return (
    floorShadow(sketch, 205, 350, 160) +
    shape(
      sketch.gradient([lighter(glaze, 0.3), glaze, darker(glaze, 0.35)], true),
      'M78 296L98 340Q100 346 108 346H292Q300 346 302 340L322 296z',
    ) +
    shape(darker(glaze, 0.3), 'M108 345h34l-4 9h-26zM258 345h34l-4 9h-26z') +
    shape(lighter(glaze, 0.22), 'M72 286h256v12H72z') +
    shape('#5b7f3c', 'M92 287Q150 262 212 270T308 287z') +
    shape('#a7a79f', 'M250 286q6-26 24-24t18 24z') +
    `<g transform="translate(200 286)scale(${way} 1)">${line('#6a4a36', 9, 'M8-70Q-40-90-88-84M2-104Q40-130 80-116M-10-120L-44-140')}${shape(wood, 'M-40 2Q-18-12-12-44T-20-110-14-200L-2-200Q0-140 8-110T24-44 48 2z')}${pads.map(([x, y, s, flat]) => placed(leaf, x, y, s, s * flat)).join('')}</g>`
  )
}

/**
 * Every painter takes only a sketch and returns markup, so a new flower needs the same signature
 * and an entry here.
 */
export const flowers = { hydrangea, rose, azalea, lavender, grass, shrubball, hedge, waterlily, turf, bonsai }
