import { at, darker, lighter, oval, polygon, shape, type Sketch } from './sketch.ts'

/** A point of a room seen from above its corner: x runs right and down, y left and down, z up. */
export const project = (x: number, y: number, z: number): [number, number] => [
  200 + (x - y) * 0.87,
  200 + (x + y) * 0.46 - z,
]

/** A box with light from the upper left. */
export function box(
  x: number,
  y: number,
  z: number,
  width: number,
  depth: number,
  height: number,
  colour: string,
): string {
  const [u, v, top] = [x + width, y + depth, z + height]
  return (
    polygon(lighter(colour, 0.22), [project(x, y, top), project(u, y, top), project(u, v, top), project(x, v, top)]) +
    polygon(colour, [project(x, v, top), project(u, v, top), project(u, v, z), project(x, v, z)]) +
    polygon(darker(colour, 0.24), [project(u, y, top), project(u, v, top), project(u, v, z), project(u, y, z)])
  )
}

/** Something turned on a wheel: radius and height of each edge from top to bottom, around x. */
export function turned(
  sketch: Sketch,
  x: number,
  profile: readonly (readonly [radius: number, y: number])[],
  colour: string,
  tilt = 0.2,
): string {
  const fill = sketch.gradient([lighter(colour, 0.12), lighter(colour, 0.42), colour, darker(colour, 0.35)], true)
  const [top, bottom] = [profile[0] ?? [0, 0], profile[profile.length - 1] ?? [0, 0]]
  const right = profile.slice(1).map(([r, y], i) => {
    const [lastR, lastY] = profile[i] ?? [r, y]
    return `C${at(x + lastR, (lastY * 2 + y) / 3, x + r, (lastY + y * 2) / 3, x + r, y)}`
  })
  const left = [...profile]
    .reverse()
    .slice(1)
    .map(([r, y], i) => {
      const [lastR, lastY] = profile[profile.length - 1 - i] ?? [r, y]
      return `C${at(x - lastR, (lastY * 2 + y) / 3, x - r, (lastY + y * 2) / 3, x - r, y)}`
    })
  return (
    shape(
      fill,
      `M${at(x + top[0], top[1])}${right.join('')}A${at(bottom[0], bottom[0] * tilt)} 0 0 1 ${at(x - bottom[0], bottom[1])}${left.join('')}z`,
    ) + oval(lighter(colour, 0.3), x, top[1], top[0], top[0] * tilt)
  )
}

/** Fine dark and light grains over an outline, as stone and soil have them. */
export function grains(colour: string, spot: () => readonly [number, number], count = 90): string {
  const layer = (tone: string, size: number) => {
    let d = ''
    for (let i = 0; i < count; i++) d += `M${at(...spot())}h${size}v1h-${size}z`
    return shape(tone, d, 'opacity=".6"')
  }
  return layer(darker(colour, 0.4), 1.6) + layer(lighter(colour, 0.6), 1.4)
}

/** An irregular stone, lit from above: its top facet is lighter. */
export function stone(sketch: Sketch, x: number, y: number, rx: number, ry: number, colour: string): string {
  const points = Array.from({ length: 9 }, (_, i) => {
    const turn = (i / 9) * Math.PI * 2
    const reach = sketch.between(0.86, 1.08)
    return [x + Math.cos(turn) * rx * reach, y + Math.sin(turn) * ry * reach] as const
  })
  const smooth = (scale: number, dx: number, dy: number) => {
    const p = points.map(([px, py]) => [x + (px - x) * scale + dx, y + (py - y) * scale + dy] as const)
    const mid = (i: number) => {
      const [a, b] = [p[i % 9] ?? [0, 0], p[(i + 1) % 9] ?? [0, 0]]
      return [(a[0] + b[0]) / 2, (a[1] + b[1]) / 2] as const
    }
    return `M${at(...mid(8))}${p.map((point, i) => `Q${at(...point, ...mid(i))}`).join('')}z`
  }
  return (
    shape(darker(colour, 0.28), smooth(1, 0, 0)) +
    shape(colour, smooth(0.88, -rx * 0.07, -ry * 0.1)) +
    shape(lighter(colour, 0.35), smooth(0.5, -rx * 0.2, -ry * 0.34), 'opacity=".8"')
  )
}
