import { loginCodePrefix } from '@/common/app'
import { isOwnLink, linkRoute, linkValue } from '@/common/links'

/** What a scanned text asks for. */
type Code =
  | { kind: 'text' }
  | { kind: 'login' }
  | {
      kind: 'page'
      /** The route to open. */
      to: string
      /** Member id of whoever shared the link. */
      invite?: string
    }

export function meaningOf(text: string): Code {
  if (!/^https?:\/\//.test(text)) return { kind: 'text' }
  if (text.startsWith(loginCodePrefix)) return { kind: 'login' }
  const to = linkRoute(text)
  return to ? { kind: 'page', to, invite: isOwnLink(text) ? linkValue(text, 'invite') : undefined } : { kind: 'text' }
}
