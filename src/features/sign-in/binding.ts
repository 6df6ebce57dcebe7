import { guestRequest, unheard, type Reply } from '@/common/app'
import { fieldsOf, textOf } from '@/common/fields'
import { looseEqual } from '@/common/looseEqual'
import { readSignedIn, type SignedIn } from './complete'
import type { Identity } from './identity'
import { providerOf, readIsBound } from './providers'

/** What the back end names when a phone number has an account. */
export interface PhoneAccount {
  userid: string
  username: string
  is_bind: unknown
}

function readAccount(datas: unknown): PhoneAccount | undefined {
  const { userid, username, is_bind } = fieldsOf(datas)
  return userid && username ? { userid: textOf(userid), username: textOf(username), is_bind } : undefined
}

/** How a person's identity at a provider and an account with us come together. */
const bindTypes = { toAccount: 0, newAccount: 1, signInOnly: 2 } as const

export const canBind = (account: PhoneAccount): boolean => looseEqual(account.is_bind, 0)

/**
 * Binds an identity after its owner has proved a phone number.
 * `landed`: the identity came through the web sign-in, which names the provider in a field of its own.
 */
export function identityBinding(identity: Identity, landed: boolean) {
  const providerName = landed ? identity.gettype : identity.other
  const provider = providerOf(providerName)
  const proof = { phone: '', code: '' }
  const landedFields = { client: 'wap' }

  return {
    findAccount(phone: string, code: string): Promise<Reply<PhoneAccount | undefined>> {
      Object.assign(proof, { phone, code })
      return guestRequest('connect/is_phonebind', { phone, code, type: providerName }, { indicator: true, read: readAccount })
    },
    bind(type: keyof typeof bindTypes, account?: PhoneAccount): Promise<Reply<SignedIn>> {
      const chosen = type === 'signInOnly' ? account : undefined
      const fields = {
        ...identity,
        ...(landed && landedFields),
        ...proof,
        type: bindTypes[type],
        userid: chosen?.userid,
        username: chosen?.username,
      }
      // What became of a lost request is asked before anybody is told to try again.
      const manner = { ...unheard, read: readSignedIn }
      return guestRequest(`connect/${landed ? provider.landingBind : provider.bind}`, fields, manner)
    },
    /** After a binding of unknown end: signs in with the identity where it is bound. Undefined when nobody can tell. */
    async signInIfBound(): Promise<SignedIn | 'unbound' | undefined> {
      const isBound = await guestRequest(`connect/${provider.isBound}`, { [provider.field]: identity[provider.field] }, unheard)
      if (!isBound.ok) return undefined
      const stands = readIsBound(isBound.datas)
      if (!stands) return stands === false ? 'unbound' : undefined
      const action = `connect/${landed ? provider.landingSignIn : provider.signIn}`
      const reply = await guestRequest(action, { ...identity, ...(landed && landedFields) }, {
        method: landed ? 'POST' : 'GET',
        ...unheard,
        read: readSignedIn,
      })
      return reply.ok ? reply.datas : undefined
    },
  }
}
