import { linkRoute } from '@/common/links'
import { route } from '@/platform/pages'

const places: Record<string, [path: string, name: string]> = {
  keyword: ['/pages/web/glist', 'keyword'],
  special: ['/pages/web/special', 'speid'],
  goods: ['/pages/main/item', 'goodsid'],
  lottery: ['/pages/web/lottery', 'lotid'],
  redpacket: ['/pages/web/redpacket', 'rptid'],
}

/** The route to which a picture of the back end's content leads, from its link's type and value; none when it leads nowhere. */
export function buildUrl(type: string, data: string): string | undefined {
  if (type === 'url') return linkRoute(data)
  if (!Object.keys(places).includes(type) || !data) return undefined
  const [path, name] = places[type]!
  return route(path, { [name]: data })
}
