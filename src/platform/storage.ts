/** Small values that outlive a run, read and written at once. Numbers stay numbers and texts stay texts. */

/** Texts by name. What the browser refuses to keep (private mode, no room left) lasts as long as this run. */
function textStore(place: () => Storage) {
  const unkept = new Map<string, string>()
  function attempt<Result>(use: (kept: Storage) => Result): Result | undefined {
    try {
      return use(place())
    } catch {
      return undefined
    }
  }
  const read = (name: string): string | undefined => unkept.get(name) ?? attempt((kept) => kept.getItem(name)) ?? undefined
  function remove(name: string): void {
    unkept.delete(name)
    attempt((kept) => kept.removeItem(name))
  }
  function write(name: string, text: string): void {
    const isKept = attempt((kept) => {
      kept.setItem(name, text)
      return true
    })
    if (isKept) return void unkept.delete(name)
    remove(name)
    unkept.set(name, text)
  }
  /** The names that begin so. */
  const list = (prefix: string): string[] =>
    [...new Set([...(attempt(Object.keys) ?? []), ...unkept.keys()])].filter((name) => name.startsWith(prefix))
  return { read, write, remove, list }
}

/** Lasts as long as the browser's tab, reloads included. */
export const tabStorage = textStore(() => sessionStorage)
const phoneStorage = textStore(() => localStorage)

export function readStorage<Value = string | number>(key: string): Value | undefined {
  const text = phoneStorage.read(key)
  if (text === undefined) return undefined
  try {
    return JSON.parse(text) as Value
  } catch {
    // Written by something else, or damaged: the text itself is the best that is left.
    return text as Value
  }
}

export function writeStorage(key: string, value: unknown): void {
  if (value === undefined) phoneStorage.remove(key)
  else phoneStorage.write(key, JSON.stringify(value))
}

export const removeStorage = phoneStorage.remove
export const listStorage = phoneStorage.list

/** What was stored reaches the other tabs a little later than the end of a lock would. */
const spreading = 200

/** Tabs that change what they share take turns. Old browsers have no such lock, and those that keep nothing refuse it. */
export function oneTabAtATime<Result>(name: string, change: () => Promise<Result>): Promise<Result> {
  const { locks } = navigator as { locks?: LockManager }
  if (!locks) return change()
  return new Promise((resolve) => {
    const turn = locks.request(name, async () => {
      const result = change()
      resolve(result)
      await result.catch(() => {})
      await new Promise((spread) => setTimeout(spread, spreading))
    })
    turn.catch(() => resolve(change()))
  })
}
