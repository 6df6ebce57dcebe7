import { request, type Answer, type FormFields } from '@/platform/http'
import { pushPage, renewPages, topPage } from '@/platform/pages'
import { oneTabAtATime, readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { fieldsOf } from '../fields'
import { looseEqual } from '../looseEqual'
import { actionPath } from './actionPath'
import { loginOf } from './reply'
import { ApiUrl } from './settings'

/** How a session is stored, renewed and begun. Names are storage keys. */
interface SessionPlan<Name extends string> {
  key: Name
  refresh: Name
  expire: Name
  /** Tells people apart. */
  name: Name
  /** Only a session whose stored type is this one can be renewed. */
  renewable: { type: Name; value: number }
  /** Everything else that belongs to the person who signed in. */
  others: Name[]
  refreshAction: string
  loginPage: string
  /** The pages that show what is his. */
  isPage: (path: string) => boolean
}

type Send = (fields?: FormFields) => Promise<Answer | null>

function createSession<Name extends string>(plan: SessionPlan<Name>) {
  const names = [plan.key, plan.refresh, plan.expire, plan.renewable.type, plan.name, ...plan.others]
  let renewal: Promise<string | undefined> | undefined
  let mayOpenLogin = true

  function key(): string | undefined {
    const stored = readStorage(plan.key)
    return stored === undefined || stored === '' ? undefined : String(stored)
  }
  const person = () => readStorage(plan.name)
  /** The name that tells members apart; nothing for a guest. */
  const user = () => (key() ? String(person() ?? '') : undefined)
  /** Whose the open pages are, also after the session has ended. */
  let latest = person()
  /** Goes up with each of them. */
  let turn = 0

  /** After a sign-in, here or in another tab: nothing that is open stays as another person had it. */
  function followPerson(): void {
    const before = latest
    // Another tab writes the name after the key.
    if (key()) latest = person()
    if (before === undefined || before === latest) return
    turn++
    renewPages(plan.isPage)
  }

  function end(): void {
    names.forEach(removeStorage)
    renewal = undefined
  }

  /** Puts a new session in the place of whatever was there; what is not given does not stay. */
  function start(values: Partial<Record<Name, unknown>>): void {
    end()
    names.forEach((name) => writeStorage(name, values[name]))
    followPerson()
  }

  const isLoginOpen = () => topPage.value?.path === plan.loginPage

  /** For who isn't signed in. */
  function openLogin(): void {
    // A guest's own counts stay.
    if (key()) end()
    if (!isLoginOpen()) pushPage(`/${plan.loginPage}`)
  }

  /**
   * The back end has ended the session. Its other replies say so too: one of them opens the login page, which lies over
   * what was open, so that whoever signs in goes on there.
   */
  function signOut(): void {
    // A session that is there may have begun in another tab.
    mayOpenLogin ||= key() !== undefined
    end()
    if (mayOpenLogin) openLogin()
    mayOpenLogin = false
  }

  async function renew(): Promise<string | undefined> {
    const oldKey = key()
    const token = readStorage(plan.refresh)
    const answer = await request({
      url: ApiUrl + actionPath(plan.refreshAction),
      method: 'POST',
      fields: { refresh_token: token },
    })
    // Signed out, or signed in anew, while the reply was on its way.
    if (key() !== oldKey || readStorage(plan.refresh) !== token) return undefined
    const { code, datas } = fieldsOf(answer?.body)
    const issued = fieldsOf(datas)
    if (!looseEqual(code, 200) || !issued.ok || !issued.key) {
      // The back end's own word ends the session; a lost reply, its failure or a gateway's page leaves it for the next attempt.
      const isWord = answer && answer.status < 500 && (looseEqual(loginOf(answer), -2) || datas !== undefined)
      if (isWord) signOut()
      return undefined
    }
    writeStorage(plan.key, issued.key)
    writeStorage(plan.refresh, issued.refresh_token)
    writeStorage(plan.expire, issued.expire_time)
    return key()
  }

  const isRenewable = () => Boolean(readStorage(plan.refresh)) && looseEqual(readStorage(plan.renewable.type), plan.renewable.value)

  /** A key that works in place of the expired one of `owner`, when this session can have one. */
  async function replacementFor(expired: string | undefined, owner: unknown): Promise<string | undefined> {
    if (!expired) return undefined
    // Another request or another tab has renewed the session already, unless it is somebody else's.
    const successor = () => (owner === person() ? key() : undefined)
    if (expired !== key()) return successor()
    if (!isRenewable()) return undefined
    const running = (renewal ??= oneTabAtATime(`renew ${plan.key}`, async () => (expired === key() ? renew() : successor())))
    try {
      return await running
    } finally {
      if (renewal === running) renewal = undefined
    }
  }

  /**
   * Sends, and sends once more when the key had expired and could be renewed.
   * `keyed` says that the field `key` holds the session's key, if the request has fields at all.
   */
  async function keepAlive(send: Send, fields: FormFields | undefined, keyed: boolean): Promise<Answer | null> {
    const sentKey = keyed && fields?.key ? String(fields.key) : key()
    const owner = person()
    const answer = await send(fields)
    const login = loginOf(answer)
    // A reply for an earlier session says nothing about the present one.
    if (looseEqual(login, -2) && sentKey === key()) signOut()
    if (looseEqual(login, 0) && answer && key() && sentKey !== key()) {
      // "Not signed in" is true of the old key only: the page must not close the session begun since.
      return { ...answer, body: { ...fieldsOf(answer.body), login: '-1' } }
    }
    if (!looseEqual(login, -1)) return answer
    const newKey = await replacementFor(sentKey, owner)
    if (!newKey) {
      // Where no renewal is possible, nothing but a new sign-in helps.
      if (sentKey && sentKey === key() && !isRenewable()) signOut()
      return answer
    }
    return send(fields && keyed ? { ...fields, key: newKey } : fields)
  }

  /** Opens the login page where the reply says that nobody is signed in, and tells whether it did. */
  function sentToLogin({ login }: { login?: unknown }): boolean {
    const isSignedOut = looseEqual(login, 0)
    if (isSignedOut) openLogin()
    return isSignedOut
  }

  return { key, user, turn: () => turn, start, end, followPerson, openLogin, sentToLogin, keepAlive, loginPage: plan.loginPage }
}

export const isSellerPage = (path: string): boolean => path.startsWith('pages/seller/')

export const buyerSession = createSession({
  key: 'key',
  refresh: 'refresh',
  expire: 'expire',
  renewable: { type: 'user_type', value: 1 },
  name: 'username',
  others: ['userid', 'qita', 'cart_count', 'chat_count'],
  refreshAction: 'login/refreshtoken',
  loginPage: 'pages/web/login',
  isPage: (path) => !isSellerPage(path),
})

export const sellerSession = createSession({
  key: 'seller_key',
  refresh: 'seller_refresh',
  expire: 'seller_expire',
  renewable: { type: 'seller_type', value: 2 },
  name: 'seller_name',
  others: ['store_name'],
  refreshAction: 'seller_login/refreshtoken',
  loginPage: 'pages/seller/login',
  // Stores follow their parcels on the buyers' page.
  isPage: (path) => isSellerPage(path) || path === 'pages/my/orderdelivery',
})

/** Finds out who is signed in, also where another tab has changed that and its word is still on the way. */
export function followPeople(): void {
  buyerSession.followPerson()
  sellerSession.followPerson()
}

/**
 * For what is done in the name of a buyer, or of a store with `sellerSession`: ends it, now and whenever the returned check
 * is called, once somebody else has signed in on that side, here or in another tab.
 */
export function sameMember(session: Pick<Session, 'turn'> = buyerSession): () => void {
  const mine = session.turn()
  function check(): void {
    followPeople()
    if (mine !== session.turn()) throw new Error('Somebody else has signed in: what was under way ends here.')
  }
  check()
  return check
}

export type Session = Pick<typeof buyerSession, 'keepAlive' | 'key' | 'user' | 'turn'>

/** False when `login` says that nobody is signed in; the login page is then open. */
export const checkLogin = (login: unknown): boolean => !buyerSession.sentToLogin({ login })
export const checksellerLogin = (login: unknown): boolean => !sellerSession.sentToLogin({ login })
