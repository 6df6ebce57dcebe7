/*
 * Turns a goods into a plan for a poster: its picture, a file name and a `draw` function that lays
 * out headline, name, price, picture and the code for the link. Nothing is drawn until `draw` is
 * called with the picture's address and the link.
 */
import { siteTitle } from '@/common/app'
import type { PosterPlan } from '@/features/sharing/LinkSheet.vue'

interface PosterGoods {
  /** The record that the goods stand in. */
  subject: unknown
  id: number | string
  name: string
  price: string
  picture?: string
  headline?: string
  /** Before the price. */
  label?: string
}

/** The goods with a code that opens the link. */
export const goodsPoster = ({ subject, id, name, price, picture = '', headline = '发现好货 推荐给您', label = '￥' }: PosterGoods): PosterPlan => ({
  subject,
  pictures: [picture],
  file: `arbena-${id}`,
  // `pictures` has exactly one entry, an empty text when the goods has no picture, so one `url` is
  // taken here.
  async draw([url], link) {
    // Imported only on drawing, so that pages offering a poster needn't load the drawing code
    // beforehand.
    const { drawPoster } = await import('@/common/poster')
    // The price moves right with the length of its label: one sign puts it at 32 + 28 = 60, four
    // signs at 32 + 112 = 144.
    return drawPoster({ width: 750, height: 1334, background: '#ffffff' }, [
      { top: 78, width: 750, height: 1334, borderWidth: 80, borderColor: '#ff0036', borderRadius: 20 },
      { text: headline, top: 20, left: 375, width: 710, lineHeight: 40, fontSize: 32, color: '#ffffff', align: 'center', bold: true },
      { text: name, top: 108, left: 20, width: 710, lineHeight: 46, maxLines: 2, fontSize: 32, color: '#12194c', bold: true },
      { text: label, top: 228, left: 20, fontSize: 28, color: '#ff0036', bold: true },
      { text: price, top: 218, left: 32 + 28 * label.length, fontSize: 40, color: '#ff0036', bold: true },
      { url, top: 278, width: 750, height: 750 },
      { content: link, left: 80, bottom: 40, width: 200, height: 200, color: '#12194c' },
      { text: siteTitle, left: 350, bottom: 150, fontSize: 34, color: '#12194c', bold: true },
      { text: '长按识别二维码', left: 350, bottom: 90, fontSize: 28, color: '#9e9e9e', bold: true },
    ])
  },
})
