import { mapReply, quiet, sellerRequest, unheard, type Manner, type Reply } from '@/common/app'
import { fieldsOf, listOf, neededFields, rowsOf, textOf } from '@/common/fields'
import { lacksRow } from '@/common/allRows'
import { newRow } from '@/common/newRow'
import { goodsFields, readGoods, readOwn, readPictures, type GoodsDraft, type OwnGoods } from './records'

/** "" on sale, "offline" in the warehouse, "lockup" banned, "wait_verify" waiting for the platform. */
export const ownGoodsPage = (page: number, goods_type: string, manner: Manner & { pageSize?: number } = {}) =>
  sellerRequest('seller_goods/goods_list', { goods_type }, { page, ...manner, read: listOf('goods_list', readOwn) })

/** Whether no list of the store has it any more. */
export async function isDeleted(id: string): Promise<boolean | undefined> {
  for (const state of ['', 'offline', 'lockup', 'wait_verify']) {
    const isGone = await lacksRow((page) => ownGoodsPage(page, state, { ...quiet, pageSize: 100 }), (goods) => goods.id === id)
    if (!isGone) return isGone
  }
  return true
}

export type GoodsMove = 'goods_show' | 'goods_unshow' | 'goods_drop'
export const moveGoods = (move: GoodsMove, id: string) => sellerRequest(`seller_goods/${move}`, { commonids: id }, unheard)

const ask = <Data>(action: string, id: string, read: (datas: unknown) => Data) =>
  sellerRequest(`seller_goods/${action}`, { goods_commonid: id }, { read })

/** As the list's `state`; empty where the back end doesn't tell. */
export const goodsState = (id: string) => ask('goods_info', id, (datas) => textOf(neededFields(fieldsOf(datas).goodscommon_info).goods_state))

/** A goods with its pictures, as its form has them: without either of both there is nothing to change. */
export async function goodsToEdit(id: string): Promise<Reply<GoodsDraft>> {
  const [goods, pictures] = await Promise.all([ask('goods_info', id, readGoods), ask('goods_image_info', id, readPictures)])
  return pictures.ok ? mapReply(goods, (draft) => ({ ...draft, pictures: pictures.datas })) : goods.ok ? pictures : goods
}

export const saveGoods = (draft: GoodsDraft, id?: string) =>
  sellerRequest(id ? 'seller_goods/goods_edit' : 'seller_goods/goods_add', { ...goodsFields(draft), commonid: id }, unheard)

/** A page of each list into which a new one may have gone. */
async function allLists(page: number): Promise<Reply<OwnGoods[]>> {
  const replies = await Promise.all(['', 'offline', 'wait_verify'].map((state) => ownGoodsPage(page, state, { ...quiet, pageSize: 100 })))
  const rows = replies.flatMap((reply) => (reply.ok ? reply.datas : []))
  return mapReply(replies.find(({ ok }) => !ok) ?? replies.find(({ hasmore }) => hasmore) ?? replies[0]!, () => rows)
}

/** How the deed of a new goods tells that it is there. */
export const newGoods = ({ texts }: GoodsDraft) => newRow(allLists, ({ name }) => name.trim() === texts.g_name.trim())

/** A class of the shop, below which others may stand. */
export interface GoodsClass {
  id: string
  name: string
}

/** Below `id`, which stands on level `depth`; "0" for the top classes. */
export const classesBelow = (id: string, depth: number) =>
  sellerRequest('seller_goods_class/class_list', { gc_id: id, deep: depth, client: 'mobile' }, {
    read(datas) {
      const { class_list } = fieldsOf(datas)
      if (!class_list) throw new Error('The reply holds no classes.')
      return rowsOf(class_list).map((row): GoodsClass => ({ id: textOf(row.gc_id), name: textOf(row.gc_name) }))
    },
  })
