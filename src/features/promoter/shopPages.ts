import { route } from '@/platform/pages'

/** A page of the micro-shop whose owner has this member id. With `WapSiteUrl` before it, it is the link for others. */
export const shopPage = (page: 'index' | 'search' | 'list' | 'item' | 'cart' | 'member', owner: number | string, query: Parameters<typeof route>[1] = {}): string =>
  route(`/pages/web/mshop/${page}`, { ...query, msid: String(owner) })

/** A goods in that shop; `fid` is what the shop knows it by. */
export const shopGoodsPage = ({ owner, id, fid }: { owner: number | string; id: number; fid: number }): string =>
  shopPage('item', owner, { goodsid: String(id), fid: String(fid) })
