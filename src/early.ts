import { actionPath } from '@/common/app/actionPath'
import { ApiUrl } from '@/common/app/settings'
import { askEarly } from '@/platform/http'
import { parseRoute } from '@/platform/pages/route'
import { readStorage } from '@/platform/storage'

/**
 * Stands in the site's HTML itself: what the first page shows is asked for before any of the app's code has arrived.
 * The page's own request then finds the answer under way, if it is the same to the letter.
 */
const { path, query } = parseRoute(location.pathname.replace(import.meta.env.BASE_URL, '') + location.search)

/** The page's first picture stands at its own place already, in front of the launch picture. */
const showAbove = (shape: string) => (picture: HTMLImageElement) => {
  picture.alt = ''
  picture.onerror = () => picture.remove()
  picture.style.aspectRatio = shape
  document.getElementById('launch')?.append(picture)
}

if (!path || path === 'pages/index') askEarly(ApiUrl + actionPath('index'), {}, /"image":"([^",]+)/, showAbove('750 / 366'))
if (path === 'pages/main/item' && Number(query.goodsid)) {
  const fields = {
    key: readStorage('key') || undefined,
    goods_id: Number(query.goodsid),
    jfx_id: Number(query.fid) || 0,
    userid: readStorage('userid') ?? '',
  }
  askEarly(ApiUrl + actionPath('goods/goods_detail'), fields, /"goods_image":"([^",]+)/, showAbove('1'))
}

declare const FIRST_FILES: Record<string, string[]>
const files = new Map(Object.entries(FIRST_FILES))
// So is the page's code, which else would be asked for by the app's.
for (const file of files.get(path || 'pages/index') ?? files.get('others')!) {
  const link = document.createElement('link')
  link.rel = file.endsWith('.css') ? 'preload' : 'modulepreload'
  if (link.rel === 'preload') link.as = 'style'
  link.crossOrigin = ''
  link.href = import.meta.env.BASE_URL + file
  document.head.append(link)
}
