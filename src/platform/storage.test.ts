/*
 * Tries storage that works, is absent or is full, and locks that are refused. Stubs and
 * `localStorage` are reset after each test, but what the module holds in memory stays, so names
 * used in one test can still be there in the next.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { oneTabAtATime, readStorage, removeStorage, tabStorage, writeStorage } from './storage'

afterEach(() => {
  // First, because `clear` would throw on a `localStorage` that is still stubbed as undefined.
  vi.unstubAllGlobals()
  localStorage.clear()
})

it('keeps types apart and survives damaged values', () => {
  writeStorage('text', '3')
  writeStorage('number', 3)
  // Put there without `writeStorage`: it doesn't parse as JSON, so the raw text comes back.
  localStorage.setItem('damaged', '{"half')
  expect([readStorage('text'), readStorage('number'), readStorage('damaged'), readStorage('absent')]).toEqual(['3', 3, '{"half', undefined])
})

it('lasts for the run where the browser keeps nothing', () => {
  vi.stubGlobal('localStorage', undefined)
  vi.stubGlobal('sessionStorage', undefined)
  tabStorage.write('draft', 'text')
  expect([tabStorage.read('draft'), tabStorage.list('dr')]).toEqual(['text', ['draft']])
  writeStorage('key', 'abc')
  expect(readStorage('key')).toBe('abc')
  removeStorage('key')
  expect(readStorage('key')).toBeUndefined()
})

it('does not bring an old value back when there is no room for the new one', () => {
  // A failed `setItem` leaves the old JSON in place; unless `write` removed it, the next run would
  // read "old".
  const kept = new Map([['key', '"old"']])
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => kept.get(key) ?? null,
    removeItem: (key: string) => kept.delete(key),
    setItem: () => {
      throw new DOMException('full', 'QuotaExceededError')
    },
  })
  writeStorage('key', 'new')
  expect(readStorage('key')).toBe('new')
  expect(kept.size).toBe(0)
})

it('goes on where the browser refuses locks along with storage', async () => {
  // The request rejects without calling back, so the change runs from the `catch`, once.
  vi.stubGlobal('navigator', { locks: { request: () => Promise.reject(new DOMException('blocked', 'SecurityError')) } })
  expect(await oneTabAtATime('order', async () => 'sent')).toBe('sent')
})
