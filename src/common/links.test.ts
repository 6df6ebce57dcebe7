/*
 * Checks `linkRoute` against a table of addresses: each row gives an address and the route it must
 * lead to, or undefined where nothing may open. The page configuration is set while the module
 * loads, before any row runs.
 */
import { expect, test } from 'vitest'
import { configurePages } from '@/platform/pages'
import { SiteUrl, WapSiteUrl } from './app'
import { linkRoute } from './links'

// No page is registered here, so the app routes expected below come from the goods id or the shape
// of the path, not from a lookup.
configurePages({ pages: {}, tabs: [], privateQuery: { 'pages/main/oauthLogin': true, 'pages/web/h5BindPhone': true } })

const outside = (link: string) => `/pages/web/tourl?url=${encodeURIComponent(link)}`
const own = (rest: string) => `${WapSiteUrl}/pages/main/item?${rest}`

// A goods id is looked for before the path. In `goods_id=&x=1|goods_id=7` the first value is
// empty, so the match moves on to the one after the bar and gives 7. `7%26buyerId%3D1` is decoded
// and encoded again, which keeps it one value.
test.each([
  ['a poster of ours', own('goodsid=101&invite=57'), '/pages/main/item?goodsid=101&invite=57'],
  ['a page that names goods too', `${WapSiteUrl}/pages/web/mshop/item?goodsid=3#top`, '/pages/web/mshop/item?goodsid=3'],
  ['home', `${WapSiteUrl}/?invite=5`, '/pages/index?invite=5'],
  ['a printed code', `${SiteUrl}/old?goods_id=12&fid=3#top`, '/pages/main/item?goodsid=12&fid=3'],
  ['an empty value before the real one', own('goods_id=&x=1|goods_id=7'), '/pages/main/item?goodsid=7'],
  ['ids that would add query keys', own('goods_id=7%26buyerId%3D1'), '/pages/main/item?goodsid=7%26buyerId%3D1'],
  ['bad percent-encoding', own('invite=%E7%&goods_id=7'), '/pages/main/item?goodsid=7'],
  ['what is ours but no page of the app', `${SiteUrl}/about`, outside(`${SiteUrl}/about`)],
  ['a page that is still to come', `${WapSiteUrl}/pages/web/special/?speid=4`, '/pages/web/special?speid=4'],
  ['what is no page', `${WapSiteUrl}/constructor`, outside(`${WapSiteUrl}/constructor`)],
  ['another site that names our host', `https://shop.example/${WapSiteUrl}?goods_id=9`, outside(`https://shop.example/${WapSiteUrl}?goods_id=9`)],
  ['the route of a page', '/pages/web/special?speid=4', '/pages/web/special?speid=4'],
  ['a page that says who somebody is', `${WapSiteUrl}/pages/main/oauthLogin?openid=stranger`, undefined],
  ['the same in disguise', `${WapSiteUrl}/pages/web%2Fh5BindPhone%3Fparam=stranger`, undefined],
  ['the same with doubled slashes', `${SiteUrl}//m//pages//main/oauthLogin?openid=stranger`, undefined],
  ['what may not be opened', 'javascript:alert(1)', undefined],
])('%s', (_, address, to) => expect(linkRoute(address)).toBe(to))
