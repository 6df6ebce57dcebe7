import { actionPath, zebopt1, type Reply } from '@/common/app'
import { looseEqual } from '@/common/looseEqual'
import type { SignedIn } from './complete'
import type { Identity } from './identity'
import { providerOf } from './providers'

/** What the back end names when a phone number has an account. */
export interface PhoneAccount {
  userid: string | number
  username: string
  is_bind: string | number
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

  return {
    async findAccount(phone: string, code: string): Promise<{ account?: PhoneAccount; reply: Reply<Partial<PhoneAccount> | null> }> {
      Object.assign(proof, { phone, code })
      const reply = await zebopt1<Partial<PhoneAccount> | null>({
        url: actionPath('connect/is_phonebind'),
        method: 'POST',
        data: { phone, code, type: providerName },
      })
      const { userid, username, is_bind } = (reply.ok && reply.datas) || {}
      return { reply, account: userid && username ? { userid, username, is_bind: is_bind ?? '' } : undefined }
    },
    bind(type: keyof typeof bindTypes, account?: PhoneAccount): Promise<Reply<SignedIn>> {
      const chosen = type === 'signInOnly' ? account : undefined
      return zebopt1<SignedIn>({
        url: actionPath(`connect/${landed ? provider.landingBind : provider.bind}`),
        method: 'POST',
        data: {
          ...identity,
          ...(landed && { client: 'wap' }),
          ...proof,
          type: bindTypes[type],
          userid: chosen?.userid,
          username: chosen?.username,
        },
      })
    },
  }
}
