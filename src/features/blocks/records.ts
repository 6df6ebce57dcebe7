/*
 * Turns the back end's list of page elements into one flat list of blocks, told apart by `kind`.
 * readBlocks takes the elements in their order and tries the table of readers on each, so the
 * table, not the order of an element's keys, decides what comes first within it. A kind whose
 * value is missing or null gives no block. Links become routes here, so whoever draws a block
 * needs no link types.
 */
import { fieldsOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { route } from '@/platform/pages'
import { buildUrl } from './links'

/** What the back end's editors compose pages of: slides, groups of pictures, goods, and cases. */
export type Block = SlideBlock | PictureBlock | GoodsBlock | CaseBlock

export interface LinkedPicture {
  image: string
  /** The route that a tap opens; a picture may lead nowhere. */
  url?: string
}

interface SlideBlock {
  kind: 'adv_list'
  slides: LinkedPicture[]
}

export interface PictureBlock {
  kind: 'home1' | 'home2' | 'home3' | 'home4' | 'home5'
  title: string
  /** `home5` only. */
  subtitle: string
  icon: string
  /** Where the layout has a square, it comes first. */
  pictures: LinkedPicture[]
}

export interface GoodsBlock {
  kind: 'goods' | 'goods1' | 'goods2'
  title: string
  goods: { url: string; image: string; name: string; price: string }[]
}

export interface CaseBlock {
  kind: 'hot_picture_list'
  cases: { url: string; image: string; title: string }[]
}

/**
 * Type "goods" with data 7 gives /pages/main/item?goodsid=7; with type "none" the image stays and
 * `url` is undefined. It also serves as a callback of `map`, so a second parameter would receive
 * the index.
 */
const picture = (row: Fields): LinkedPicture => ({ image: textOf(row.image), url: buildUrl(textOf(row.type), textOf(row.data)) })

/**
 * The name "square" reads square_image, square_type and square_data. The order of the names is
 * that of the pictures, and each name gives one, even if its fields are missing.
 */
const slots = (block: Fields, names: string[]) =>
  names.map((name) => picture({ image: block[`${name}_image`], type: block[`${name}_type`], data: block[`${name}_data`] }))

/**
 * Called in two steps: the table fixes the kind and the way to find the pictures, and the function
 * that is left takes the element's value.
 */
const pictureBlock = (kind: PictureBlock['kind'], pictures: (block: Fields) => LinkedPicture[]) => (value: unknown): PictureBlock => {
  const block = fieldsOf(value)
  return { kind, title: textOf(block.title), subtitle: textOf(block.stitle), icon: textOf(block.lcurl), pictures: pictures(block) }
}

/**
 * Goods rows carry an id instead of a link type, so their route is built directly. An empty `item`
 * still gives a block, with no goods in it.
 */
const goodsBlock = (kind: GoodsBlock['kind']) => (value: unknown): GoodsBlock => {
  const block = fieldsOf(value)
  return {
    kind,
    title: textOf(block.title),
    goods: rowsOf(block.item).map((row) => ({
      url: route('/pages/main/item', { goodsid: textOf(row.goods_id) }),
      image: textOf(row.goods_image),
      name: textOf(row.goods_name),
      price: textOf(row.goods_promotion_price),
    })),
  }
}

/** In the order in which the kinds of one element are drawn. */
const readers: [kind: Block['kind'], read: (value: unknown) => Block][] = [
  ['adv_list', (value) => ({ kind: 'adv_list', slides: rowsOf(fieldsOf(value).item).map(picture) })],
  ['home1', pictureBlock('home1', (block) => [picture(block)])],
  ['home2', pictureBlock('home2', (block) => slots(block, ['square', 'rectangle1', 'rectangle2']))],
  ['home3', pictureBlock('home3', (block) => rowsOf(block.item).map(picture))],
  ['home4', pictureBlock('home4', (block) => slots(block, ['square', 'rectangle1', 'rectangle2']))],
  ['home5', pictureBlock('home5', (block) => slots(block, ['square', 'rectangle1', 'rectangle2', 'rectangle3']))],
  ['goods', goodsBlock('goods')],
  ['goods1', goodsBlock('goods1')],
  ['goods2', goodsBlock('goods2')],
  [
    'hot_picture_list',
    (value) => ({
      kind: 'hot_picture_list',
      cases: rowsOf(value).map((row) => ({
        url: route('/pages/web/case', { id: textOf(row.picture_id) }),
        image: textOf(row.picture_image),
        title: textOf(row.picture_title),
      })),
    }),
  ],
]

/** Reads a `block_list`. Kinds that are not known are left out. */
export const readBlocks = (list: unknown): Block[] =>
  rowsOf(list).flatMap((element) => readers.flatMap(([kind, read]) => (element[kind] ? [read(element[kind])] : [])))
