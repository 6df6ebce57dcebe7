/*
 * Checks how payment records behave when several pages or tabs hold one for the same payment. Two
 * records made for one number stand for two tabs: they share the entry in localStorage, while each
 * knows its own attempt by its random mark. Storage is emptied before each test, so that an entry
 * left by one doesn't make `begin` refuse in another.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { paymentRecord } from './paymentRecord'

const of = (number: string) => paymentRecord({ kind: 'member_buy', number })

beforeEach(() => localStorage.clear())

test('what has been begun is not begun again, here or after a reload, until it is known to have failed', async () => {
  const record = of('8001')
  expect(await Promise.all([record.begin(), of('8001').begin()])).toEqual([true, false])
  expect(await of('8002').begin()).toBe(true)

  record.forget()
  expect(await of('8001').begin()).toBe(true)
  record.done()
  expect(of('8001').state()).toBe('done')
  expect(await record.begin()).toBe(false)
})

test('who begins anew what never ended can take back only the own attempt, and nothing that was done', async () => {
  const [first, second] = [of('9'), of('9')]
  await first.begin()
  expect([await second.begin(), await second.begin(true)]).toEqual([false, true])
  // The entry bears the second attempt's mark by now, so the first can't take it back.
  first.forget()
  expect(first.state()).toBe('open')
  first.done()
  second.forget()
  expect([first.state(), await second.begin(true)]).toEqual(['done', false])
})

test('an attempt that failed beside an open one leaves that one open', async () => {
  const [first, second] = [of('9'), of('9')]
  await first.begin()
  await second.begin(true)
  // `begin(true)` kept the first entry, and `forget` writes that back instead of removing the
  // record.
  second.forget()
  expect(await second.begin()).toBe(false)
})

test('old records make room', async () => {
  vi.useFakeTimers()
  await Promise.all([of('a').begin(), vi.advanceTimersByTimeAsync(1000)])
  vi.advanceTimersByTime(86_400_000)
  expect(of('a').state()).toBeUndefined()
  await Promise.all([of('b').begin(), vi.advanceTimersByTimeAsync(1000)])
  expect(localStorage).toHaveLength(1)
  vi.useRealTimers()
})
