/*
 * Plays through a free claim whose reply gets lost, against a fake back end that keeps the
 * vouchers. Whether or not the lost claim took effect, trying again must leave the member with
 * exactly one new voucher.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeBackEnd, openSomePage } from '@/common/app/testing'
import { claimFree } from './claimFree'

const voucher = { id: '7', value: '5.00', from: '50.00', until: '' }

beforeEach(async () => {
  await openSomePage()
  localStorage.clear()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

/** A claim whose reply got lost is looked for as long as it may still be travelling. */
async function claim() {
  // Not awaited yet: under fake timers the claim can only get past its waits while the clock is
  // moved on below.
  const end = claimFree(voucher)
  await vi.advanceTimersByTimeAsync(30_000)
  return end
}

test.each([
  ['when the first has worked', true, 1],
  ['when the first never arrived', false, 2],
])('after a claim and a look without replies the next try gives one voucher in all, %s', async (_name, hasArrived, claims) => {
  // An equal voucher is held beforehand, so finding one like it doesn't prove that the claim
  // worked.
  const held = [{ voucher_id: 1, voucher_price: '5.00', voucher_limit: '50' }]
  const others: typeof held = []
  let isOffline = false
  const log = fakeBackEnd(({ action }) => {
    if (action === 'member_voucher/voucher_freeex') {
      // The log already holds the current request, so a length of 1 means the first claim. The
      // connection then stays down for the look that follows as well.
      isOffline = log.filter((sent) => sent.action === action).length === 1
      if (!isOffline || hasArrived) held.push({ voucher_id: held.length + 1, voucher_price: '5.00', voucher_limit: '50' })
      // From another tab, meanwhile.
      else others.push({ voucher_id: 9, voucher_price: '5.00', voucher_limit: '80' })
    }
    return isOffline ? undefined : { code: 200, datas: { voucher_list: [...held, ...others] } }
  })
  expect(await claim()).toMatchObject({ outcome: 'unknown' })
  isOffline = false
  expect(await claim()).toMatchObject({ ok: true })
  // One from before and one new. If the first claim arrived, the second try sends none; if not, it
  // sends the second claim, undeceived by the other tab's voucher from 80 on.
  expect(held).toHaveLength(2)
  expect(log.filter(({ action }) => action === 'member_voucher/voucher_freeex')).toHaveLength(claims)
})
