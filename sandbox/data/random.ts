/** Numbers that look random and are the same at every start. */
export function dice(seed: number) {
  const next = () => {
    seed = (seed + 0x6d2b79f5) | 0
    let mixed = Math.imul(seed ^ (seed >>> 15), 1 | seed)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
  // next() stays below 1, so both ends can come up and nothing beyond them: between(5, 40) adds 0
  // to 35 to 5.
  const between = (least: number, most: number) => least + Math.floor(next() * (most - least + 1))
  const pick = <Item>(items: readonly Item[]): Item => items[between(0, items.length - 1)]!
  return { between, pick, chance: (percent: number) => next() * 100 < percent }
}

export const hour = 3600
export const day = 24 * hour
/**
 * In whole seconds, like hour and day; Date.now() counts milliseconds.
 */
export const now = () => Math.floor(Date.now() / 1000)
