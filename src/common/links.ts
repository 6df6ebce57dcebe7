import { readUrl, safeUrl } from '@/platform/outside'
import { decodeOnce, isClosedToLinks, route } from '@/platform/pages'
import { ownHosts, WapSiteUrl } from './app'

/** A query value of a link; printed codes also separate them by "|". An empty one does not count. */
export function linkValue(link: string, name: string): string | undefined {
  const value = new RegExp(`[?&|]${name}=([^&;][^&;#]*)`).exec(link)?.[1]
  try {
    return value && decodeURIComponent(value.replaceAll('+', ' '))
  } catch {
    return undefined
  }
}

/** Whether an address is one of the deployment's own, whichever of its hosts it names. */
export const isOwnLink = (address: string): boolean => ownHosts.includes(readUrl(address)?.host ?? '')

/**
 * The page of the app for which a web address stands. Other sites, and what isn't part of the app, have none;
 * null is one that no link may open.
 */
export function pageOf(address: string): string | null | undefined {
  if (!isOwnLink(address)) return undefined
  // Printed codes name their goods on whatever page they were made for.
  const goodsid = linkValue(address, 'goods_id')
  if (goodsid) return route('/pages/main/item', { goodsid, fid: linkValue(address, 'fid'), invite: linkValue(address, 'invite') })
  const { pathname, search } = new URL(address)
  // A page that isn't there yet says so by itself; a web view would show the whole app inside the app. Servers take doubled slashes for one.
  const path = /^\/m(?:\/(pages\/.+?)?)?\/*$/.exec(decodeOnce(pathname).replace(/\/+/g, '/'))
  if (!path) return undefined
  const to = `/${path[1] ?? 'pages/index'}${search}`
  return isClosedToLinks(to) ? null : to
}

/** Where a link from outside, or one that names a page by its route, leads: to a page of ours, or to the one that shows other sites. None for what may not be opened. */
export function linkRoute(address: string): string | undefined {
  const url = safeUrl(address.startsWith('/pages/') ? WapSiteUrl + address : address)
  if (!url) return undefined
  const own = pageOf(url)
  return own === undefined ? route('/pages/web/tourl', { url: address }) : (own ?? undefined)
}
