import { toCents } from '@/common/money'
import type { GoodsDraft } from './records'

/** Why it can't be sent; nothing when it can. What else is wrong the back end says. */
export function wrongWith({ pictures, arePicturesKnown, texts: { g_name, g_price, g_marketprice } }: Pick<GoodsDraft, 'pictures' | 'arePicturesKnown' | 'texts'>): string | undefined {
  if (!pictures.length && arePicturesKnown) return '至少上传一张主图'
  if (g_name.length < 3) return '商品名称至少需要输入三个字'
  const price = Number(g_price)
  const isGood = price >= 0.01 && Number(g_marketprice) >= price
  return isGood ? undefined : '商品价格需小于或等于市场价，且都不得小于0.01'
}

/** The price in whole percent of the market price. Of the one that isn't being typed only the whole yuan count. */
export function discount(price: string, marketPrice: string, typed: 'g_price' | 'g_marketprice'): string {
  const cents = (text: string, name: typeof typed) => (name === typed ? toCents(text) : Math.trunc(toCents(text) / 100) * 100)
  const percent = Math.trunc((cents(price, 'g_price') * 100) / cents(marketPrice, 'g_marketprice'))
  return Number.isFinite(percent) ? String(percent) : '0'
}
