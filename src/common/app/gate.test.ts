/*
 * Checks when the gate of a member's page loads it, sends a guest to login or leaves it. Each test
 * opens a page with a counted `load`, changes the stored session and moves through the page stack.
 * `settled` is awaited before expecting anything, since the gate navigates in microtasks.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { goBack, pushPage, topPage } from '@/platform/pages'
import { onTestPage, settled } from '@/platform/pages/testPage'
import { removeStorage, writeStorage } from '@/platform/storage'
import { useMemberPage } from './gate'

const signIn = (name: string) => {
  writeStorage('key', `key-${name}`)
  writeStorage('username', name)
}
const front = () => topPage.value?.path

beforeEach(() => localStorage.clear())

async function openMemberPage() {
  const load = vi.fn()
  onTestPage(() => useMemberPage(load))
  await settled()
  return load
}

test('a guest is sent to the login page once; who comes back signed in gets the page', async () => {
  const load = await openMemberPage()
  expect([front(), load.mock.calls.length]).toEqual(['pages/web/login', 0])
  signIn('li')
  goBack()
  await settled()
  expect([front(), load.mock.calls.length]).toEqual(['pages/test', 1])
})

test('who comes back still signed out leaves the page', async () => {
  const load = await openMemberPage()
  goBack()
  await settled()
  expect([front(), load.mock.calls.length]).toEqual(['pages/index', 0])
})

test('a page loads once for a member, and again after the session has ended or changed', async () => {
  signIn('li')
  const load = await openMemberPage()
  const leaveAndReturn = async (meanwhile: () => void) => {
    pushPage('/pages/other')
    meanwhile()
    goBack()
    await settled()
  }
  // A new key under the same name is still the same member, so the count stays at 1.
  await leaveAndReturn(() => writeStorage('key', 'renewed'))
  expect(load).toHaveBeenCalledTimes(1)
  await leaveAndReturn(() => signIn('wang'))
  expect(load).toHaveBeenCalledTimes(2)

  // With the key gone before the page hides, the gate forgets whom it loaded for; wang's return
  // therefore loads a third time.
  removeStorage('key')
  await leaveAndReturn(() => signIn('wang'))
  expect(load).toHaveBeenCalledTimes(3)
})
