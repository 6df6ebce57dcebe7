import { decodeOnce } from '@/platform/pages'
import { tabStorage } from '@/platform/storage'

/** What a provider told about a person who has no account with us yet. It travels whole from page to page. */
export type Identity = Record<string, string | number>

function parse(text: string): Identity | undefined {
  try {
    const value: unknown = JSON.parse(text)
    if (typeof value !== 'object' || value === null || Array.isArray(value)) return undefined
    const fields = Object.entries(value).filter(([, field]) => typeof field === 'string' || typeof field === 'number')
    return fields.length ? (Object.fromEntries(fields) as Identity) : undefined
  } catch {
    return undefined
  }
}

/** Plain text first: a nickname may hold a "%". */
const readIdentity = (text: string): Identity | undefined => parse(text) ?? parse(decodeOnce(text))

const storageName = 'sign_in_identity'

/** Opening the text-message app can make a phone drop the page; the address doesn't hold the identity. */
const keepIdentity = (identity: Identity): void => tabStorage.write(storageName, JSON.stringify(identity))
export const forgetIdentity = (): void => tabStorage.remove(storageName)

/** The identity that a page was opened with, also when the phone has opened the page anew. */
export function identityFrom(text = ''): Identity | undefined {
  const identity = readIdentity(text)
  if (identity) keepIdentity(identity)
  return identity ?? readIdentity(tabStorage.read(storageName) ?? '')
}

export const nameOf = (identity: Identity): string => String(identity.nickname || identity.screen_name || '')
