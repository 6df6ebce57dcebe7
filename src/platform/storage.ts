/** Small values that outlive a run, read and written at once. Numbers stay numbers and texts stay texts. */

/** What the browser refused to keep (private mode, no room left) lasts as long as this run. */
const unkept = new Map<string, string>()

function storedText(key: string): string | null {
  try {
    return localStorage.getItem(key)
  } catch {
    return null
  }
}

export function readStorage<Value = string | number>(key: string): Value | undefined {
  const text = unkept.get(key) ?? storedText(key)
  if (text === null) return undefined
  try {
    return JSON.parse(text) as Value
  } catch {
    // Written by something else, or damaged: the text itself is the best that is left.
    return text as Value
  }
}

export function writeStorage(key: string, value: unknown): void {
  if (value === undefined) return removeStorage(key)
  const text = JSON.stringify(value)
  try {
    localStorage.setItem(key, text)
    unkept.delete(key)
  } catch {
    removeStorage(key)
    unkept.set(key, text)
  }
}

export function removeStorage(key: string): void {
  unkept.delete(key)
  try {
    localStorage.removeItem(key)
  } catch {
    // Nothing was kept there.
  }
}

/** The names that begin so. */
export function listStorage(prefix: string): string[] {
  let kept: string[] = []
  try {
    kept = Object.keys(localStorage)
  } catch {
    // Nothing is kept there.
  }
  return [...new Set([...kept, ...unkept.keys()])].filter((name) => name.startsWith(prefix))
}

/** What was stored reaches the other tabs a little later than the end of a lock would. */
const spreading = 200

/** Tabs that change what they share take turns. Old browsers have no such lock. */
export function oneTabAtATime<Result>(name: string, change: () => Promise<Result>): Promise<Result> {
  const { locks } = navigator as { locks?: LockManager }
  if (!locks) return change()
  return new Promise((resolve) => {
    void locks.request(name, async () => {
      const result = change()
      resolve(result)
      await result.catch(() => {})
      await new Promise((spread) => setTimeout(spread, spreading))
    })
  })
}
