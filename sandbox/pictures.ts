import { building } from './pictures/building.ts'
import { equipment } from './pictures/equipment.ts'
import { flowers } from './pictures/flowers.ts'
import { kinds, type Kind } from './pictures/kinds.ts'
import { papers } from './pictures/papers.ts'
import { scenery } from './pictures/scenery.ts'
import { round, Sketch } from './pictures/sketch.ts'
import { trees } from './pictures/trees.ts'

export { kinds, type Kind }

const goods: Record<string, (sketch: Sketch) => string> = { ...trees, ...flowers, ...building, ...equipment }
const scenes: Record<string, (sketch: Sketch, width: number, height: number) => string> = { ...scenery, ...papers }

/** The light ground of a shop photo. */
function studio(sketch: Sketch): string {
  const ground = sketch.vary(['#e6efe4', '#eeebe2', '#e4ecef', '#f0e9e4', '#e9ede6'])
  return `<path fill="${sketch.gradient(['#fcfdfb', '#f7f8f4', ground])}" d="M0 0h400v400H0z"/>`
}

/**
 * A drawn picture that stands for a photo, as SVG text; the same seed gives the same picture.
 * The back end serves it as `/mo_bile/picture/<kind>/<seed>.svg`.
 */
export function picture(kind: string, seed: number, width = 750, height = 750): string {
  const sketch = new Sketch(seed, kind)
  const scene = scenes[kind]
  if (scene) {
    const view = { width: 750, height: round((750 * height) / width) }
    return sketch.svg(scene(sketch, view.width, view.height), { width, height }, view)
  }
  const draw = goods[kind] ?? trees.camphor
  return sketch.svg(studio(sketch) + draw(sketch), { width, height }, { width: 400, height: 400 })
}
