import { mapReply, quiet, quietList, sellerRequest, unheard, type ListManner, type Reply } from '@/common/app'
import { fieldsOf, listOf, rowsOf, textOf } from '@/common/fields'
import { findRow } from '@/common/allRows'
import { newRow } from '@/common/newRow'
import { soon } from '@/common/soon'
import { goodsFields, isOnSaleBy, isSameGoods, readGoods, readOwn, readPictures, type GoodsDraft, type OwnGoods } from './records'

/** "" on sale, "offline" in the warehouse, "lockup" banned, "wait_verify" waiting for the platform. */
export const ownGoodsPage = (page: number, goods_type: string, manner: ListManner = {}) =>
  sellerRequest('seller_goods/goods_list', { goods_type }, { page, ...manner, read: listOf('goods_list', readOwn) })

/** How the store's lists have it now; null when none of them does. The warehouse is the shorter one of the two usual places. */
export async function ownGoods(id: string, lists = ['offline', '', 'lockup', 'wait_verify']): Promise<OwnGoods | null | undefined> {
  for (const state of lists) {
    const goods = await findRow((page) => ownGoodsPage(page, state, quietList), (goods) => goods.id === id)
    if (goods !== null) return goods
  }
  return null
}

export type GoodsMove = 'goods_show' | 'goods_unshow' | 'goods_drop'
export const moveGoods = (move: GoodsMove, id: string) => sellerRequest(`seller_goods/${move}`, { commonids: id }, unheard)

const ask = <Data>(action: string, id: string, read: (datas: unknown) => Data) =>
  sellerRequest(`seller_goods/${action}`, { goods_commonid: id }, { ...quiet, read })

/**
 * A goods with its pictures, as its form has them. Its record may not tell whether it is on sale: then the `state` of the list it
 * was opened from counts, and whenever it is loaded again how the lists have it now. What can't be learnt stays as `before`.
 */
export async function goodsToEdit(id: string, state?: string, before?: GoodsDraft): Promise<Reply<GoodsDraft>> {
  const [goods, pictures, listed] = await Promise.all([
    ask('goods_info', id, readGoods),
    ask('goods_image_info', id, readPictures),
    // A form that is to be sent waits a little longer than this for all of it. What was on sale still is unless the warehouse has it.
    before && soon(ownGoods(id, before.isOnSale ? ['offline'] : undefined), 1500),
  ])
  if (goods.ok && pictures.outcome !== 'refused' && !pictures.ok) return pictures
  return mapReply(goods, (draft) => ({
    ...draft,
    // Who corrects a word doesn't mean to put it on sale.
    isOnSale: draft.isOnSale ?? isOnSaleBy(listed?.state) ?? before?.isOnSale ?? state !== '0',
    pictures: pictures.ok ? pictures.datas : (before?.pictures ?? []),
    arePicturesKnown: pictures.ok || Boolean(before?.arePicturesKnown),
  }))
}

/** Whether an edit has arrived; nothing where the back end doesn't tell all of it. */
export async function isEdited(id: string, sent: GoodsDraft): Promise<boolean | undefined> {
  const [now, listed] = await Promise.all([goodsToEdit(id), ownGoods(id)])
  if (!now.ok || !listed) return undefined
  // While the platform looks at it, it stands in neither place.
  return isSameGoods(sent, { ...now.datas, isOnSale: isOnSaleBy(listed.state) ?? sent.isOnSale })
}

export const saveGoods = (draft: GoodsDraft, id?: string) =>
  sellerRequest(id ? 'seller_goods/goods_edit' : 'seller_goods/goods_add', { ...goodsFields(draft), commonid: id }, unheard)

/** A page of each list into which a new one may have gone. */
async function allLists(page: number): Promise<Reply<OwnGoods[]>> {
  const replies = await Promise.all(['', 'offline', 'wait_verify'].map((state) => ownGoodsPage(page, state, quietList)))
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
