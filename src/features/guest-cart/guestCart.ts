import { getCartCount } from '@/common/app'
import { decodeOnce } from '@/platform/pages'
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'

/** What a guest has put aside; at sign-in it joins the member's cart. */
export interface GuestLine {
  goodsId: number
  quantity: number
}

/** "11,2|12,1": goods id and quantity. What is damaged is left out, and one goods has one line. */
function parse(text: string): GuestLine[] {
  const quantities = new Map<number, number>()
  for (const entry of text.split('|')) {
    const [goodsId = 0, quantity = 0] = entry.split(',').map(Number)
    if (!Number.isSafeInteger(goodsId) || !Number.isSafeInteger(quantity) || goodsId < 1 || quantity < 1) continue
    quantities.set(goodsId, (quantities.get(goodsId) ?? 0) + quantity)
  }
  return [...quantities].map(([goodsId, quantity]) => ({ goodsId, quantity }))
}

export const formatGuestLines = (lines: readonly GuestLine[]): string =>
  lines.map(({ goodsId, quantity }) => `${goodsId},${quantity}`).join('|')

export const guestLines = (name = 'goods_cart'): GuestLine[] => parse(decodeOnce(String(readStorage(name) ?? '')))

function store(lines: readonly GuestLine[]): void {
  if (lines.length) writeStorage('goods_cart', formatGuestLines(lines))
  else removeStorage('goods_cart')
  writeStorage('cart_count', lines.length)
  void getCartCount()
}

/** Adds to what is there already, up to the stock. Returns how many were added. */
export function addGuestLine(goodsId: number, quantity: number, stock: number): number {
  const lines = guestLines()
  const before = lines.find((line) => line.goodsId === goodsId)?.quantity ?? 0
  const after = Math.min(before + quantity, stock)
  if (after <= before) return 0
  store([...lines.filter((line) => line.goodsId !== goodsId), { goodsId, quantity: after }])
  return after - before
}

export const changeGuestLine = (goodsId: number, quantity: number): void =>
  store(guestLines().map((line) => (line.goodsId === goodsId ? { goodsId, quantity } : line)))

export const removeGuestLine = (goodsId: number): void => store(guestLines().filter((line) => line.goodsId !== goodsId))
