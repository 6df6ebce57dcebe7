/*
 * Runs the loading indicator on fake timers, so its 250 ms patience and 100 ms gap pass only when
 * a test advances the clock.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { showLoading, shownLoading } from './notes'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('shows one loading indicator from the first slow request to the end of the last', () => {
  const quick = showLoading('读取')
  vi.advanceTimersByTime(200)
  quick()
  vi.advanceTimersByTime(1000)
  expect(shownLoading.value).toBeUndefined()

  const first = showLoading('读取')
  const second = showLoading('提交')
  vi.advanceTimersByTime(300)
  expect(shownLoading.value).toEqual({ text: '提交' })
  second()
  // A repeated call finds its entry gone and returns, so the first request keeps the indicator up.
  second()
  vi.advanceTimersByTime(1000)
  expect(shownLoading.value).toEqual({ text: '读取' })

  first()
  const next = showLoading('下一步')
  vi.advanceTimersByTime(1000)
  expect(shownLoading.value).toEqual({ text: '下一步' })
  next()
  vi.advanceTimersByTime(1000)
  expect(shownLoading.value).toBeUndefined()
})
