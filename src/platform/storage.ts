/** Small values that outlive a run, read and written at once. Numbers stay numbers and texts stay texts. */

export function readStorage<Value = string | number>(key: string): Value | undefined {
  const text = localStorage.getItem(key)
  if (text === null) return undefined
  try {
    return JSON.parse(text) as Value
  } catch {
    // Written by something else, or damaged: the text itself is the best that is left.
    return text as Value
  }
}

export const writeStorage = (key: string, value: unknown): void =>
  value === undefined ? removeStorage(key) : localStorage.setItem(key, JSON.stringify(value))

export const removeStorage = (key: string): void => localStorage.removeItem(key)
