import { now } from '../../data/random'
import { refuse, type Call } from '../../frame/controller'
import { nextId } from '../../frame/lookup'
import type { Goods, SellerStep } from '../../records'
import type { World } from '../../world'
import { latestFirst } from '../sorting'

/** What a store writes of a goods. Prices are in cents, pictures are addresses, the first one the main one. */
export interface GoodsWords {
  classId: number
  name: string
  jingle: string
  /** HTML. */
  description: string
  price: number
  marketPrice: number
  stock: number
  pictures: string[]
}

/** The goods of the seller's store that stand where `away` says, on sale without it. */
export const goodsOfSeller = ({ world, seller }: Call, away?: Goods['away']): Goods[] =>
  latestFirst(
    world,
    world.goods.filter((goods) => goods.storeId === seller.storeId && goods.away === away).sort((one, other) => one.addedAt - other.addedAt || one.id - other.id),
  )

/** The goods that a field with `goods_commonid` means: the client calls a goods so, and its variants `goods_id`. */
export const sellersGoods = ({ world, seller }: Call, commonId: string | undefined): Goods =>
  world.goods.find(({ id, storeId, away }) => id === Number(commonId) && storeId === seller.storeId && away !== 'deleted') ?? refuse('商品不存在')

export const variantsOf = (world: World, { id }: Goods) => world.variants.filter(({ goodsId }) => goodsId === id)

/** With one variant; it stands in lists and search at once, unless it is `away`. */
export function addGoods(world: World, storeId: number, { price, marketPrice, stock, pictures, ...words }: GoodsWords, away?: Goods['away']): Goods {
  const id = nextId(world.goods)
  const goods: Goods = { ...words, id, storeId, away, brandId: undefined, specifications: [], commitmentIds: [], popularity: 0, addedAt: now() }
  world.goods.push(goods)
  world.variants.push({ id: id * 100 + 1, goodsId: id, valueIds: [], price, marketPrice, stock, sold: 0, pictures })
  return goods
}

/** What the form of one price and one stock says of all variants: the price of the first, and the sum of their stocks. */
export function goodsWords(world: World, goods: Goods): GoodsWords {
  const { classId, name, jingle, description } = goods
  const variants = variantsOf(world, goods)
  const { price, marketPrice, pictures } = variants[0]!
  return { classId, name, jingle, description, price, marketPrice, pictures, stock: variants.reduce((sum, variant) => sum + variant.stock, 0) }
}

/** What hasn't changed leaves the variants as they are; another price moves all of them by the same share. */
export function changeGoods(world: World, goods: Goods, words: GoodsWords): void {
  const before = goodsWords(world, goods)
  const { price, marketPrice, stock, pictures, ...own } = words
  const variants = variantsOf(world, goods)
  Object.assign(goods, own)
  for (const [place, variant] of variants.entries()) {
    if (price !== before.price) variant.price = place && before.price ? Math.round((variant.price * price) / before.price) : price
    if (marketPrice !== before.marketPrice) variant.marketPrice = place && before.marketPrice ? Math.round((variant.marketPrice * marketPrice) / before.marketPrice) : marketPrice
    if (stock !== before.stock) variant.stock = Math.floor(stock / variants.length) + Number(place < stock % variants.length)
    if (pictures.join() !== before.pictures.join()) variant.pictures = pictures
  }
}

/** What the platform decides about goods that a store has changed after a ban. */
export const goodsSteps = (world: World): SellerStep[] =>
  world.goods
    .filter(({ away }) => away === 'waiting')
    .map((goods) => ({ id: `goods-${goods.id}`, about: `商品 ${goods.name}`, text: '通过审核', take: () => void (goods.away = undefined) }))
