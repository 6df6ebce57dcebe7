import type { Fields } from './fields'

const isGroup = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value) && !('id' in value)
export const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** What has been typed since it `was` so, on top of what is there `now`. A list is one thing, and so is what has an id. */
export function onTopOf(now: Fields, typed: Fields, was: Fields): Fields {
  return Object.fromEntries(Object.entries(now).map(([name, value]) => {
    const mine = typed[name]
    if (isGroup(value) && isGroup(mine) && isGroup(was[name])) return [name, onTopOf(value, mine, was[name])]
    return [name, isSame(mine, was[name]) ? value : mine]
  }))
}
