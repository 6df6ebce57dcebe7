import { loginCodePrefix, ownHosts } from '@/common/app'
import { route } from '@/platform/pages'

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

/** A query value of a link; codes also separate them by "|". An empty one does not count. */
function queryValue(link: string, name: string): string | undefined {
  const value = new RegExp(`[?&|]${name}=([^&;][^&;#]*)`).exec(link)?.[1]
  try {
    return value && decodeURIComponent(value.replaceAll('+', ' '))
  } catch {
    return undefined
  }
}

const isOwn = (link: string): boolean => URL.canParse(link) && ownHosts.includes(new URL(link).host)

export function meaningOf(text: string): Code {
  if (!/^https?:\/\//.test(text)) return { kind: 'text' }
  if (text.startsWith(loginCodePrefix)) return { kind: 'login' }
  const outside = route('/pages/web/tourl', { url: text })
  if (!isOwn(text)) return { kind: 'page', to: outside }

  const invite = queryValue(text, 'invite')
  // Our own posters say goodsid, older codes goods_id.
  const goodsid = queryValue(text, 'goods_id') ?? queryValue(text, 'goodsid')
  return { kind: 'page', invite, to: goodsid ? route('/pages/main/item', { goodsid, fid: queryValue(text, 'fid') }) : outside }
}
