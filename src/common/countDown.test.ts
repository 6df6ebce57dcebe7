/*
 * Runs the resend link on a fake clock, which drives both `Date.now()` and the timers;
 * `effectScope` stands in for the component whose end stops the count.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useResend } from './countDown'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('the resend link counts one wait at a time and is live again at its end', () => {
  const ended = vi.fn()
  const scope = effectScope()
  const { label, waiting, sent } = scope.run(() => useResend({ ended }))!
  expect([label.value, waiting.value]).toEqual(['获取短信验证', false])
  sent(3)
  sent(60)
  // The call with 60 was ignored during the first wait: 3 - 1 - 0 gives 2.
  expect([label.value, waiting.value]).toEqual(['发送成功(2)', true])
  vi.advanceTimersByTime(2000)
  expect(label.value).toBe('发送成功(0)')
  vi.advanceTimersByTime(1000)
  expect([label.value, waiting.value, ended.mock.calls.length]).toEqual(['再次获取短信', false, 1])

  // Not a number, so the wait falls back to 60 seconds.
  sent('?')
  expect(label.value).toBe('发送成功(59)')
  scope.stop()
  vi.advanceTimersByTime(90_000)
  expect(ended).toHaveBeenCalledTimes(1)
})

test('after a time in the background the seconds are right at once', () => {
  const { label, sent } = effectScope().run(() => useResend())!
  sent(120)
  // The clock goes on while the browser holds the timers back.
  vi.setSystemTime(Date.now() + 61_000)
  vi.advanceTimersByTime(1000)
  // 61 seconds skipped and 1 run: 120 - 1 - 62 gives 57.
  expect(label.value).toBe('发送成功(57)')
})
