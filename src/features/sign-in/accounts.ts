/*
 * Signs a person in with an account at a provider. The provider's app is asked first, then the
 * back end whether that account is bound to a member. A bound one is signed in at once; an unbound
 * one goes on to another page, which receives the identity as JSON in its address. `signInWith`
 * does the part with the app and hands over to `enter`, which does the part with the back end.
 */
import { guestRequest, showError } from '@/common/app'
import { useAction } from '@/common/action'
import { useLatest } from '@/common/latest'
import { accountProviders, signIn, type AccountInfo } from '@/platform/accounts'
import { pushClient, system } from '@/platform/device'
import { modal, toast } from '@/platform/dialogs'
import { goBack, pushPage, route, usePage } from '@/platform/pages'
import { client } from './client'
import { readSignedIn, useCompletion } from './complete'
import { inviter } from './inviter'
import { providerEntry, providerOnPhone, readIsBound, type Origin, type Provider } from './providers'
import { tellRefusal } from './refusal'

/**
 * Only iOS sends its push token as `apn`; elsewhere that field is an empty text, while `cid` is
 * filled on every system.
 */
function originOfPerson(): Origin {
  const { clientId, token } = pushClient()
  return { client, apn: system === 'ios' ? token : '', cid: clientId, inviteid: inviter() }
}

/** Undefined when the back end doesn't say it, or refuses, which the user has been told. */
export async function isAccountBound(provider: Provider, id: string | number | undefined): Promise<boolean | undefined> {
  // Without an id the back end isn't asked at all; 0 and an empty text count as missing too.
  if (!id) {
    toast('没有获取到授权信息，请重新登录')
    return undefined
  }
  const reply = await guestRequest(`connect/${provider.isBound}`, { [provider.field]: id }, { indicator: true })
  showError(reply)
  return reply.ok ? readIsBound(reply.datas) : undefined
}

/** Signing in with an account that the person has at QQ, WeChat or Weibo. */
export function useAccountSignIn() {
  const page = usePage()
  const complete = useCompletion()
  const latest = useLatest()
  const { run: enter, busy } = useAction(async (provider: Provider, person: AccountInfo) => {
    const origin = originOfPerson()
    const fields = provider.signInFields(person, origin)
    // The id is taken from the very fields that sign in later, so the check and the sign-in can't
    // concern different accounts.
    const isBound = await isAccountBound(provider, fields[provider.field])
    // Whoever has left the login page meanwhile isn't called back.
    if (isBound === undefined || !page.shown.value) return
    // Here `isBound` is a definite false: undefined has already returned above, so an unknown
    // answer never leads to the binding page.
    if (!isBound) {
      pushPage(route('/pages/web/otherLogin', { param: JSON.stringify(provider.identity(person, origin)) }))
      return
    }
    const reply = await guestRequest(`connect/${provider.signIn}`, { ...fields }, { method: 'GET', indicator: true, read: readSignedIn })
    if (reply.ok) complete(reply.datas, 'provider', goBack)
    else tellRefusal(reply)
  })

  async function signInWith(id: string): Promise<unknown> {
    // `busy` covers only `enter`. While the provider's app is open it is still false, so another
    // tap gets through.
    if (busy.value) return
    const provider = providerOnPhone(id)
    if (!provider) return toast('暂不支持此登录方式')
    // The provider's app may never answer: then the next tap counts.
    const person = await latest(signIn(id))
    // Giving up in the provider's app isn't an error, so it ends without a message.
    if (!person || person === 'cancelled') return
    if ('failed' in person) return modal({ title: '获取用户信息失败', text: `错误原因${person.failed}`, cancel: false })
    return enter(provider, person)
  }
  return { entries: accountProviders().map(providerEntry), signInWith }
}
