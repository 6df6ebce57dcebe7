import type { FormFields } from '@/common/app'
import { fieldsOf, flagOf, neededFields, rowsOf, textOf, type Fields } from '@/common/fields'
import { readTyped } from '@/common/typedNumber'
import type { StoredPicture } from '@/components/form/PictureField.vue'

/** A goods as its store lists it. */
export type OwnGoods = ReturnType<typeof readOwn>

export const readOwn = (row: Fields) => ({
  id: textOf(row.goods_commonid),
  /** By which buyers open it. */
  pageId: textOf(row.goods_id),
  name: textOf(row.goods_name),
  picture: textOf(row.goods_image),
  price: textOf(row.goods_price),
  stock: textOf(row.goods_storage_sum),
  addedAt: textOf(row.goods_addtime),
  /** "1" on sale, "0" in the warehouse; the store can't move any other. */
  state: textOf(row.goods_state),
})

/** What is typed of a goods: the form sends it under the first names, the back end tells it under the second. */
const textNames = {
  g_name: 'goods_name',
  g_jingle: 'goods_jingle',
  g_price: 'goods_price',
  g_marketprice: 'goods_marketprice',
  g_costprice: 'goods_costprice',
  g_discount: 'goods_discount',
  g_storage: 'g_storage',
  g_alarm: 'goods_storage_alarm',
  g_serial: 'goods_serial',
  g_barcode: 'goods_barcode',
  g_body: 'goods_body',
  g_freight: 'goods_freight',
}
type TextName = keyof typeof textNames
const words: TextName[] = ['g_name', 'g_jingle', 'g_serial', 'g_barcode', 'g_body']

const textsBy = (text: (name: TextName) => string) =>
  Object.fromEntries(Object.keys(textNames).map((name) => [name, text(name as TextName)])) as Record<TextName, string>

export interface GoodsDraft {
  texts: Record<TextName, string>
  /** The deepest class that was chosen, and the way there: "苗木花卉>乔木>桂花". */
  goodsClass: { id: string; path: string }
  /** The first is the main one. */
  pictures: StoredPicture[]
  /** False while the back end refuses to tell them: then they stay as they are. */
  arePicturesKnown: boolean
  isOnSale: boolean
  isRecommended: boolean
  /** What the back end wants to be told of every goods, though this form doesn't ask for it. */
  unseen: FormFields
}

const unseen: FormFields = {
  goods_sel_type: 'single',
  starttime: '2017-03-27',
  starttime_H: '00',
  starttime_i: '05',
  ...Object.fromEntries(['attr', 'custom', 'transport_title', 'sgcate_id', 'type_id', 'b_name'].map((name) => [name, ''])),
  ...Object.fromEntries(
    ['province_id', 'city_id', 'freight', 'plate_top', 'plate_bottom', 'g_vat', 'is_gv', 'g_vlimit', 'g_vinvalidrefund', 'sup_id', 'b_id'].map((name) => [name, '0']),
  ),
}

/** Records name these fields as forms do, or in their own way. */
const recordName = (name: string) => name.replace(/^b_/, 'brand_').replace(/^g_/, 'goods_')

/** An edit leaves them as they are. */
const unseenOf = (goods: Fields): FormFields =>
  Object.fromEntries(Object.entries(unseen).map(([name, usual]) => [name, textOf(goods[name]) || textOf(goods[recordName(name)]) || usual]))

export const blankGoods = (): GoodsDraft => ({
  texts: textsBy((name) => (words.includes(name) ? '' : '0')),
  goodsClass: { id: '', path: '' },
  pictures: [],
  arePicturesKnown: true,
  isOnSale: true,
  isRecommended: false,
  unseen,
})

/** Nothing while it stands in neither place, or that isn't told. */
export const isOnSaleBy = (state: unknown) => new Map([['0', false], ['1', true]]).get(textOf(state))

export function readGoods(datas: unknown): Omit<GoodsDraft, 'pictures' | 'arePicturesKnown' | 'isOnSale'> & { isOnSale?: boolean } {
  const goods = neededFields(fieldsOf(datas).goodscommon_info)
  return {
    texts: textsBy((name) => {
      const text = textOf(goods[textNames[name]])
      // "1,280.00" would be no price to the form that sends it back.
      return words.includes(name) ? text : (readTyped(text) ?? text)
    }),
    goodsClass: { id: textOf(goods.gc_id), path: textOf(goods.gc_name).replaceAll('&amp;gt;', '>').replaceAll('&gt;', '>') },
    isOnSale: isOnSaleBy(goods.goods_state),
    isRecommended: flagOf(goods.g_commend ?? goods.goods_commend),
    unseen: unseenOf(goods),
  }
}

export const readPictures = (datas: unknown): StoredPicture[] =>
  rowsOf(rowsOf(fieldsOf(datas).image_list)[0]?.images).map((row) => ({ name: textOf(row.goods_image), url: textOf(row.goods_image_url) }))

export const goodsFields = ({ texts, goodsClass, pictures, arePicturesKnown, isOnSale, isRecommended, unseen }: GoodsDraft): FormFields => ({
  cate_id: goodsClass.id,
  cate_name: goodsClass.path,
  ...texts,
  m_body: texts.g_body,
  g_state: Number(isOnSale),
  g_commend: Number(isRecommended),
  ...((arePicturesKnown || pictures.length > 0) && { image_path: pictures[0]?.name, image_all: pictures.map(({ name }) => name).join(',') }),
  ...unseen,
})

/** They follow from other fields, or no form changes them: the back end may write them in its own way. */
const uncompared = ['cate_name', 'g_discount', ...Object.keys(unseen)]

/** Whether the back end has what was sent; nothing where only that differs which it may not tell. Numbers may be written otherwise. */
export function isSameGoods(sent: GoodsDraft, stored: GoodsDraft): boolean | undefined {
  const now = goodsFields(stored)
  const isKept = (name: string, value: unknown) =>
    String(value).trim() === String(now[name]).trim() || (!(words as string[]).includes(name) && Number(value) === Number(now[name]))
  const changed = Object.entries(goodsFields(sent)).flatMap(([name, value]) => (uncompared.includes(name) || isKept(name, value) ? [] : name))
  if (!changed.length) return true
  return changed.every((name) => name === 'g_commend' || now[name] === undefined) ? undefined : false
}
