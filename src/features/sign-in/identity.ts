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

const prefix = 'sign_in_identity '
export const forgetIdentities = (): void => tabStorage.list(prefix).forEach(tabStorage.remove)

/**
 * The identity that a page was opened with. Opening the text-message app can make a phone drop the page, whose address doesn't
 * hold it: then that page alone finds it again, and no other that a stranger's link has opened since.
 */
export function identityFrom(text: string | undefined, pageId: string): Identity | undefined {
  const place = prefix + pageId
  const identity = readIdentity(text ?? '')
  if (identity) tabStorage.write(place, JSON.stringify(identity))
  return identity ?? readIdentity(tabStorage.read(place) ?? '')
}

export const nameOf = (identity: Identity): string => String(identity.nickname || identity.screen_name || '')
