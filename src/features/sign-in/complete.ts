import { askPresent, buyerName, buyerSession } from '@/common/app'
import { fieldsOf, textOf } from '@/common/fields'
import { looseEqual } from '@/common/looseEqual'
import { updateCookieCart } from '@/features/guest-cart/cartMerge'
import { modal, toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { readStorage } from '@/platform/storage'
import { forgetIdentities, nameOf, type Identity } from './identity'

/** What the back end answers to every way of signing in, untouched; without a key it names nobody. */
export interface SignedIn {
  key: string
  username?: string
  userid?: unknown
  expire_time?: unknown
  refresh_token?: unknown
  user_type?: unknown
}

export function readSignedIn(datas: unknown): SignedIn {
  const { key, username, userid, expire_time, refresh_token, user_type } = fieldsOf(datas)
  return { key: textOf(key), username: textOf(username), userid, expire_time, refresh_token, user_type }
}

/** `renewable`: by password or SMS code. `provider`: directly by QQ, WeChat or Weibo. `plain`: all others. */
export type SessionKind = 'renewable' | 'provider' | 'plain'

/** Puts the member in the place of whoever was signed in before. False when the reply names nobody. */
export function startSession(signedIn: SignedIn, kind: SessionKind = 'plain'): boolean {
  if (!signedIn.key) {
    toast('登录失败，请稍后重试')
    return false
  }
  const { key, username, userid, expire_time: expire, refresh_token: refresh, user_type } = signedIn
  buyerSession.start({
    username,
    userid,
    key,
    ...(kind === 'renewable' && { expire, refresh, user_type }),
    ...(kind === 'provider' && { qita: '3' }),
  })
  forgetIdentities()
  return true
}

/**
 * The end of every sign-in: the session, the guest's cart, and off the page. False when nobody has been signed in,
 * also because the page was left before the back end answered.
 */
export function useCompletion() {
  const page = usePage()
  return (signedIn: SignedIn, kind: SessionKind, leave: () => void): boolean => {
    if (!page.shown.value || !startSession(signedIn, kind)) return false
    void updateCookieCart()
    leave()
    return true
  }
}

/** A link signs nobody in unasked. */
export async function mayEnter({ userid, username = '' }: SignedIn): Promise<boolean> {
  if (buyerSession.key() && looseEqual(userid, readStorage('userid'))) return true
  return askPresent(buyerSession, (present) =>
    present === undefined
      ? { title: '登录', text: `以“${username}”登录？`, confirmText: '登录' }
      : { title: '切换账号', text: `当前已登录“${present}”。要退出并登录“${username}”吗？`, confirmText: '切换账号' },
  )
}

/** Nor does it bind a stranger's identity, who could then sign in as the member. */
export function mayBind(identity: Identity): Promise<boolean> {
  const present = buyerName()
  return modal({
    title: '绑定第三方账号',
    text: `${present ? `当前已登录“${present}”。` : ''}绑定后，第三方账号“${nameOf(identity)}”可以登录您的Arbena账号。这是您本人的第三方账号吗？`,
    confirmText: '是我本人',
  })
}
