import type { Reply } from '@/common/app'
import { fieldsOf, idEntriesOf, isGiven, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { priceText, toCents } from '@/common/money'
import type { Goods } from '@/features/goods/records'
import { readVoucher, type Voucher } from '@/features/vouchers/records'
import type { GuestLine } from '@/features/guest-cart/guestCart'

/** Amounts in yuan are texts, as the back end writes them; what is counted with is in cents. */
export interface Cart {
  /** The back end's total; it holds until something changes. */
  sum: string
  stores: CartStore[]
  exchangeRules: Map<number, ExchangeRule>
}

export interface CartStore {
  id: string
  name: string
  /** Free to claim; an empty list is an offer too. */
  vouchers?: Voucher[]
  freeFreight: string
  fullGifts?: { text: string; picture: string }[]
  lines: CartLine[]
  /** Sku ids of the exchange goods that the buyer adds. */
  picked: number[]
}

export type CartLine = ReturnType<typeof readLine>

/** "加价购": whoever spends enough on some goods may add others at a lower price. */
export interface ExchangeRule {
  first: ExchangeLevel
  /** By their ids. */
  levels: ExchangeLevel[]
  /** What a level offers, by its id. */
  goods: Map<number, ExchangeGoods[]>
}

export interface ExchangeLevel {
  id: number
  from: string
  plus: string
  /** Most goods that may be added; 0 for any number. */
  most: number
}

export interface ExchangeGoods {
  id: number
  name: string
  picture: string
  price: string
  oldPrice: string
  stock: number
}

const promotionLabels: Partial<Record<number, string>> = { 2: '限时折扣', 3: '秒杀', 4: '闪购' }

function labelsOf(row: Fields): string[] {
  const promotion = promotionLabels[numberOf(fieldsOf(row.promotion_info).promotion_type)]
  return [
    ...(rowsOf(row.groupbuy_info).length ? ['团购'] : []),
    ...(promotion ? [promotion] : []),
    ...(rowsOf(row.sole_info).length ? ['手机专享'] : []),
  ]
}

function stockOf(value: unknown): number {
  const stock = Number(textOf(value) || NaN)
  return Number.isNaN(stock) ? Infinity : Math.trunc(stock)
}

function readLine(row: Fields) {
  const quantity = numberOf(row.goods_num)
  return {
    id: textOf(row.cart_id),
    goodsId: numberOf(row.goods_id),
    name: textOf(row.goods_name),
    picture: textOf(row.goods_image_url),
    specification: textOf(row.goods_spec),
    price: textOf(row.goods_price),
    /** What the buyer sees and has chosen last. */
    quantity,
    /** What the back end has. */
    savedQuantity: quantity,
    /** Infinity when the back end doesn't tell. */
    stock: stockOf(row.goods_storage),
    /** In cents. */
    total: row.goods_total ? toCents(textOf(row.goods_total)) : toCents(textOf(row.goods_price)) * quantity,
    /** The exchange rule that it counts towards; 0 for none. */
    ruleId: numberOf(row.jjgRank),
    labels: labelsOf(row),
    gifts: rowsOf(row.gift_list).map((gift) => `${textOf(gift.gift_goodsname)} x ${textOf(gift.gift_amount)}`),
    isTicked: true,
    isLeaving: false,
  }
}

const readStore = (row: Fields): CartStore => ({
  id: textOf(row.store_id),
  name: textOf(row.store_name),
  vouchers: isGiven(row.voucher) ? rowsOf(row.voucher).map(readVoucher) : undefined,
  freeFreight: textOf(row.free_freight),
  fullGifts: isGiven(row.mansong) ? rowsOf(row.mansong).map(({ desc, url }) => ({ text: textOf(desc), picture: textOf(url) })) : undefined,
  lines: rowsOf(row.goods).map(readLine),
  picked: [],
})

const readLevel = (id: number, value: unknown): ExchangeLevel => {
  const { mincost, plus, maxcou } = fieldsOf(value)
  return { id, from: textOf(mincost), plus: textOf(plus), most: numberOf(maxcou) }
}

function readExchangeRules(details: Fields): Cart['exchangeRules'] {
  const items = fieldsOf(details.items)
  const readGoods = ([id, value]: [number, unknown]): ExchangeGoods[] => {
    const item = fieldsOf(items[id])
    if (!item.name) return []
    const { price } = fieldsOf(value)
    return [{ id, name: textOf(item.name), picture: textOf(item.imgUrl), price: priceText(textOf(price)), oldPrice: priceText(textOf(item.price)), stock: numberOf(item.storage) }]
  }
  return new Map(
    idEntriesOf(details.cou).map(([id, value]) => {
      const { firstLevel, levels, levelSkus } = fieldsOf(value)
      const rule: ExchangeRule = {
        first: { ...readLevel(1, firstLevel), most: 0 },
        levels: idEntriesOf(levels).map(([levelId, level]) => readLevel(levelId, level)),
        goods: new Map(idEntriesOf(levelSkus).map(([levelId, skus]) => [levelId, idEntriesOf(skus).flatMap(readGoods)])),
      }
      return [id, rule]
    }),
  )
}

export function readCart(datas: unknown): Cart {
  const { sum, cart_list, jjgDetails } = fieldsOf(datas)
  return { sum: textOf(sum), stores: rowsOf(cart_list).map(readStore), exchangeRules: readExchangeRules(fieldsOf(jjgDetails)) }
}

const guestCartLine = (goods: Goods, { goodsId, quantity }: GuestLine): CartLine => ({
  id: String(goodsId),
  goodsId,
  name: goods.name,
  picture: goods.pictures[0] ?? '',
  specification: goods.specifications.flatMap(({ values }) => values.filter(({ current }) => current).map(({ name }) => name)).join(' '),
  price: goods.price,
  quantity,
  savedQuantity: quantity,
  stock: goods.stock,
  total: 0,
  ruleId: 0,
  labels: [],
  gifts: [],
  isTicked: false,
  isLeaving: false,
})

/** A guest's lines with the goods that they name, in their order; goods that can't be had now are left out. */
export function guestCart(found: { line: GuestLine; reply: Reply<Goods> }[]): Cart {
  const stores = new Map<number, CartStore>()
  for (const { line, reply } of found) {
    if (!reply.ok) continue
    const { id, name } = reply.datas.store
    const store = stores.get(id) ?? { id: String(id), name, freeFreight: '', lines: [], picked: [] }
    store.lines.push(guestCartLine(reply.datas, line))
    stores.set(id, store)
  }
  return { sum: '', stores: [...stores.values()], exchangeRules: new Map() }
}
