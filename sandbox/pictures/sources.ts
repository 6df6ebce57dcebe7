/*
 * Paints wide backgrounds that show where goods are made or dug. Each scene takes the sketch, a
 * width and a height, places things by fractions of these, and scales its details by a unit taken
 * from the height. The markup is joined from back to front, so the order of the parts decides what
 * covers what. The last scene runs one of the other three with the same sketch and sets a person
 * before it.
 */
import { person } from './people.ts'
import { digger, grove, land, size, type Scene } from './scenery.ts'
import { at, darker, lighter, line, moved, oval, polygon, shape } from './sketch.ts'

/** Rows of young trees that run towards the hills. */
const nursery: Scene = (sketch, w, h) => {
  const horizon = h * 0.42
  const u = size(h)
  const { tree: plant, bush } = grove(sketch)
  const lower = h - horizon
  let soil = ''
  // Each bed is a triangle with its tip on the horizon. At width 1000 the bed for 0.5 starts at
  // 530 and spreads from 851.5 to 1098.5 at the bottom, partly outside the picture.
  for (const x of [-1.15, -0.5, 0.5, 1.15])
    soil += `M${at(w * (0.5 + x * 0.06), horizon)}L${at(w * (0.5 + (x - 0.13) * 0.95), h)}H${at(w * (0.5 + (x + 0.13) * 0.95))}z`
  let rows = ''
  // Far rows come first so that nearer trees cover them. The factor 0.06 + t * 0.89 follows the
  // middle of a bed: at t = 0.5 and x = 0.5 a tree stands at 0.7525 of the width, with scale 0.75
  // * u.
  for (const t of [0.05, 0.2, 0.5])
    for (const x of [-1.15, 1.15, -0.5, 0.5])
      rows += plant(w * (0.5 + x * (0.06 + t * 0.89)), horizon + lower * t, (0.2 + t * 1.1) * u)
  return (
    land(sketch, w, h, horizon) +
    shape('#a67c50', soil) +
    rows +
    [0.06, 0.2, 0.8, 0.94].map((x) => bush(w * x, h, 1.1 * u)).join('')
  )
}

/** A stepped wall of stone with cut blocks before it. */
const quarry: Scene = (sketch, w, h) => {
  const ground = h * 0.66
  const u = size(h)
  const stone = sketch.vary(['#c9bda6', '#b4b8b6', '#cfae8e'])
  let wall = ''
  // The steps start at 0.3, 0.15 and 0 of the width, each lower than the last, and all run to the
  // right edge. The later, lower step covers the foot of the one behind.
  for (const [step, top] of [0.2, 0.34, 0.49].entries()) {
    const left = w * (0.3 - step * 0.15)
    wall +=
      shape(
        sketch.gradient([lighter(stone, 0.1), darker(stone, 0.12 + step * 0.05)]),
        `M${at(left, ground)}L${at(left + 26, h * top)}H${w}V${at(ground)}z`,
      ) + shape(lighter(stone, 0.55), `M${at(left + 26, h * top)}H${w}v${at(9 * u)}H${at(left + 22)}z`)
    let cuts = ''
    // Every gap is at least 50, so the loop ends; a wider picture takes more draws from the dice.
    for (let x = left + 70; x < w; x += sketch.between(50, 110)) cuts += `M${at(x, h * top + 14 * u)}v${at(h * 0.11)}`
    wall += line(darker(stone, 0.32), 2.4, cuts, 'opacity=".5"')
  }
  // The foot of the front face lies on y = 0, so y is the ground line of the block. The three
  // faces share their corner points and must be changed together.
  const block = (x: number, y: number, scale: number) =>
    moved(
      polygon(lighter(stone, 0.6), [[-70, -62], [44, -62], [76, -84], [-30, -84]]) +
        shape(lighter(stone, 0.2), 'M-70-62H44V0H-70z') +
        polygon(darker(stone, 0.25), [[44, -62], [76, -84], [76, -20], [44, 0]]) +
        line(darker(stone, 0.2), 2, 'M-46-54V-8M-22-54V-8M2-54V-8M26-54V-8', 'opacity=".5"'),
      x,
      y,
      scale * u,
    )
  return (
    land(sketch, w, h, ground) +
    wall +
    shape(sketch.gradient([lighter(stone, 0.3), darker(stone, 0.1)]), `M0 ${at(ground)}H${w}V${at(h)}H0z`) +
    moved(digger(sketch.vary(['#f5b52e', '#ef7d2f'])), w * 0.3, h * 0.8, 1.05 * u) +
    block(w * 0.74, h * 0.8, 1.1) +
    block(w * 0.9, h * 0.94, 1.35) +
    block(w * 0.64, h * 0.96, 1.35) +
    block(w * 0.78, h * 0.84 - 54 * u, 1.05)
  )
}

/** A hall where a crane carries slabs to the saw. */
const factory: Scene = (sketch, w, h) => {
  const floor = h * 0.62
  const u = size(h)
  const paint = sketch.vary(['#f5b52e', '#ef7d2f', '#3b9bd0'])
  let panes = ''
  let frames = ''
  let beams = ''
  // Five bays of 0.195 of the width. Each beam zigzag spans exactly one bay, two strokes of
  // 0.0975, so it ends where the next begins.
  for (let i = 0; i < 5; i++) {
    const x = w * (0.04 + i * 0.195)
    panes += `M${at(x, h * 0.24)}h${at(w * 0.14)}V${at(h * 0.44)}h${at(-w * 0.14)}z`
    frames += `M${at(x + w * 0.07, h * 0.24)}V${at(h * 0.44)}M${at(x, h * 0.34)}h${at(w * 0.14)}`
    beams += `M${at(x - w * 0.03, h * 0.13)}l${at(w * 0.0975, -h * 0.1)} ${at(w * 0.0975, h * 0.1)}`
  }
  // Each slab is 58 wide but only 20 further right, so it covers most of the one before.
  const slabs = [0, 1, 2, 3, 4]
    .map((i) => shape(['#d9d3c7', '#b9bcba', '#cba888', '#8f9a9c', '#e3ded3'][i] ?? '', `M${i * 20}-104l58-12V-12l-58 12z`))
    .join('')
  // The guard is a half circle of radius 54 around 6, -66, the centre of the blade. Painted after
  // the blade, it leaves the lower half showing.
  const saw =
    shape('#12253a', 'M-130 6H140l-16 14H-116z', 'opacity=".2"') +
    shape('#59656d', 'M-120-46H120V4H-120z') +
    shape('#d9d3c7', 'M-136-62H136v16H-136z') +
    oval('#eef2f3', 6, -66, 44, 44) +
    oval('#8b989f', 6, -66, 12, 12) +
    shape(paint, 'M-48-66a54 54 0 0 1 108 0z') +
    shape(darker(paint, 0.2), 'M60-120h26v74H60z') +
    shape('#2cb476', 'M-104-30h26v18h-26z')
  // The cable, its slings and the hanging slab all use 0.72 of the width as their axis and have to
  // move together.
  return (
    shape(sketch.gradient(['#dfe7ea', '#f4f5f1']), `M0 0H${w}V${at(floor)}H0z`) +
    shape(sketch.gradient(['#9fd4ea', '#e4f4ee']), panes) +
    line('#7d8b92', 4, frames) +
    line('#7d8b92', 8, `${beams}M0 ${at(h * 0.13)}H${w}`) +
    shape(paint, `M0 ${at(h * 0.17)}H${w}v${at(18 * u)}H0z`) +
    shape(sketch.gradient(['#b4bfc1', '#8d9a9d']), `M0 ${at(floor)}H${w}V${at(h)}H0z`) +
    line('#f7d14c', 7, `M${at(w * 0.16, floor)}L${at(-w * 0.05, h)}M${at(w * 0.84, floor)}L${at(w * 1.05, h)}`) +
    line('#4d5960', 4, `M${at(w * 0.72, h * 0.2)}V${at(floor - 72 * u)}m${at(-42 * u, 34 * u)}L${at(w * 0.72, floor - 72 * u)}l${at(42 * u, 34 * u)}`) +
    shape('#cba888', `M${at(w * 0.72 - 62 * u, floor - 40 * u)}h${at(124 * u)}v${at(70 * u)}h${at(-124 * u)}z`) +
    moved(slabs, w * 0.72, h * 0.93, 1.15 * u) +
    moved(saw, w * 0.32, h * 0.86, 1.25 * u)
  )
}

/** Somebody who shows what the place behind sells. */
const video: Scene = (sketch, w, h) => {
  // Grows with the height, 1 at 330, and stops at 1.9 from 627 on.
  const u = Math.min(1.9, h / 330)
  // All three choices hang on the seed: seed 5 gives the factory, the second colour and the right
  // side. The combinations repeat after twelve seeds.
  return (
    sketch.vary([nursery, quarry, factory])(sketch, w, h) +
    moved(
      person(sketch, sketch.vary(['#2cb476', '#e8775a', '#3f6fa8', '#f0ab2c'])),
      w * sketch.vary([0.34, 0.66]),
      h - 122 * u,
      u,
    )
  )
}

/** Where goods come from. */
export const sources = { nursery, quarry, factory, video }
