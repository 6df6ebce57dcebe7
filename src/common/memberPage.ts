import { goBack, onHide, onShow, pageBefore, usePage, type Page } from '@/platform/pages'
import { readStorage } from '@/platform/storage'
import { buyerSession, checkLogin, checksellerLogin, sellerSession, type Reply } from './app'

interface Gate {
  session: { key: () => string | undefined; loginPage: string }
  /** Storage key of the name that tells members apart. */
  name: string
  /** Opens the login page when a reply's `login` says that nobody is signed in. */
  check: (login: unknown) => boolean
}
const buyer: Gate = { session: buyerSession, name: 'username', check: checkLogin }
const seller: Gate = { session: sellerSession, name: 'seller_name', check: checksellerLogin }

const memberOf = ({ session, name }: Gate) => (session.key() ? String(readStorage(name) ?? '') : undefined)

/** Tells buyers apart; nothing for a guest. */
export const buyerName = (): string | undefined => memberOf(buyer)
export const sellerName = (): string | undefined => memberOf(seller)

const gates = new WeakMap<Page, Gate>()

/** False when the reply to a member page says that nobody is signed in; the login page is then open. */
export const isSignedIn = (page: Page, reply: Reply): boolean => gates.get(page)?.check(reply.login) ?? true

/** The page that was left last since nobody had signed in. Those beneath it are left as well, without a login page for each. */
let declined: string | undefined

/**
 * The gate of a page that needs a session. `load` runs once there is one, and again for another member.
 * `again` runs whenever the same member comes back to the page: what he sees there is to be true.
 * Without one the login page opens once; whoever comes back from it still signed out leaves this page too.
 */
function useGate(gate: Gate, load: () => unknown, again?: () => unknown): void {
  const page = usePage()
  gates.set(page, gate)
  let sentToLogin = false
  let loadedFor: string | undefined

  const member = () => memberOf(gate)

  onShow(() => {
    const now = member()
    if (now !== undefined) {
      sentToLogin = false
      declined = undefined
      if (now === loadedFor) return again?.()
      loadedFor = now
      load()
      return
    }
    // The stack is still changing while a page is told that it shows.
    // After a reload the login page can lie over a page that has not been drawn yet.
    const before = pageBefore()
    const isDeclined = before && (before === declined || (before === gate.session.loginPage && loadedFor === undefined))
    if (sentToLogin || isDeclined) {
      declined = page.path
      return queueMicrotask(() => goBack())
    }
    declined = undefined
    sentToLogin = true
    queueMicrotask(() => gate.check(0))
  })
  onHide(() => {
    if (member() !== undefined) return
    // The session ended here, and somebody has already opened the login page over this one.
    sentToLogin = true
    loadedFor = undefined
  })
}

/**
 * For what a page keeps while people sign in and out, such as a form that loads once more: says whether it is another
 * buyer than at the last call. What the same one had typed is to stay.
 */
export function useOtherBuyer(): () => boolean {
  let last: string | undefined
  return () => {
    const before = last
    last = buyerName()
    return last !== before
  }
}

/** The login page has nothing to say to who is signed in, such as after the browser's "forward". */
export const useLoginPage = ({ key }: Gate['session'] = buyerSession, leave: () => void = goBack): void =>
  onShow(() => void (key() && queueMicrotask(() => leave())))

export const useMemberPage = (load: () => unknown, again?: () => unknown): void => useGate(buyer, load, again)
export const useSellerPage = (load: () => unknown, again?: () => unknown): void => useGate(seller, load, again)
