import { modal, type ModalOptions } from '@/platform/dialogs'
import { goBack, onHide, onShow, pageBefore, replacePage, usePage, type Page } from '@/platform/pages'
import { onChangedRecords } from '../changes'
import type { Reply } from './reply'
import { buyerSession, sellerSession } from './session'

/** The session that a gate asks for, the buyer's or the seller's. */
type Needed = Pick<typeof buyerSession, 'key' | 'user' | 'openLogin' | 'sentToLogin' | 'loginPage'>

/** Tells buyers apart; nothing for a guest. */
export const buyerName = buyerSession.user

const gates = new WeakMap<Page, Needed>()

/** Opens the login page where the reply to a member's page says that nobody is signed in, and tells whether it did. */
export const sentToLogin = (page: Page, reply: Reply): boolean => Boolean(gates.get(page)?.sentToLogin(reply))

/** The page that was left last since nobody had signed in. Those beneath it are left as well, without a login page for each. */
let declined: string | undefined

/**
 * The gate of a page that needs a session. `load` runs once there is one, and again for another member.
 * `again` runs whenever the same member comes back to the page: what he sees there is to be true.
 * Without one the login page opens once; whoever comes back from it still signed out leaves this page too.
 * `shows` names the records that stand on the page: when they change while it is in front, `again` runs as well.
 */
function useGate(session: Needed, load: () => unknown, again?: () => unknown, shows: string[] = []): void {
  const page = usePage()
  gates.set(page, session)
  let wasAtLogin = false
  let loadedFor: string | undefined

  onShow(() => {
    const now = session.user()
    if (now !== undefined) {
      wasAtLogin = false
      declined = undefined
      if (now === loadedFor) return again?.()
      loadedFor = now
      load()
      return
    }
    // The stack is still changing while a page is told that it shows.
    // After a reload the login page can lie over a page that has not been drawn yet.
    const before = pageBefore()
    const isDeclined = before && (before === declined || (before === session.loginPage && loadedFor === undefined))
    if (wasAtLogin || isDeclined) {
      declined = page.path
      return queueMicrotask(() => goBack())
    }
    declined = undefined
    wasAtLogin = true
    queueMicrotask(() => session.openLogin())
  })
  for (const kind of shows) onChangedRecords(kind, () => void (loadedFor !== undefined && session.user() === loadedFor && again?.()), { onReturn: false })
  onHide(() => {
    if (session.user() !== undefined) return
    // The session ended here, and somebody has already opened the login page over this one.
    wasAtLogin = true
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
export const useLoginPage = ({ key }: Needed = buyerSession, leave: () => void = goBack): void =>
  onShow(() => void (key() && queueMicrotask(() => leave())))

export const useMemberPage = (load: () => unknown, again?: () => unknown, ...shows: string[]): void =>
  useGate(buyerSession, load, again, shows)
export const useSellerPage = (load: () => unknown, again?: () => unknown, ...shows: string[]): void =>
  useGate(sellerSession, load, again, shows)

/** Before a link replaces whoever is signed in, or nobody: who has signed in since in another tab is asked anew. */
export async function askPresent(session: Pick<Needed, 'user'>, question: (present?: string) => ModalOptions): Promise<boolean> {
  const present = session.user()
  return (await modal(question(present))) && (present === session.user() || askPresent(session, question))
}

/**
 * For a button that only members may use: false for a guest, who is asked whether he wants to sign in.
 * The login page takes the place of this one, or with `over` lies on it, so that he comes back here.
 */
export async function requireMember({ over = false, text = '请登入后操作' } = {}): Promise<boolean> {
  if (buyerSession.key()) return true
  if (await modal({ title: '提示', text, confirmText: '登入' })) {
    if (over) buyerSession.openLogin()
    else replacePage('/pages/web/login')
  }
  return false
}
