import { modal } from '@/platform/dialogs'
import { appVersion, lockPortrait, system } from '@/platform/device'
import { hasOverlay, onStackChange, showAgain } from '@/platform/pages'
import { nativeApp } from '@/platform/native'
import { safeUrl } from '@/platform/outside'
import { followChanges } from '../changes'
import { fieldsOf, numberOf, textOf } from '../fields'
import { guestRequest } from './request'
import { showCartCount } from './counters'
import { followPeople } from './session'

let checking = false
/** What was offered when the page was loaded. A browser has the newest version then: the rest is for wrapped apps. */
let offeredAtFirst: string | undefined

async function offerUpdate(): Promise<void> {
  const reply = await guestRequest('updates/appupdate', { version: appVersion }, { silent: true })
  const { status, url, ios_url, content } = fieldsOf(reply.datas)
  if (!reply.ok) return
  const { installUpdate } = nativeApp()
  const offered = JSON.stringify([numberOf(status), url, ios_url, content])
  offeredAtFirst ??= offered
  if (!numberOf(status) || (!installUpdate && offered === offeredAtFirst)) return

  const address = safeUrl(textOf(system === 'android' ? url : ios_url))
  if (installUpdate && !address) return
  const agreed = await modal({
    title: '发现新版本',
    text: textOf(content) || '新版本已经准备好。',
    confirmText: '立即更新',
    cancelText: '以后再说',
    alignLeft: true,
  })
  if (!agreed) return
  // A browser gets the new version by loading the page again.
  if (installUpdate && address) installUpdate(address)
  else location.reload()
}

async function checkForUpdate(): Promise<void> {
  if (checking || document.visibilityState !== 'visible') return
  checking = true
  try {
    await offerUpdate()
  } finally {
    checking = false
  }
}

/** Signing in or out in another tab of the browser is signing in or out here, and what was changed there has changed here. */
function followOtherTabs(event: StorageEvent): void {
  const { key } = event
  if (key === 'username' || key === 'seller_name') {
    followPeople()
    showAgain()
  }
  if (key === 'cart_count') showCartCount()
  followChanges(event)
}

/** Whoever comes back to the app finds the page as things are now. What lies open in front of it is answered first. */
function comeToFront(): void {
  if (document.visibilityState !== 'visible') return
  if (!hasOverlay()) showAgain()
  void checkForUpdate()
}

/** Runs once, when the first page stands: none of this may hold it up. */
export function startApp(): void {
  void lockPortrait()
  showCartCount()
  // A session may have ended, and its count with it.
  onStackChange(showCartCount)
  void checkForUpdate()
  document.addEventListener('visibilitychange', comeToFront)
  addEventListener('storage', followOtherTabs)
}
