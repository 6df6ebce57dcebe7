import { actionPath } from '@/common/app/actionPath'
import { ApiUrl } from '@/common/app/settings'
import { askEarly, type FormFields } from '@/platform/http'
import { parseRoute } from '@/platform/pages/route'
import { readStorage } from '@/platform/storage'

/**
 * Stands in the site's HTML itself: what the first page shows is asked for before any of the app's code has arrived.
 * The page's own request then finds the answer under way, if it is the same to the letter.
 */
const { path, query } = parseRoute(location.pathname.replace(import.meta.env.BASE_URL, '') + location.search)

/** What a page asks first. Only what opens visits stands here: shared links, printed codes and the home tab. */
interface FirstQuestion {
  action: string
  /** Before them goes the key, where the action is told who asks. */
  fields?: FormFields
  isKeyed?: boolean
  method?: 'POST'
  /** The page is light enough to be drawn together with its answer. */
  isAlong?: boolean
  /** Finds the first picture in the answer. */
  picture?: RegExp
  /** The picture stands at the page's top, in this shape: there it is shown at once, in front of the launch picture. */
  shape?: string
}

const goods = (shape?: string): FirstQuestion => ({
  action: 'goods/goods_detail',
  fields: { goods_id: Number(query.goodsid), jfx_id: Number(query.fid) || 0, userid: readStorage('userid') ?? '' },
  isKeyed: true,
  picture: /"goods_image":"([^",]+)/,
  shape,
})

const questions: Record<string, () => FirstQuestion | undefined> = {
  'pages/index': () => ({ action: 'index', isAlong: true, picture: /"image":"([^",]+)/, shape: '750 / 366' }),
  'pages/main/item': () => (Number(query.goodsid) ? goods('1') : undefined),
  'pages/web/mshop/item': () => (Number(query.goodsid) ? goods() : undefined),
  'pages/web/mshop/index': () => ({
    action: 'distribute/get_jfx_info', fields: { jfx_id: query.msid }, isKeyed: true, method: 'POST', picture: /"mshop_bg_image":"([^"]+)/,
  }),
  'pages/my/ptinfo': () => ({
    action: 'pintuan/info', fields: { pintuan_id: query.pid, buyer_id: query.bid }, isKeyed: true, picture: /"goods_image_url":"([^"]+)/,
  }),
  'pages/web/special': () => ({ action: 'index/special', fields: { special_id: query.speid }, picture: /image":"([^"]+)/ }),
  'pages/web/redpacket': () => ({ action: 'points/getredpacket', fields: { tid: query.rptid } }),
  'pages/main/store': () => ({
    action: 'store/store_info', fields: { store_id: query.storeid }, isKeyed: true, method: 'POST', picture: /"mb_title_img":"([^"]+)/,
  }),
  'pages/web/jstore': () => ({ action: 'default/store_slide', fields: { id: query.storeId }, method: 'POST', picture: /"slide_list":\["([^"]+)/ }),
  'pages/web/tzxinfo': () => ({ action: 'tzx/tzx_show', fields: { article_id: query.id }, picture: /<img src=\\"([^"\\]+)/ }),
  'pages/main/newsDetail': () => ({ action: 'video_news/index', fields: { id: query.newsID }, isKeyed: true, method: 'POST' }),
  'pages/main/newsinfo': () => ({ action: 'index/tzx_show', fields: { article_id: query.newid } }),
  'pages/web/register': () => ({ action: 'seccode/makecodekey' }),
}

/** The picture stands at its own place already. */
function showAbove(picture: HTMLImageElement, shape: string): void {
  picture.alt = ''
  picture.onerror = () => picture.remove()
  picture.style.aspectRatio = shape
  document.getElementById('launch')?.append(picture)
}

const question = new Map(Object.entries(questions)).get(path || 'pages/index')?.()
if (question) {
  const { action, fields, isKeyed, method, isAlong = false, picture, shape } = question
  const own = isKeyed ? { key: readStorage('key') || undefined } : {}
  askEarly({ url: ApiUrl + actionPath(action), method, fields: { ...own, ...fields } }, isAlong, picture, (found) => void (shape && showAbove(found, shape)))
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
