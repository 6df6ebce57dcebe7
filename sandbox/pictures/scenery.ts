/*
 * Composes garden scenes as SVG markup, with positions given mostly as fractions of the frame so
 * that they suit different widths and heights. A scene typically paints sky and ground first, then
 * objects from the horizon towards the viewer, because later markup covers earlier markup. Each
 * one makes a tree and a bush once and places them many times, larger the nearer they stand. The
 * titled versions run one of these scenes and lay a colour fade and text over it.
 */
import { clump } from './foliage.ts'
import { person, waistcoat } from './people.ts'
import { at, darker, lighter, line, mix, moved, oval, placed, polygon, shape, type Sketch } from './sketch.ts'
import { tree, treeKinds } from './trees.ts'

/**
 * Returns the content for a frame of this size, without an svg element round it.
 */
export type Scene = (sketch: Sketch, width: number, height: number) => string

/**
 * Each entry is one mood of daylight whose colours belong together. The middle sky colour also
 * serves as haze on the hills and as the view through the courtyard's round opening.
 */
const lights = [
  { sky: ['#7fc4ea', '#cfeaf3', '#fdf6df'], hill: '#8fbfa8', lawn: '#86bf4f', sun: '#fff6cf' },
  { sky: ['#8fb8e0', '#f6d9c4', '#ffe3ae'], hill: '#a3a9a0', lawn: '#93b24a', sun: '#ffe0a0' },
  { sky: ['#5fb0dd', '#bfe3ee', '#eef8ef'], hill: '#7db59a', lawn: '#6fb04a', sun: '#ffffff' },
] as const

const seasons = ['camphor', 'cherry', 'maple', 'osmanthus', 'ginkgo'] as const

/** Sky, hills and a far row of trees down to the horizon, and lawn below it. */
export function land(sketch: Sketch, width: number, height: number, horizon: number): string {
  const light = sketch.vary(lights)
  let hills = ''
  // The farther range comes first. It rises higher and takes more of the sky's colour, 0.55
  // against 0.25 for the nearer one.
  for (const [i, lift] of [70, 38].entries()) {
    let d = `M0 ${at(horizon)}`
    // The first point is joined by a straight line and the later ones by T, which continues the
    // curve smoothly. The loop goes on past the right edge: a width of 300 gets points at 0, 125,
    // 250 and 375, so the hills leave no gap there.
    for (let x = 0; x < width + 125; x += 125) d += `${x ? 'T' : 'L'}${at(x, horizon - lift + sketch.between(-26, 22))}`
    hills += shape(mix(light.hill, light.sky[1], 0.55 - i * 0.3), `${d}V${at(horizon + 4)}z`)
  }
  let far = ''
  // Half ellipses 60 wide, set at most 44 apart, overlap into an unbroken row of treetops.
  for (let x = -10; x < width + 30; x += sketch.between(24, 44))
    far += `M${at(x - 30, horizon + 3)}a${at(30, sketch.between(20, 42))} 0 0 1 60 0z`
  const cloud = 'M0 0q4-20 26-16 12-22 38-10 22-6 26 14 20 0 18 12z'
  // Sky, hills and trees all reach 3 or 4 below the horizon. The lawn is painted last, starts
  // exactly on the horizon and hides those lower edges, so no seam shows.
  return (
    shape(sketch.gradient(light.sky), `M0 0H${width}V${at(horizon + 4)}H0z`) +
    oval(sketch.glow(light.sun, 0.95), width * 0.76, horizon * 0.36, 190, 190) +
    `<g fill="#fff" opacity=".75">${moved(`<path d="${cloud}"/>`, width * 0.12, horizon * 0.32, 1.1)}${moved(`<path d="${cloud}"/>`, width * 0.55, horizon * 0.2, 0.8)}</g>` +
    hills +
    shape(darker(light.lawn, 0.26), far) +
    shape(
      sketch.gradient([lighter(light.lawn, 0.22), light.lawn, darker(light.lawn, 0.16)]),
      `M0 ${at(horizon)}H${width}V${at(height)}H0z`,
    )
  )
}

/** Two kinds of trees to plant anywhere in a scene. */
export function grove(sketch: Sketch) {
  // The tree is stored once and each planting refers to it, so a scene should call `grove` once
  // and share the result. The blossom count comes after the spread in order to override that of
  // the tree kind.
  const main = sketch.define(tree(sketch, { ...treeKinds[sketch.vary(seasons)](sketch), blossoms: 5 }, true))
  const bush = clump(sketch, {
    leaf: 'small',
    colour: '#5b9a45',
    blossom: sketch.vary(['#ff9fbc', '#ffd257', '#ffffff', '#b690ea']),
    blossomSize: 4.4,
    blossoms: 10,
  })
  // Both functions take the point on the ground. The tree brings its own shadow. The bush is
  // flattened to 0.8 and its centre lies 24 above y, so at scale 1 it reaches from about 64 above
  // y to 16 below, and one planted at the frame's lower edge is cut off by it.
  return {
    tree: (x: number, y: number, scale: number) =>
      oval('#1c3a2a', x + 10 * scale, y, 90 * scale, 12 * scale, 'opacity=".22"') + placed(main, x, y, scale),
    bush: (x: number, y: number, scale: number) => placed(bush, x, y - 24 * scale, scale, scale * 0.8),
  }
}

/**
 * The scale for objects in a scene: 1 at a height of 480, never below 0.72 or above 1.25. Small
 * frames therefore keep their details legible and tall ones are not filled by a single tree.
 */
export const size = (height: number) => Math.min(1.25, Math.max(0.72, height / 480))

const villa: Scene = (sketch, w, h) => {
  const horizon = h * 0.56
  const u = size(h)
  // Renamed because `tree` would hide the imported function of that name.
  const { tree: plant, bush } = grove(sketch)
  const wall = sketch.vary(['#f7f4ec', '#efe6d8', '#e9edee'])
  const wood = sketch.vary(['#b57b4c', '#7c5a45', '#8a97a0'], 2)
  const glass = sketch.gradient(['#bfe0ea', '#6fa3b8', '#f4d79a'])
  // Drawn round a point on the ground in front of the house, with negative y going up, so that
  // scaling keeps it standing on the lawn.
  const house =
    shape('#1c3a2a', 'M-190 6H230L250 18H-170z', 'opacity=".2"') +
    shape(wall, 'M-180-96H40V8H-180z') +
    shape(darker(wall, 0.12), 'M40-96H190V8H40z') +
    shape(wood, 'M-70-186H130V-96H-70z') +
    shape(lighter(wood, 0.12), 'M-84-200H146V-186H-84z') +
    shape('#ffffff', 'M-196-108H204V-95H-196z') +
    shape(glass, 'M-160-78H-58V8H-160zM-44-170H18V-108H-44zM34-170H112V-108H34zM60-78H172V8H60z') +
    line('#4d5960', 3, 'M-126-78V8M-92-78V8M-13-170V-108M73-170V-108M97-78V8M135-78V8') +
    shape(wood, 'M-34-76H14V8H-34z') +
    oval('#f3e2b0', 6, -32, 3, 3)
  // The far edge is 0.4 of the width and the near one 0.52, which gives the pool its perspective.
  // The same outline serves as a rim 14 wide and then as water. The water covers the rim's inner
  // half and leaves 7 visible.
  const pool = `M${at(w * 0.53, horizon + (h - horizon) * 0.42)}L${at(w * 0.93, horizon + (h - horizon) * 0.42)}L${at(w * 1.02, h * 0.94)}L${at(w * 0.5, h * 0.94)}z`
  // The order goes from far to near: trees on the horizon, house, paving, pool and then the large
  // plants at the lower edge. Moving a foreground bush up the list would put it behind the water.
  return (
    land(sketch, w, h, horizon) +
    plant(w * 0.14, horizon + 12, 0.72 * u) +
    plant(w * 0.86, horizon + 8, 0.66 * u) +
    moved(house, w * 0.48, horizon + 14, u) +
    shape('#e3dccd', `M${at(w * 0.455, horizon + 20)}H${at(w * 0.5)}L${at(w * 0.42, h)}H${at(w * 0.16)}z`) +
    line('#ece5d6', 14, pool) +
    shape(sketch.gradient(['#a5dfe6', '#4fadc4']), pool) +
    line('#ffffff', 2.4, `M${at(w * 0.6, h * 0.8)}h80M${at(w * 0.72, h * 0.86)}h110`, 'opacity=".6"') +
    bush(w * 0.3, horizon + 30, 0.6 * u) +
    bush(w * 0.65, horizon + 30, 0.55 * u) +
    bush(w * 0.74, horizon + 32, 0.62 * u) +
    plant(w * 0.02, h * 0.9, 1.15 * u) +
    bush(w * 0.12, h * 0.96, 1.1 * u) +
    bush(w * 0.03, h, 1.3 * u) +
    bush(w * 0.97, h * 1.02, 1.2 * u)
  )
}

const park: Scene = (sketch, w, h) => {
  const horizon = h * 0.48
  const u = size(h)
  const { tree: plant, bush } = grove(sketch)
  // The depth of the ground. Objects stand at a share of it below the horizon, and their scale
  // grows with that share: the trees go from 0.42 at 0.08 to 1.02 at 0.5.
  const lower = h - horizon
  const lamp = sketch.define(
    line('#3f4b50', 5, 'M0 0V-120') + oval('#fff2c0', 0, -128, 10, 12) + shape('#3f4b50', 'M-11-139h22l-6-8h-10z'),
  )
  // The path is 0.02 of the width at the horizon and 0.46 at the lower edge, which makes it
  // recede. It is painted after the distant trees and before the lamps, the bench and the nearer
  // trees that stand beside it.
  return (
    land(sketch, w, h, horizon) +
    plant(w * 0.3, horizon + lower * 0.08, 0.42 * u) +
    plant(w * 0.62, horizon + lower * 0.08, 0.44 * u) +
    plant(w * 0.74, horizon + lower * 0.14, 0.56 * u) +
    shape(
      '#efe6d2',
      `M${at(w * 0.49, horizon + 2)}C${at(w * 0.66, horizon + lower * 0.3, w * 0.2, horizon + lower * 0.45, w * 0.28, h)}H${at(w * 0.74)}C${at(w * 0.56, horizon + lower * 0.52, w * 0.78, horizon + lower * 0.3, w * 0.51, horizon + 2)}z`,
    ) +
    placed(lamp, w * 0.36, horizon + lower * 0.42, 0.9 * u) +
    placed(lamp, w * 0.69, horizon + lower * 0.34, 0.72 * u) +
    plant(w * 0.17, horizon + lower * 0.36, 0.82 * u) +
    plant(w * 0.9, horizon + lower * 0.5, 1.02 * u) +
    moved(
      shape('#8d5a3b', 'M-50-36h100v8H-50zM-50-24h100v8H-50zM-56-6h112v8H-56z') +
        shape('#3f4b50', 'M-44-38h6v58h-6zM38-38h6v58h-6z'),
      w * 0.22,
      horizon + lower * 0.62,
      0.9 * u,
    ) +
    [0.04, 0.13, 0.22].map((x) => bush(w * x, h * 0.99, u)).join('') +
    [0.8, 0.9, 1].map((x) => bush(w * x, h, 1.05 * u)).join('')
  )
}

const courtyard: Scene = (sketch, w, h) => {
  const ground = h * 0.68
  const u = size(h)
  const { tree: plant, bush } = grove(sketch)
  const light = sketch.vary(lights)
  // Centre and radius of the round opening. Its lowest point is 16 * u above the ground, while the
  // ring round it is a fixed 11 wide. At the smallest u of 0.72 the gap is 11.5, so the ring still
  // clears the ground, but a wider ring or a lower centre would not.
  const [x, y, r] = [w * 0.56, ground - 112 * u, 96 * u]
  const cap = ground - 250 * u
  let tiles = ''
  for (let i = 0; i < w; i += 20) tiles += `M${i} ${at(cap + 18)}v-22`
  let gravel = ''
  for (let i = 0; i < 6; i++)
    gravel += `M0 ${at(ground + 24 + i * 17)}Q${at(w * 0.3, ground + 8 + i * 19, w * 0.55, ground + 26 + i * 17)}T${at(w, ground + 20 + i * 18)}`
  // The opening is no hole in the wall but a disc painted on it with its own sky and lawn. Nothing
  // clips the tree and bush inside, so they have to be small enough to stay within the circle. The
  // first tree is planted before the wall, which hides its trunk.
  return (
    shape(sketch.gradient(light.sky), `M0 0H${w}V${at(ground)}H0z`) +
    plant(w * 0.82, ground - 70 * u, 1.1 * u) +
    shape(sketch.gradient(['#fdfcf8', '#ebe7dc']), `M0 ${at(cap)}H${w}V${at(ground)}H0z`) +
    shape('#49545b', `M0 ${at(cap - 14)}H${w}V${at(cap + 16)}H0z`) +
    line('#6d7980', 7, tiles) +
    shape('#2f393f', `M0 ${at(cap - 20)}H${w}v9H0z`) +
    oval('#7b868b', x, y, r + 11, r + 11) +
    oval(sketch.gradient([light.sky[1], lighter(light.lawn, 0.25), light.lawn]), x, y, r, r) +
    plant(x + 24 * u, y + r * 0.72, 0.46 * u) +
    bush(x - 44 * u, y + r * 0.76, 0.5 * u) +
    shape(sketch.gradient(['#dcd6c8', '#f0ebdf']), `M0 ${at(ground)}H${w}V${at(h)}H0z`) +
    line('#c5beae', 2, gravel) +
    shape('#b5b1a6', `M${at(x - r * 0.72, ground)}h${at(r * 1.44)}l${at(24, h - ground)}h${at(-r * 1.44 - 48)}z`) +
    shape(
      '#8b9391',
      `M${at(w * 0.1, ground + 26)}q${at(10, -96 * u)} ${at(46 * u, -104 * u)} ${at(34 * u, 10)} ${at(42 * u, 60 * u)} ${at(20 * u, 14)} ${at(22 * u, 46 * u)}z`,
    ) +
    shape(
      '#b9beb8',
      `M${at(w * 0.1 + 10, ground + 4)}q${at(10, -66 * u)} ${at(36 * u, -78 * u)} ${at(-4, 40 * u)} ${at(-12 * u, 78 * u)}z`,
    ) +
    plant(w * 0.27, ground + 18, 0.78 * u) +
    bush(w * 0.08, ground + 34, 0.8 * u) +
    bush(w * 0.34, ground + 30, 0.6 * u) +
    bush(w * 0.86, ground + 30, 0.9 * u) +
    bush(w * 0.96, ground + 44, 1.1 * u)
  )
}

const roofgarden: Scene = (sketch, w, h) => {
  const floor = h * 0.58
  const u = size(h)
  const { tree: plant, bush } = grove(sketch)
  const light = sketch.vary(lights)
  const sunshade = sketch.vary(['#f7f1e3', '#2cb476', '#ef8354'])
  let town = ''
  let panes = ''
  for (let x = -10; x < w; x += sketch.between(46, 78)) {
    // Each house is at least 36 wide, so both columns of windows, at 10 and 22 from its left side,
    // fit on it. The columns are plain lines that become windows through the dashes given when
    // they are drawn.
    const top = floor - sketch.between(60, 200) * u
    town += `M${at(x, floor)}V${at(top)}h${at(sketch.between(36, 60))}V${at(floor)}z`
    panes += `M${at(x + 10, top + 12)}V${at(floor)}M${at(x + 22, top + 12)}V${at(floor)}`
  }
  let boards = ''
  // The boards are 42 apart at the far edge and 110 at the near one. Since i - 5 runs from -14 to
  // 14, they fan out evenly on both sides of the middle.
  for (let i = -9; i < 20; i++) boards += `M${at(w * 0.5 + (i - 5) * 42, floor)}L${at(w * 0.5 + (i - 5) * 110, h)}`
  // A planter whose y lies near its foot. The bushes come first, so the trough and its rim hide
  // their lower halves.
  const box = (x: number, y: number, s: number) =>
    bush(x - 34 * s, y - 30 * s, 0.9 * s) +
    bush(x + 34 * s, y - 30 * s, 0.9 * s) +
    shape('#59656d', `M${at(x - 84 * s, y - 40 * s)}h${at(168 * s)}l${at(-8 * s, 48 * s)}h${at(-152 * s)}z`) +
    shape('#78858c', `M${at(x - 88 * s, y - 44 * s)}h${at(176 * s)}v${at(9 * s)}h${at(-176 * s)}z`)
  const seats =
    shape('#1c2f2a', 'M-150 30h300l-20 14h-260z', 'opacity=".2"') +
    line('#e8e4d8', 7, 'M0 26V-190') +
    shape(sunshade, 'M-150-160Q-80-214 0-222 80-214 150-160z') +
    shape(darker(sunshade, 0.14), 'M0-222Q80-214 150-160H50z') +
    shape('#f4f1ea', 'M-142-40h92v36h-92zM50-40h92v36H50z') +
    shape('#d8d2c4', 'M-150-10h108v34h-108zM42-10h108v34H42z') +
    shape('#a8714a', 'M-34-8h68v9h-68zM-26 0h6v26h-6zM20 0h6v26h-6z')
  // The railing and its pale glass are drawn after the town and before the plants. The town thus
  // shows through the glass and the plants stand on this side of it.
  return (
    shape(sketch.gradient(light.sky), `M0 0H${w}V${at(floor + 2)}H0z`) +
    oval(sketch.glow(light.sun, 0.9), w * 0.3, floor * 0.4, 190, 190) +
    shape(mix(light.sky[0], '#50697c', 0.4), town, 'opacity=".6"') +
    line('#ffffff', 4, panes, 'stroke-dasharray="5 12" opacity=".35"') +
    shape(sketch.gradient(['#b98a60', '#d8ab7c']), `M0 ${at(floor)}H${w}V${at(h)}H0z`) +
    line('#8d6342', 2, boards, 'opacity=".6"') +
    line('#eef3f4', 4, `M0 ${at(floor - 50 * u)}H${w}`) +
    shape('#e4f3f7', `M0 ${at(floor - 48 * u)}H${w}V${at(floor)}H0z`, 'opacity=".4"') +
    plant(w * 0.1, floor + 6, 0.66 * u) +
    plant(w * 0.9, floor + 6, 0.62 * u) +
    box(w * 0.12, floor + 22, 0.9 * u) +
    box(w * 0.38, floor + 14, 0.6 * u) +
    box(w * 0.88, floor + 22, 0.9 * u) +
    moved(seats, w * 0.56, floor + (h - floor) * 0.42, u) +
    box(w * 0.08, h * 0.97, 1.35 * u)
  )
}

const street: Scene = (sketch, w, h) => {
  const horizon = h * 0.46
  const u = size(h)
  const { tree: plant, bush } = grove(sketch)
  const lower = h - horizon
  // A band that recedes to the horizon, given as fractions of the width from the middle. The first
  // two are its left and right at the horizon, the last two its left and right at the lower edge.
  // For the road that means 0.48 to 0.52 above and 0.1 to 0.9 below. The corners go round the
  // outline, as any other order would make the sides cross.
  const strip = (from: number, to: number, base: number, end: number) =>
    [
      [w * (0.5 + from), horizon],
      [w * (0.5 + to), horizon],
      [w * (0.5 + end), h],
      [w * (0.5 + base), h],
    ] as [number, number][]
  let rows = ''
  // The steps grow towards the viewer and run from far to near, so nearer trees cover farther
  // ones. At 0.04 a tree is 0.06 of the width from the middle with scale 0.21, at 0.62 it is 0.42
  // away with scale 1. The factors below follow the bands: trees stay just outside the pavement
  // and bushes between its edge and the road. If a band changes, these have to change with it.
  for (const t of [0.04, 0.1, 0.2, 0.36, 0.62]) {
    const y = horizon + lower * t
    for (const side of [-1, 1])
      rows +=
        plant(w * (0.5 + side * (0.035 + t * 0.62)), y, (0.16 + t * 1.35) * u) +
        bush(w * (0.5 + side * (0.03 + t * 0.53)), y + 8, (0.14 + t) * u)
  }
  return (
    land(sketch, w, h, horizon) +
    polygon('#d8d1c2', strip(-0.03, 0.03, -0.62, 0.62)) +
    polygon(sketch.gradient(['#8d979c', '#5f6a70']), strip(-0.02, 0.02, -0.4, 0.4)) +
    polygon('#f7f3e4', strip(-0.001, 0.001, -0.012, 0.012)) +
    line(
      '#f7f3e4',
      3,
      `M${at(w * 0.482, horizon)}L${at(w * 0.13, h)}M${at(w * 0.518, horizon)}L${at(w * 0.87, h)}`,
      'opacity=".8"',
    ) +
    rows
  )
}

const lake: Scene = (sketch, w, h) => {
  const horizon = h * 0.5
  const u = size(h)
  const { tree: plant, bush } = grove(sketch)
  const roof = sketch.vary(['#4d5b66', '#a5483a', '#2f6f64'])
  // Stored once because it is placed twice, upright and as its own reflection. Its feet are at y =
  // 0, so flipping it leaves them at the shore.
  const house = sketch.define(
    shape('#9b5a40', 'M-62-70h8V0h-8zM54-70h8V0h-8zM-22-70h6V0h-6zM16-70h6V0h-6zM-66-76H66v9H-66zM-70-4H70V4H-70z') +
      shape(roof, 'M-96-80Q-34-88-12-128H12Q34-88 96-80 84-70 0-70T-96-80z') +
      shape('#e0b252', 'M-5-126L0-146 5-126z'),
  )
  const water = sketch.gradient(['#cfe9e6', '#7fbfc8', '#3f8a9c'])
  let ripples = ''
  for (let i = 0; i < 14; i++)
    ripples += `M${at(sketch.between(0, w), sketch.between(horizon + 34, h * 0.96))}h${at(sketch.between(30, 110))}`
  const lily = sketch.define(
    oval('#4f9a55', 0, 0, 40, 11) + shape('#f5a6c0', 'M-16-4Q-22-20-8-16-6-30 0-32 6-30 8-16 22-20 16-4 0 4-16-4z'),
  )
  // Leaves a strip of lawn between the horizon and the water.
  const shore = horizon + 18
  // The negative height turns the pavilion upside down, and 0.9 instead of 1.25 makes the
  // reflection flatter. It goes over the water but under the ripples, which cross it.
  const mirrored = placed(house, w * 0.62, shore + 6, 1.25 * u, -0.9 * u)
  return (
    land(sketch, w, h, horizon) +
    plant(w * 0.2, horizon + 8, 0.6 * u) +
    plant(w * 0.36, horizon + 4, 0.44 * u) +
    plant(w * 0.85, horizon + 8, 0.64 * u) +
    shape(water, `M0 ${at(shore)}Q${at(w * 0.5, shore - 14)} ${w} ${at(shore)}V${at(h)}H0z`) +
    `<g opacity=".25">${mirrored}</g>` +
    line('#ffffff', 2.6, ripples, 'opacity=".5"') +
    shape('#b5b1a6', `M${at(w * 0.62 - 100 * u, shore + 2)}h${at(200 * u)}l${at(-12, 14)}h${at(24 - 200 * u)}z`) +
    placed(house, w * 0.62, shore + 2, 1.25 * u) +
    line(
      '#c9b79a',
      9 * u,
      `M${at(w * 0.62 + 90 * u, shore + 2)}Q${at(w * 0.86, shore - 50 * u)} ${w} ${at(shore + 4)}`,
    ) +
    [
      [0.2, 0.74, 0.8],
      [0.34, 0.86, 1.2],
      [0.56, 0.8, 0.9],
      [0.76, 0.92, 1.3],
    ]
      .map(([x = 0, y = 0, s = 1]) => placed(lily, w * x, h * y, s * u))
      .join('') +
    bush(w * 0.02, h * 0.96, 1.3 * u) +
    bush(w * 0.12, h * 1.01, 1.1 * u) +
    bush(w, h, 1.2 * u)
  )
}

const offers = [
  ['春季苗木节', '产地直发 · 包成活'],
  ['庭院焕新季', '设计 · 材料 · 施工一站配齐'],
  ['石材源头直采', '量大从优 · 支持定制'],
  ['花园好物集', '为家添一抹绿意'],
] as const

/**
 * The chosen scene gets the same sketch, so its own choices and random numbers come from there
 * too.
 */
const view: Scene = (sketch, w, h) => sketch.vary([park, villa, courtyard, lake])(sketch, w, h)

/** A garden with a title over it, so far down. */
const announced = (place: number): Scene => (sketch, w, h) => {
  // A look replaces the title and leaves the second line empty, as the slogans belong to the
  // titles they are paired with.
  const [title, more] = sketch.look ? [sketch.look, ''] : sketch.vary(offers)
  // The text keeps its full size from a height of 330 upwards and shrinks below that: at 165 the
  // title is 29 instead of 58.
  const scale = Math.min(1, h / 330)
  // These must be six-digit hex colours, because two digits for opacity are appended below: b0 is
  // about 69 per cent and 00 fully transparent.
  const tone = sketch.vary(['#0f6b45', '#12194c', '#4a3b2e', '#17695a'])
  return (
    view(sketch, w, h) +
    `<path fill="${sketch.gradient([tone, `${tone}b0`, `${tone}00`], true)}" d="M0 0H${at(w * 0.74)}V${at(h)}H0z"/>` +
    `<g fill="#fff" font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif"><text x="48" y="${at(h * place)}" font-size="${at(58 * scale)}" font-weight="700">${title}</text><text x="50" y="${at(h * place + 44 * scale)}" font-size="${at(25 * scale)}" opacity=".92">${more}</text></g>`
  )
}

const team: Scene = (sketch, w, h) => {
  const u = Math.min(1.5, h / 380)
  // Helmet and clothes are chosen once outside `worker`, so the three look like one team. Faces
  // and hair are drawn anew for each person.
  const helmet = sketch.vary(['#ffc23d', '#f4f6f4', '#ef6b3c'])
  const dress = sketch.vary(['#2d5f8c', '#2f7d5b', '#46525a'])
  // The shoulders end 130 below the chin, but the chin is placed 122 above the lower edge, both
  // times the scale. The figure thus runs 8 past the edge and never seems to float.
  const worker = (x: number, scale: number) =>
    moved(
      person(sketch, dress, helmet) + waistcoat(sketch.vary(['#f58a2c', '#c9dd3a'])),
      x,
      h - 122 * scale * u,
      scale * u,
    )
  const { tree: plant } = grove(sketch)
  // The transparent-to-dark gradient lies over the garden but under the people, which sets them
  // off from it. The middle worker is larger and comes last, so he stands in front of the other
  // two.
  return (
    land(sketch, w, h, h * 0.62) +
    plant(w * 0.06, h * 0.7, u) +
    plant(w * 0.36, h * 0.66, 0.7 * u) +
    plant(w * 0.66, h * 0.66, 0.7 * u) +
    plant(w * 0.95, h * 0.7, u) +
    shape(sketch.gradient(['#ffffff00', '#12194c66']), `M0 0H${w}V${at(h)}H0z`) +
    worker(w * 0.2, 1.05) +
    worker(w * 0.8, 1.05) +
    worker(w * 0.5, 1.25)
  )
}

/**
 * Stands on y = 0 and reaches from about -130 to 230, farther to the right because of the arm. The
 * arm is drawn before the body, which hides where it is attached.
 */
export const digger = (colour: string): string =>
  shape('#1c2f2a', 'M-130 4H200L170 18H-110z', 'opacity=".25"') +
  line(darker(colour, 0.15), 17, 'M46-86L122-196 214-112') +
  line(lighter(colour, 0.15), 6, 'M48-90L122-200') +
  shape('#59656d', 'M196-116l34 4q8 40-24 62l-38-16q26-14 28-50z') +
  shape(colour, 'M-118-104H62V-46H-118z') +
  shape(darker(colour, 0.14), 'M-118-66H62v20H-118z') +
  shape(colour, 'M-30-172H42L60-104H-30z') +
  shape('#c6e6ee', 'M-20-162H36L48-110H-20z') +
  shape('#39444b', 'M-104-44H60Q84-44 84-22T60 2H-104Q-128 2-128-22T-104-44z') +
  [-98, -60, -22, 16, 54].map((x) => oval('#8b989f', x, -21, 13, 13)).join('')

const site: Scene = (sketch, w, h) => {
  const horizon = h * 0.52
  const u = size(h)
  const { tree: plant, bush } = grove(sketch)
  const colour = sketch.vary(['#f5b52e', '#ef7d2f', '#4fae6a'])
  // Bare earth covers the lower part of the lawn, and the heap, the digger and the cones stand on
  // it. The heap's two curves rise by 70 * u and fall by the same amount, so its foot is level.
  return (
    land(sketch, w, h, horizon) +
    plant(w * 0.1, horizon + 10, 0.7 * u) +
    plant(w * 0.26, horizon + 6, 0.5 * u) +
    plant(w * 0.93, horizon + 10, 0.72 * u) +
    shape(
      sketch.gradient(['#c99f6f', '#94683f']),
      `M0 ${at(horizon + 40)}Q${at(w * 0.4, horizon + 10)} ${w} ${at(horizon + 46)}V${at(h)}H0z`,
    ) +
    shape(
      '#7d5636',
      `M${at(w * 0.66, horizon + (h - horizon) * 0.62)}q${at(50 * u, -80 * u)} ${at(100 * u, -70 * u)}t${at(110 * u, 70 * u)}z`,
    ) +
    moved(digger(colour), w * 0.36, horizon + (h - horizon) * 0.6, u) +
    [0.7, 0.8, 0.9]
      .map(
        (x) =>
          line('#f0742f', 9, `M${at(w * x, h * 0.93)}l-10 26h20z`) +
          line('#ffffff', 5, `M${at(w * x - 6, h * 0.93 + 16)}h12`),
      )
      .join('') +
    bush(w * 0.03, h, 1.1 * u)
  )
}

/**
 * The number given to `announced` is the title's baseline as a share of the height, so a campaign
 * has its title higher up than a banner. The second line follows 44 below it, or less where the
 * text is scaled down.
 */
export const scenery = { villa, park, courtyard, roofgarden, street, lake, banner: announced(0.49), campaign: announced(0.24), storeslide: announced(0.49), view, team, site }
