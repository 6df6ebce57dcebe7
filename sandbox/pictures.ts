import { building } from './pictures/building.ts'
import { equipment } from './pictures/equipment.ts'
import { flowers } from './pictures/flowers.ts'
import { kinds, type Kind } from './pictures/kinds.ts'
import { papers } from './pictures/papers.ts'
import { land, scenery } from './pictures/scenery.ts'
import { round, Sketch } from './pictures/sketch.ts'
import { sources } from './pictures/sources.ts'
import { trees } from './pictures/trees.ts'

export { kinds, type Kind }

const goods: Record<string, (sketch: Sketch) => string> = { ...trees, ...flowers, ...building, ...equipment }
const scenes: Record<string, (sketch: Sketch, width: number, height: number) => string> = { ...scenery, ...sources, ...papers }

/** A goods has its looks from the seed's tens; the last digit is the photo: another ground, another side, closer, or out in a garden. */
function photo(seed: number, kind: string, size: { width: number; height: number }, look?: string): string {
  const sketch = new Sketch(Math.floor(seed / 10), kind, look)
  const view = seed % 10
  const ground = ['#e6efe4', '#eeebe2', '#e4ecef', '#f0e9e4', '#e9ede6'][view % 5] ?? '#e6efe4'
  const outdoors = view % 5 === 2
  const backdrop = outdoors
    ? land(sketch, 400, 400, 190)
    : `<path fill="${sketch.gradient(['#fcfdfb', '#f7f8f4', ground])}" d="M0 0h400v400H0z"/>`
  const mirrored = view % 2 ? 'translate(400)scale(-1 1)' : ''
  const closer = view % 5 === 3 ? 'translate(-110-90)scale(1.55)' : ''
  const things = (goods[kind] ?? trees.camphor)(sketch)
  const turned = mirrored || closer ? `<g transform="${mirrored}${closer}">${things}</g>` : things
  return sketch.svg(backdrop + turned, size, { width: 400, height: 400 })
}

/**
 * A drawn picture that stands for a photo, as SVG text; the same seed gives the same picture. `look` is its main
 * colour, or the words on a sign.
 * The back end serves it as `/mo_bile/picture/<kind>/<seed>.svg`.
 */
export function picture(kind: string, seed: number, width = 750, height = 750, look?: string): string {
  const scene = scenes[kind]
  if (!scene) return photo(seed, kind, { width, height }, look)
  const sketch = new Sketch(seed, kind, look)
  const view = { width: 750, height: round((750 * height) / width) }
  return sketch.svg(scene(sketch, view.width, view.height), { width, height }, view)
}
