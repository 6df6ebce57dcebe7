/*
 * Offers the ways to pass on a text, a link or a picture, and carries one out. The targets are
 * those that `nativeApp()` has under `shares`, followed by the browser's sheet where that can take
 * the content. `share` answers failures with a result instead of rejecting.
 */
import { failureOf, nativeApp, type ShareContent, type ShareResult, type ShareTarget } from './native'

export type { ShareContent, ShareResult } from './native'

/**
 * Also the order in which targets are returned, whatever the order in `shares`.
 */
const order: ShareTarget[] = ['weixin', 'timeline', 'sinaweibo', 'qq']

/** Some browsers pass on links but no pictures. */
const takesPictures = () => navigator.canShare?.({ files: [new File([''], 'picture.png', { type: 'image/png' })] })

/** Who takes what is to be passed on; "system" is the browser's own share sheet. */
export function shareTargets(kind: ShareContent['kind']): (ShareTarget | 'system')[] {
  const { shares = {} } = nativeApp()
  const targets = order.filter((target) => shares[target])
  return 'share' in navigator && (kind !== 'picture' || takesPictures()) ? [...targets, 'system'] : targets
}

async function systemData(content: ShareContent): Promise<ShareData> {
  if (content.kind === 'text') return { text: content.text }
  if (content.kind === 'link') return { title: content.title, text: content.summary, url: content.link }
  const picture = await (await fetch(content.image)).blob()
  // The subtype becomes the extension: `image/jpeg` gives `picture.jpeg`, a blob without a type
  // `picture.png`.
  return { files: [new File([picture], `picture.${picture.type.split('/')[1] ?? 'png'}`, { type: picture.type })] }
}

export async function share(target: ShareTarget | 'system', content: ShareContent): Promise<ShareResult> {
  try {
    if (target === 'system') {
      await navigator.share(await systemData(content))
      return 'shared'
    }
    // A missing target and a call that resolves to nothing both end in this message.
    return (await nativeApp().shares?.[target]?.(content)) ?? { failed: '当前浏览器不支持此分享方式' }
  } catch (error) {
    // Comes before the general `DOMException` case, or a closed sheet would be told as a failure.
    if (error instanceof DOMException && error.name === 'AbortError') return 'cancelled'
    // Browsers speak to developers, in English.
    return target === 'system' || error instanceof DOMException ? { failed: '分享失败，请重试' } : failureOf(error)
  }
}
