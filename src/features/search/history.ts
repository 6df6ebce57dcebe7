import { readStorage, removeStorage, writeStorage } from '@/platform/storage'

/** What was searched for on this phone, the oldest first. */
export function searchHistory(): string[] {
  const stored = readStorage<unknown>('hisSearch')
  return Array.isArray(stored) ? stored.filter((word) => typeof word === 'string' && word.trim()) : []
}

/** A word that is there already keeps its place. */
export function rememberSearch(word: string): void {
  const words = searchHistory()
  if (!words.includes(word)) writeStorage('hisSearch', [...words, word])
}

export const forgetSearches = (): void => removeStorage('hisSearch')
