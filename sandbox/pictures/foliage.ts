/*
 * Draws foliage, wood and the base of a plant as strings of SVG markup. Single leaf outlines are
 * joined into one path, which is stored through the sketch, and a clump places that stored path
 * several times in different colours. A crown takes the ids of finished clumps, so they have to be
 * made first. The last function puts a whole plant, drawn upwards from 0, 0, into its roots at a
 * fixed spot on the floor.
 */
import { at, darker, lighter, line, mix, oval, placed, round, shape, type Sketch } from './sketch.ts'

export type Leaf = 'oval' | 'small' | 'star' | 'fan' | 'needle' | 'blade'

/** One leaf as a path, from its stalk at x, y. */
function leaf(kind: Leaf, x: number, y: number, turn: number, size: number): string {
  // Gives a relative step in the leaf's own direction, so it fits lower-case path commands. The
  // star below adds x and y itself because it uses the absolute L.
  const tip = (angle: number, length: number) =>
    at(Math.cos(turn + angle) * length * size, Math.sin(turn + angle) * length * size)
  const start = `M${at(x, y)}`
  if (kind === 'needle') return `${start}l${tip(-0.06, 13)}l${tip(1.9, 3)}z`
  // The second curve steps back by the same 16, and its control point falls on the other side of
  // the midrib, which closes a slim lens at the stalk.
  if (kind === 'blade') return `${start}q${tip(0.25, 8)} ${tip(0, 16)}q${tip(3.4, 8)} ${tip(Math.PI, 16)}z`
  if (kind === 'fan') return `${start}l${tip(-0.6, 9)}q${tip(1.1, 6)} ${tip(1.57, 10)}z`
  if (kind === 'star') {
    const points = [-1.9, -1.4, -0.95, -0.45, 0, 0.45, 0.95, 1.4, 1.9].map((angle, i) => {
      // Even entries are the five lobes and odd ones the notches between them. The middle lobe is
      // 10 long, the outermost 10 - 1.9 * 2 = 6.2.
      const length = (i % 2 ? 3.6 : 10 - Math.abs(angle) * 2) * size
      return at(x + Math.cos(turn + angle) * length, y + Math.sin(turn + angle) * length)
    })
    return `${start}L${points.join('L')}z`
  }
  const length = kind === 'small' ? 6.5 : 11
  return `${start}q${tip(-0.75, length * 0.62)} ${tip(0, length)}q${tip(Math.PI - 0.75, length * 0.62)} ${tip(Math.PI, length)}z`
}

/**
 * Two half circles, because an SVG arc whose start and end coincide draws nothing. The path is
 * closed, so many discs can be joined in one string.
 */
const disc = (x: number, y: number, r: number) =>
  `M${at(x - r, y)}a${at(r, r)} 0 1 0 ${at(2 * r, 0)}a${at(r, r)} 0 1 0 ${at(-2 * r, 0)}z`

/** Leaves scattered over a disc of radius 40, all in one path. */
function tuft(sketch: Sketch, kind: Leaf, count: number, size: number): string {
  let d = ''
  for (let i = 0; i < count; i++) {
    // The square root spreads the leaves evenly by area instead of crowding the middle. With 56
    // leaves the first stalk is 3.8 from the centre and the last 39.8.
    const away = Math.sqrt((i + 0.5) / count) * 40
    const turn = i * 2.4 + sketch.between(-0.3, 0.3)
    d += leaf(kind, Math.cos(turn) * away, Math.sin(turn) * away, turn + sketch.between(-1, 1), size)
  }
  // The path has no fill of its own, so it takes the colour of the group it is placed in. `clump`
  // depends on this to reuse one patch for each layer.
  return sketch.define(`<path d="${d}"/>`)
}

export interface Leaves {
  leaf: Leaf
  colour: string
  size?: number
  /** What the colour turns to in the shade. */
  shade?: string
  /** Flowers or fruit among the leaves. */
  blossom?: string
  /**
   * The radius of a flower. Like the count, it has no effect unless `blossom` is set.
   */
  blossomSize?: number
  blossoms?: number
}

/** A cloud of leaves of radius 50 with light from the upper left; returns its id. A distant one has fewer and larger leaves. */
export function clump(sketch: Sketch, leaves: Leaves, distant = false): string {
  const { colour, size = 1, shade = '#12253a', blossom, blossomSize = 2.4, blossoms = 12 } = leaves
  const patch = tuft(sketch, leaves.leaf, distant ? 18 : 56, size * (distant ? 2.2 : 1.25))
  const layer = (fill: string, x: number, y: number, scale: number, turn: number) =>
    `<g fill="${fill}">${placed(patch, x, y, scale, scale, turn)}</g>`
  // A solid oval closes the gaps between the leaves. The layers after it get lighter and smaller
  // and move up and left, each turned differently so that the shared patch does not show as a
  // repeat.
  let body = oval(mix(colour, shade, 0.42), 0, 2, leaves.leaf === 'needle' ? 34 : 40, 38)
  body += layer(mix(colour, shade, 0.3), 1, 3, 1.04, 0)
  body += layer(colour, -3, -5, 0.9, 130)
  body += layer(lighter(colour, 0.24), -9, -13, 0.66, 250)
  if (!distant) body += layer(lighter(colour, 0.45), -14, -20, 0.4, 50)
  if (blossom) {
    // Two paths are collected, so that the highlights are painted after all the flowers and no
    // neighbour covers them.
    let below = ''
    let light = ''
    for (let i = 0; i < blossoms; i++) {
      const turn = i * 2.4
      const away = Math.sqrt((i + 0.5) / blossoms) * 43
      const [x, y] = [Math.cos(turn) * away + sketch.between(-4, 4), Math.sin(turn) * away + sketch.between(-4, 4) - 2]
      below += disc(x + 0.5, y + 0.8, blossomSize)
      light += disc(x - blossomSize * 0.25, y - blossomSize * 0.3, blossomSize * 0.62)
    }
    body += shape(mix(blossom, '#7a3030', 0.12), below) + shape(lighter(blossom, 0.4), light)
  }
  return sketch.define(body)
}

/** A tapered, bent piece of wood. */
export function limb(
  fill: string,
  from: [number, number],
  to: [number, number],
  base: number,
  top: number,
  bend = 0,
): string {
  const [x, y] = from
  const [u, v] = to
  const [mx, my] = [(x + u) / 2 + bend, (y + v) / 2]
  // Half the average of both widths: 20 at the base and 8 at the top give 7 on each side. Widths
  // are measured along x, so a limb gets thinner the flatter it lies.
  const middle = (base + top) / 4
  return shape(
    fill,
    `M${at(x - base / 2, y)}Q${at(mx - middle, my)} ${at(u - top / 2, v)}L${at(u + top / 2, v)}Q${at(mx + middle, my)} ${at(x + base / 2, y)}z`,
  )
}

/** Places clumps: outer and lower ones first and in shadow, inner ones over them in light. */
export function crown(
  dark: string,
  bright: string,
  blobs: readonly (readonly [x: number, y: number, scale: number, flat?: number])[],
): string {
  // The list is not sorted here, so the caller's order decides what is in shadow. Of five clumps
  // the first two are dark.
  const half = Math.ceil(blobs.length * 0.4)
  return blobs
    .map(([x, y, scale, flat = 1], i) =>
      placed(i < half ? dark : bright, x, y, scale, scale * flat, ((i * 37) % 30) - 15),
    )
    .join('')
}

/** The soft shadow that things cast on the floor. */
export const floorShadow = (sketch: Sketch, x: number, y: number, rx: number, ry = rx * 0.17): string =>
  oval(sketch.glow('#2c3a33', 0.42), x, y, rx, ry)

/** What a tree for sale stands in: wrapped roots, a pot or a piece of lawn. */
function roots(sketch: Sketch, x: number, y: number, scale = 1): string {
  const w = 44 * scale
  const h = 36 * scale
  const kind = sketch.vary(['sack', 'pot', 'lawn'] as const)
  if (kind === 'sack') {
    const fill = sketch.gradient(['#dcb987', '#b98f5c', '#8a6640'], true)
    const rope = `M${at(x - w * 0.9, y - h * 0.75)}Q${at(x, y - h * 0.2)} ${at(x + w * 0.95, y - h * 0.6)}M${at(x - w * 0.9, y - h * 0.15)}Q${at(x, y - h * 0.5)} ${at(x + w * 0.8, y - h)}M${at(x - w * 0.45, y - h * 1.08)}Q${at(x - w * 0.1, y - h * 0.5)} ${at(x + w * 0.1, y + 1)}M${at(x + w * 0.45, y - h * 1.08)}Q${at(x + w * 0.2, y - h * 0.4)} ${at(x - w * 0.4, y - 1)}`
    return (
      shape(
        fill,
        `M${at(x - w * 0.7, y - h)}Q${at(x - w * 1.25, y - h * 0.4)} ${at(x - w * 0.55, y)}Q${at(x, y + h * 0.16)} ${at(x + w * 0.55, y)}Q${at(x + w * 1.25, y - h * 0.4)} ${at(x + w * 0.7, y - h)}Q${at(x, y - h * 1.25)} ${at(x - w * 0.7, y - h)}z`,
      ) +
      line('#6f5032', 1.6 * scale, rope, 'opacity=".55"') +
      oval('#5a4230', x, y - h * 1.03, w * 0.62, h * 0.13)
    )
  }
  if (kind === 'pot') {
    const colour = sketch.vary(['#c4714a', '#59656d', '#e9e3d6', '#3f5d57'], 3)
    const fill = sketch.gradient([lighter(colour, 0.3), colour, darker(colour, 0.3)], true)
    return (
      shape(
        fill,
        `M${at(x - w * 0.85, y - h * 1.15)}L${at(x - w * 0.6, y - 2)}Q${at(x, y + h * 0.2)} ${at(x + w * 0.6, y - 2)}L${at(x + w * 0.85, y - h * 1.15)}z`,
      ) +
      oval(darker(colour, 0.15), x, y - h * 1.15, w * 0.95, h * 0.22) +
      oval(lighter(colour, 0.25), x, y - h * 1.2, w * 0.95, h * 0.22) +
      oval('#4d3a2b', x, y - h * 1.19, w * 0.8, h * 0.15)
    )
  }
  let grass = ''
  for (let i = 0; i < 26; i++) {
    const gx = x - w * 1.5 + (i / 25) * w * 3
    // Follows the curve of the lawn's far edge: about 0.35 at the outermost blades and 1 in the
    // middle, so their feet lie between 6.4 and 11 above y.
    const edge = Math.sqrt(Math.max(0, 1 - ((gx - x) / (w * 1.6)) ** 2))
    grass += `M${at(gx, y - 4 - edge * 7)}l${at(sketch.between(-3, 3), -sketch.between(6, 12) * scale)}l${at(2.5, sketch.between(6, 12) * scale)}z`
  }
  return (
    oval('#6b4e36', x, y - 1, w * 1.62, h * 0.4) +
    oval('#5d9c3d', x, y - 6, w * 1.6, h * 0.36) +
    shape('#79b650', grass)
  )
}

/** A plant that grows from x = 0, y = 0, standing in its roots on the studio's floor. */
export function standing(sketch: Sketch, plant: string, scale = 1, rootScale = scale): string {
  // How far the plant's foot sinks into the roots, listed in the order sack, pot, lawn. This list
  // and the one in `roots` must keep the same length and order, or a plant may stand at the height
  // of another base.
  const depth = sketch.vary([30, 38, 7]) * rootScale
  return (
    floorShadow(sketch, 206, 356, 120 * rootScale) +
    roots(sketch, 200, 358, rootScale) +
    `<g transform="translate(200 ${round(358 - depth)})scale(${scale})">${plant}</g>`
  )
}
