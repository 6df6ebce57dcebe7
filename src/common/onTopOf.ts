import { fieldsOf, type Fields } from './fields'

const isGroup = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value) && !('id' in value)

/** Pictures may have another address in each reply, and only of them does the order count. */
const factsIn = (data: unknown): string =>
  JSON.stringify(data, (name, value: unknown) => {
    if (name === 'url') return undefined
    return Array.isArray(value) && !value.some((one) => 'url' in fieldsOf(one)) ? value.map(factsIn).sort() : value
  })
export const isSame = (one: unknown, other: unknown) => factsIn(one) === factsIn(other)

/** Whether the back end has `now` what was sent; a form may keep more beside it. */
export const isStored = <Draft extends object>(now: Draft, sent: Draft): boolean =>
  Object.entries(now).every(([name, value]) => isSame(value, sent[name as keyof Draft]))

/** What has been typed since it `was` so, on top of what is there `now`. A list is one thing, and so is what has an id. */
export function onTopOf(now: Fields, typed: Fields, was: Fields): Fields {
  return Object.fromEntries(Object.entries(now).map(([name, value]) => {
    const mine = typed[name]
    if (isGroup(value) && isGroup(mine) && isGroup(was[name])) return [name, onTopOf(value, mine, was[name])]
    return [name, isSame(mine, was[name]) ? value : mine]
  }))
}
