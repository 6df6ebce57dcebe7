import { goBack, onHide, onShow, pushPage } from '@/platform/pages'
import { readStorage } from '@/platform/storage'

interface Gate {
  key: string
  name: string
  login: string
}
const buyer: Gate = { key: 'key', name: 'username', login: '/pages/web/login' }
const seller: Gate = { key: 'seller_key', name: 'seller_name', login: '/pages/seller/login' }

/**
 * The gate of a page that needs a session. `load` runs once there is one, and again for another member.
 * Without one the login page opens once; whoever comes back from it still signed out leaves this page too.
 */
function useGate(gate: Gate, load: () => unknown): void {
  let sentToLogin = false
  let loadedFor: string | undefined

  const member = () => (readStorage(gate.key) ? String(readStorage(gate.name) ?? '') : undefined)

  onShow(() => {
    const now = member()
    if (now !== undefined) {
      sentToLogin = false
      if (now === loadedFor) return
      loadedFor = now
      load()
      return
    }
    // The stack is still changing while a page is told that it shows.
    if (sentToLogin) return queueMicrotask(() => goBack())
    sentToLogin = true
    queueMicrotask(() => pushPage(gate.login))
  })
  onHide(() => {
    if (member() !== undefined) return
    // The session ended here, and somebody has already opened the login page over this one.
    sentToLogin = true
    loadedFor = undefined
  })
}

export const useMemberPage = (load: () => unknown): void => useGate(buyer, load)
export const useSellerPage = (load: () => unknown): void => useGate(seller, load)
