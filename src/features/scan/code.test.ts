import { expect, test } from 'vitest'
import { WapSiteUrl } from '@/common/app'
import { meaningOf } from './code'

const own = (rest: string) => `${WapSiteUrl}/pages/main/item?${rest}`
const outside = (link: string) => `/pages/web/tourl?url=${encodeURIComponent(link)}`

test.each([
  ['a poster of ours', own('goodsid=101&invite=57'), '/pages/main/item?goodsid=101', '57'],
  ['a micro-shop goods', own('goods_id=12&fid=3#top'), '/pages/main/item?goodsid=12&fid=3', undefined],
  ['an empty value before the real one', own('goods_id=&x=1|goods_id=7'), '/pages/main/item?goodsid=7', undefined],
  ['ids that would add query keys', own('goods_id=7%26buyerId%3D1'), '/pages/main/item?goodsid=7%26buyerId%3D1', undefined],
  ['bad percent-encoding', own('invite=%E7%&goods_id=7'), '/pages/main/item?goodsid=7', undefined],
  ['an inviter only', own('invite=a+b'), outside(own('invite=a+b')), 'a b'],
  ['another site', 'https://shop.example/?goods_id=7&invite=9', outside('https://shop.example/?goods_id=7&invite=9'), undefined],
  ['another site that names our host', `https://shop.example/${WapSiteUrl}?invite=9`, outside(`https://shop.example/${WapSiteUrl}?invite=9`), undefined],
  ['a login code over https', 'https://weixin.qq.com/q/abc', outside('https://weixin.qq.com/q/abc'), undefined],
])('%s opens its page', (_, text, to, invite) => {
  expect(meaningOf(text)).toEqual({ kind: 'page', to, invite })
})

test.each([
  ['login', 'http://weixin.qq.com/q/02abc'],
  ['text', 'HTTP://weixin.qq.com/q/02abc'],
  ['text', '6901234567892'],
])('%s: %s', (kind, text) => {
  expect(meaningOf(text)).toEqual({ kind })
})
