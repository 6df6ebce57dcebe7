import { siteTitle } from '@/common/app'
import type { PosterPlan } from '@/features/sharing/LinkSheet.vue'
import type { MicroShop } from './calls'

/** The shop's card with a code that opens it. */
export const shopPoster = (shop: MicroShop, owner: string): PosterPlan => ({
  // The record is a new one at every visit.
  subject: JSON.stringify([shop.picture, shop.avatar, shop.name, shop.text]),
  pictures: [shop.picture, shop.avatar],
  file: `arbena-shop-${owner}`,
  async draw([picture, avatar], link) {
    const { drawPoster } = await import('@/common/poster')
    return drawPoster({ width: 750, height: 1200, background: '#ffffff' }, [
      // As on the shop's page, for a shop without a picture.
      { gradient: ['#16824f', '#2cb476'], width: 750, height: 420 },
      { url: picture, width: 750, height: 420 },
      { url: avatar, top: 460, left: 40, width: 140, height: 140 },
      // Rounds the picture's corners.
      { top: 460, left: 40, width: 140, height: 140, borderWidth: 1, borderColor: '#ffffff', borderRadius: 70 },
      { text: shop.name, top: 464, left: 210, width: 500, lineHeight: 50, maxLines: 1, fontSize: 38, color: '#12194c', bold: true },
      { text: shop.text, top: 524, left: 210, width: 500, lineHeight: 38, maxLines: 3, fontSize: 26, color: '#5b6178' },
      { content: link, top: 700, left: 215, width: 320, height: 320, color: '#12194c' },
      { text: '长按识别二维码 进入小店', top: 1050, left: 375, fontSize: 28, color: '#5b6178', align: 'center' },
      { text: siteTitle, top: 1110, left: 375, fontSize: 32, color: '#12194c', align: 'center', bold: true },
    ])
  },
})
