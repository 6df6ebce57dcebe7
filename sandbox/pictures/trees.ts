/*
 * Draws trees as SVG markup, with the foot at 0, 0 and negative y upwards. For most kinds a table
 * entry turns the sketch into settings, and one shared routine makes trunk, limbs and crown from
 * them; pine, palm and bamboo have drawing code of their own. The exported table gives them all
 * the same call, from a sketch to a string. Leaf shapes and gradients are stored in the sketch and
 * named by id, so the markup has to end up in the svg of that same sketch.
 */
import { clump, crown, limb, standing, type Leaves } from './foliage.ts'
import { at, darker, line, lighter, mix, placed, shape, type Sketch } from './sketch.ts'

/**
 * An offset from the middle of the crown, with y downwards, then a size and an optional squash in
 * height.
 */
type Blob = readonly [x: number, y: number, scale: number, flat?: number]

/** Crowns around 0, 0; outer clumps first. */
const shapes = {
  round: [
    [-74, 22, 0.95],
    [74, 24, 0.95],
    [-50, -48, 0.9],
    [52, -46, 0.92],
    [0, 46, 1],
    [0, -74, 0.95],
    [-82, -14, 0.8],
    [84, -12, 0.8],
    [-38, 18, 1.1],
    [40, 16, 1.1],
    [0, -28, 1.25],
    [-28, -46, 0.85],
  ],
  spread: [
    [-112, 18, 0.8, 0.7],
    [110, 14, 0.82, 0.7],
    [-62, -30, 0.9, 0.75],
    [66, -34, 0.9, 0.75],
    [10, 28, 1, 0.6],
    [2, -64, 0.95, 0.75],
    [-68, 16, 1, 0.68],
    [70, 8, 1, 0.7],
    [0, -16, 1.2, 0.75],
    [-34, -48, 0.75, 0.75],
  ],
  cone: [
    [-62, 70, 0.85],
    [62, 70, 0.85],
    [0, 76, 0.95],
    [-46, 14, 0.85],
    [48, 14, 0.85],
    [0, -98, 0.55],
    [-24, -46, 0.75],
    [26, -44, 0.75],
    [-30, 48, 0.9],
    [32, 44, 0.9],
    [0, 0, 1],
    [-6, -70, 0.66],
  ],
} satisfies Record<string, Blob[]>

interface Tree extends Leaves {
  /**
   * Picks the crown layout and also the height in tree, so a new form needs an entry in both
   * tables.
   */
  form: keyof typeof shapes
  bark?: string
  /** Bare stem below the crown. */
  stem?: number
}

/** A whole tree that stands on x = 0, y = 0 and is some 300 high; a distant one needs less detail. */
export function tree(sketch: Sketch, kind: Tree, distant = false): string {
  const bark = kind.bark ?? '#7b5b43'
  const wood = sketch.gradient([lighter(bark, 0.25), bark, darker(bark, 0.35)], true)
  const bright = clump(sketch, kind, distant)
  // The darker clump is the same leaf mixed a fifth towards the shade, or towards dark blue if
  // none is set. A distant tree reuses the bright one and saves a definition.
  const dark = distant ? bright : clump(sketch, { ...kind, colour: mix(kind.colour, kind.shade ?? '#12253a', 0.2) })
  const lean = sketch.between(-10, 10)
  // Height of the crown's middle, not of the whole tree; a stem lifts it, so camphor gets 196 + 14
  // = 210.
  const height = { round: 196, spread: 182, cone: 190 }[kind.form] + (kind.stem ?? 0)
  const fork = -height * 0.5
  // Every clump follows the lean of the trunk and then strays by up to 7 each way. The layout
  // order is kept, since outer clumps have to come first.
  const blobs = shapes[kind.form].map(([x, y, scale, flat]: Blob): Blob => [
    x + lean + sketch.between(-7, 7),
    y - height + sketch.between(-7, 7),
    scale * sketch.between(0.94, 1.08),
    flat,
  ])
  // The side limbs start 6 below the fork, inside the trunk, so no gap shows at the joint. The
  // crown comes last and covers the upper ends.
  return (
    limb(wood, [0, 2], [lean, fork], 21, 14, -lean * 0.5) +
    limb(wood, [lean - 2, fork + 6], [lean - 52, -height + 14], 11, 5, 6) +
    limb(wood, [lean + 2, fork + 6], [lean + 54, -height + 12], 11, 5, -6) +
    limb(wood, [lean, fork + 4], [lean + 3, -height - 30], 12, 5) +
    crown(dark, bright, blobs)
  )
}

/**
 * The entries are functions because their colours depend on the sketch, so nothing is chosen until
 * a tree is drawn.
 */
export const treeKinds = {
  // The leaves stay green; a colour asked for goes to the blossom.
  osmanthus: (s: Sketch): Tree => ({
    form: 'round',
    leaf: 'oval',
    colour: '#3f8a43',
    blossom: s.colour(['#ffb829', '#ff8a2b', '#ffe9a8']),
    blossomSize: 2.8,
    blossoms: 16,
  }),
  // Here the colour asked for goes to the leaves, and the dark red shade keeps their shadows warm
  // instead of blue.
  maple: (s: Sketch): Tree => ({
    form: 'spread',
    leaf: 'star',
    shade: '#3f1420',
    colour: s.colour(['#cf3a28', '#e2672a', '#a8283a', '#d98a25']),
    bark: '#6a5148',
  }),
  cherry: (s: Sketch): Tree => ({
    form: 'spread',
    leaf: 'small',
    shade: '#8a2f5c',
    colour: s.colour(['#f3a6bd', '#ee85a8', '#f7c9d4']),
    blossom: '#fff0f4',
    blossomSize: 2.6,
    blossoms: 18,
    bark: '#5c4440',
  }),
  ginkgo: (s: Sketch): Tree => ({
    form: 'cone',
    leaf: 'fan',
    colour: s.colour(['#f0b51f', '#8cb53c', '#e4a312']),
    bark: '#8a7a68',
  }),
  // Uses vary rather than colour, so a colour asked for has no effect on this kind.
  camphor: (s: Sketch): Tree => ({
    form: 'round',
    leaf: 'small',
    size: 1.2,
    colour: s.vary(['#5d9c3c', '#47893f', '#79a83e']),
    stem: 14,
  }),
  magnolia: (s: Sketch): Tree => ({
    form: 'cone',
    leaf: 'oval',
    colour: '#6d9c4c',
    blossom: s.colour(['#f7ead9', '#d877a8', '#fff3b8']),
    blossomSize: 7,
    blossoms: 13,
    bark: '#8b8279',
  }),
  fruittree: (s: Sketch): Tree => ({
    form: 'round',
    leaf: 'oval',
    colour: '#4a8f3a',
    blossom: s.colour(['#ff8a1f', '#d92e2e', '#f4cf2c']),
    blossomSize: 5.2,
    blossoms: 8,
  }),
}

const potted = (sketch: Sketch, body: string): string => standing(sketch, body, 0.94, 1)

/**
 * Returns a drawing function; the settings are worked out afresh on each call, from the sketch it
 * is given.
 */
const grown = (kind: keyof typeof treeKinds) => (sketch: Sketch) =>
  potted(sketch, tree(sketch, treeKinds[kind](sketch)))

/** A trained pine: a winding stem with flat clouds of needles. */
export function pine(sketch: Sketch): string {
  const colour = sketch.vary(['#3d7a4a', '#2f6b52', '#55853f'])
  const cloud = clump(sketch, { leaf: 'needle', colour, size: 1.05 })
  const wood = sketch.gradient(['#a5785a', '#7a523c', '#4c3328'], true)
  // With step 2 the direction changes every second seed: 0 and 1 lean one way, 2 and 3 the other,
  // while the colour changes with each seed.
  const way = sketch.vary([1, -1], 2)
  // These places match the ends of the branches below, so move both together. The first pad is
  // drawn 0.9 * 1.2 = 1.08 wide and 0.9 * 0.48 * 1.45 = 0.63 high.
  const pads: Blob[] = [
    [-78, -118, 0.9, 0.48],
    [82, -158, 0.92, 0.48],
    [-62, -206, 0.8, 0.48],
    [46, -96, 0.62, 0.48],
    [50, -232, 0.7, 0.5],
    [-4, -272, 0.95, 0.55],
  ]
  const stem = 'M-12 2C-6-40 34-50 26-92S-36-140-26-186-2-230-6-262L2-262C8-230-10-210-8-184S48-140 48-94 18-42 16 2z'
  const branches = 'M32-74Q-20-100-74-104M-22-150Q40-150 80-146M-22-186Q-40-196-62-194M34-88L48-86M-8-214Q20-222 48-220'
  return potted(
    sketch,
    `<g transform="scale(${way} 1)">${line('#6a4635', 8, branches)}${shape(wood, stem)}${pads.map(([x, y, scale, flat = 1]) => placed(cloud, x, y, scale * 1.2, scale * flat * 1.45)).join('')}</g>`,
  )
}

export function palm(sketch: Sketch): string {
  const colour = sketch.vary(['#4b9443', '#6aa23b', '#3a8a5c'])
  const frond = (tone: string) => {
    let d = ''
    // Runs from 1 to 14 of 15, which leaves both ends of the rib free of leaflets.
    for (let i = 1; i < 15; i++) {
      const t = i / 15
      const [x, y] = [t * 118, -46 * Math.sin(t * 2.1) + t * t * 52]
      // Leaflets grow from about 18 near the trunk to 34 just before the middle and shrink to
      // about 10 at the tip.
      const length = 34 * Math.sin(t * 2.6 + 0.4)
      // Two leaflets per point, a long one hanging below the rib and one of half the length above
      // it. Each returns to 6 beside its start, and closing the path makes that its base.
      d += `M${at(x - 2, y)}q${at(8, length * 0.5)} ${at(13, length)}q${at(-3, -length * 0.6)} ${at(-7, -length)}zM${at(x - 2, y)}q${at(10, -length * 0.3)} ${at(17, -length * 0.5)}q${at(-5, length * 0.2)} ${at(-11, length * 0.5)}z`
    }
    return sketch.define(shape(tone, d) + line(lighter(tone, 0.3), 2.4, 'M0 0Q58-66 118 6'))
  }
  const [dark, mid, light] = [frond(darker(colour, 0.3)), frond(colour), frond(lighter(colour, 0.18))]
  const wood = sketch.gradient(['#c3a27c', '#95765a', '#5f4837'], true)
  let rings = ''
  for (let y = -12; y > -188; y -= 11) rings += `M${at(-9 + y * 0.012, y)}q9 5 ${at(18 + y * 0.02, 0)}`
  const top = -196
  const leaves = (id: string, turns: number[], way: number) =>
    turns.map((turn) => placed(id, 0, top, way, 1, turn)).join('')
  // The dark fronds come before the trunk and so hang behind it; the middle and light ones follow
  // and cover its top.
  return potted(
    sketch,
    leaves(dark, [34, 8], 1) +
      leaves(dark, [-34, -8], -1) +
      shape(wood, 'M-13 2Q-5-90-7-198H7Q6-90 14 2z') +
      line('#5b4331', 1.6, rings, 'opacity=".5"') +
      leaves(mid, [-22, 20, -52], 1) +
      leaves(mid, [22, -20, 52], -1) +
      leaves(light, [-4, -38], 1) +
      leaves(light, [6, 40, 70], -1),
  )
}

export function bamboo(sketch: Sketch): string {
  const colour = sketch.colour(['#7fb04a', '#d0b245', '#4d5f55'])
  const tone = sketch.vary(['#5c9c42', '#6ba63f', '#4c8f4a'])
  const spray = (fill: string) => {
    let d = ''
    for (let i = 0; i < 9; i++) {
      const turn = 0.2 + (i % 3) * 0.55 + sketch.between(-0.15, 0.15)
      const [x, y, length] = [i * 5, i * i * 0.35, sketch.between(24, 34)]
      // The leaf points along u, v. Adding a share of v, -u moves the control point sideways,
      // which gives the leaf its width.
      const [u, v] = [Math.cos(turn) * length, Math.sin(turn) * length]
      d += `M${at(x, y)}q${at(u * 0.5 + v * 0.16, v * 0.5 - u * 0.16)} ${at(u, v)}q${at(-u * 0.6 - v * 0.1, -v * 0.5 + u * 0.1)} ${at(-u, -v)}z`
    }
    return sketch.define(shape(fill, d))
  }
  const sprays = [spray(darker(tone, 0.25)), spray(tone), spray(lighter(tone, 0.25))] as const
  const cane = sketch.gradient([lighter(colour, 0.45), colour, darker(colour, 0.35)], true)
  let body = ''
  // The middle cane comes last and so stands in front of the others.
  for (const i of [0, 6, 2, 4, 1, 5, 3]) {
    const x = -30 + i * 10
    const lean = (i - 3) * 13
    const top = -sketch.between(235, 290)
    let joints = ''
    let leaves = ''
    for (let y = -30; y > top; y -= 32) {
      // The lean grows evenly with height: with top -256 and lean 39, a joint at -126 is shifted
      // by 19.2.
      const stem = x + (lean * y) / top
      joints += `M${at(stem - 4, y)}h8`
      // The lower part stays bare; the first leaves sit at -126 and then change sides from joint
      // to joint. Adding 90, a multiple of 3, keeps the index from going negative without changing
      // the pick: cane 3 at -126 gives 89 % 3 = 2.
      if (y < -100)
        leaves += placed(
          sprays[(i + Math.round(y / 32) + 90) % 3] ?? sprays[0],
          stem,
          y,
          ((y / 32) & 1 ? 1 : -1) * sketch.between(0.8, 1.1),
          1,
          sketch.between(-35, 10) * ((y / 32) & 1 ? 1 : -1),
        )
    }
    body += limb(cane, [x, 0], [x + lean, top], 9, 5) + line(darker(colour, 0.4), 1.6, joints) + leaves
    // Two sprays, one of them mirrored, cover the cut end of the cane.
    body += placed(sprays[2], x + lean, top, 0.9, 1, -40) + placed(sprays[1], x + lean, top, -0.9, 1, 30)
  }
  return potted(sketch, body)
}

export const trees = {
  osmanthus: grown('osmanthus'),
  maple: grown('maple'),
  pine,
  cherry: grown('cherry'),
  ginkgo: grown('ginkgo'),
  camphor: grown('camphor'),
  magnolia: grown('magnolia'),
  palm,
  bamboo,
  fruittree: grown('fruittree'),
}
