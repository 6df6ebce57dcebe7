import { memberRequest, quietList, unheard, type FormFields, type ListManner } from '@/common/app'
import { flagOf, listOf, numberOf, textOf, type Fields } from '@/common/fields'
import { findRow } from '@/common/allRows'
import { looseEqual } from '@/common/looseEqual'

const goodsOf = (row: Fields) => ({
  id: numberOf(row.goods_id),
  name: textOf(row.goods_name),
  price: textOf(row.goods_price),
  picture: textOf(row.goods_image_url),
})
export type PromotedGoods = ReturnType<typeof goodsOf>

const readLibraryGoods = (row: Fields) => ({
  ...goodsOf(row),
  /** One for all variants. */
  commonId: textOf(row.goods_commonid),
  sold: textOf(row.sale_count),
  rate: textOf(row.jfx_commis_rate),
  commission: textOf(row.jfx_commis_amount),
})
export type LibraryGoods = ReturnType<typeof readLibraryGoods>

const readShopGoods = (row: Fields) => ({
  ...goodsOf(row),
  /** What the shop knows it by. */
  fid: numberOf(row.jfx_id),
  owner: textOf(row.member_id),
  isRecommended: flagOf(row.jfx_goods_up),
})
export type ShopGoods = ReturnType<typeof readShopGoods>

const page = <Row>(action: string, number: number, read: (row: Fields) => Row, fields: FormFields = {}, manner: ListManner = {}) =>
  memberRequest(action, fields, { ...manner, method: 'GET', page: number, read: listOf('goods_list', read) })

/** What promoters can put into their shops. */
export const libraryPage = (number: number, filter: FormFields) => page('member_distri/search', number, readLibraryGoods, filter)

export const ownGoodsPage = (number: number, manner?: ListManner) => page('member_distri/jfx_goods', number, readShopGoods, {}, manner)

export const addToShop = ({ commonId }: LibraryGoods) =>
  memberRequest('member_distri/jfx_add_goods', { id: commonId }, {
    ...unheard,
    read(datas) {
      if (!looseEqual(datas, 1)) throw new Error('It has not been added')
    },
  })

/** The row by which a shop has a goods now: null when there is none, nothing while that can't be told. */
export const shopGoodsNow = (isMeant: (goods: ShopGoods) => boolean) => findRow((number) => ownGoodsPage(number, quietList), isMeant)

/** Recommends the goods in the shop, or takes that back. */
export async function setRecommended({ fid }: ShopGoods, wanted: boolean) {
  const turn = () => memberRequest('member_distri/recommentd_goods', { jfx_id: fid }, { ...unheard, read: flagOf })
  const reply = await turn()
  // Another page or phone had turned it already.
  return reply.ok && reply.datas !== wanted ? turn() : reply
}

export const removeFromShop = ({ fid }: ShopGoods) => memberRequest('member_distri/drop_goods', { jfx_id: fid }, unheard)
