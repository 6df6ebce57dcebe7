import { actionPath, buyerSession, memberRequest, zebopt, type Reply } from '@/common/app'
import { fieldsOf, readDatas, rowsOf, textOf } from '@/common/fields'
import { readStorage } from '@/platform/storage'
import { readBranch, readGoods, readOutlet, readVoucher, type Delivery, type Goods } from './records'

const underway = new Map<string, Promise<Reply<Goods>>>()

/**
 * One variant of a goods. Page and purchase sheet ask for it at the same moment: one request answers both.
 * `indicator` is for who has nothing of its own to show that it waits.
 */
export function goodsDetail(id: number, fid: number, indicator = false): Promise<Reply<Goods>> {
  const data = { goods_id: id, key: buyerSession.key() ?? '', jfx_id: fid, userid: readStorage('userid') ?? '' }
  const name = JSON.stringify(data)
  let request = underway.get(name)
  if (!request) {
    request = zebopt({ url: actionPath('goods/goods_detail'), data, indicator })
      .then((reply) => readDatas(reply, (datas) => ({ ...readGoods(datas), id })))
      .finally(() => underway.delete(name))
    underway.set(name, request)
  }
  return request
}

/** The description: HTML from the store's editor. */
export const goodsBody = (id: number) =>
  zebopt<string>({ url: actionPath('goods/goods_body'), data: { goods_id: id }, dataType: 'text', visible: false })

/** Stock and freight for a region. */
export async function deliveryTo(id: number, areaId: number | string): Promise<Reply<Pick<Delivery, 'stockText' | 'freightText'>>> {
  const reply = await zebopt({ url: actionPath('goods/calc'), data: { goods_id: id, area_id: areaId } })
  return readDatas(reply, (datas) => {
    const { if_store_cn, content } = fieldsOf(datas)
    return { stockText: textOf(if_store_cn), freightText: textOf(content) }
  })
}

/** The store's branches that redeem codes. */
export async function storeBranches(storeId: number) {
  const reply = await zebopt({ url: actionPath('goods/store_o2o_addr'), data: { store_id: storeId }, visible: false })
  return readDatas(reply, (datas) => rowsOf(fieldsOf(datas).addr_list).map(readBranch))
}

/** The outlets where the goods can be picked up. */
export async function goodsOutlets(id: number) {
  const reply = await zebopt({ url: actionPath('goods/store_chain_addr'), data: { goods_id: id }, visible: false })
  return readDatas(reply, (datas) => rowsOf(fieldsOf(datas).addr_list).map(readOutlet))
}

export async function freeVouchers(storeId: number) {
  const reply = await zebopt({ url: actionPath('voucher/voucher_tpl_list'), method: 'POST', data: { store_id: storeId, gettype: 'free' } })
  return readDatas(reply, (datas) => rowsOf(fieldsOf(datas).voucher_list).map(readVoucher))
}

export const claimVoucher = (id: string) => memberRequest('member_voucher/voucher_freeex', { tid: id })

export const keepFavourite = (id: number) => memberRequest('member_favorites/favorites_add', { goods_id: id })

export const dropFavourite = (id: number) => memberRequest('member_favorites/favorites_del', { fav_id: id })

/** A picture as a data address, which a canvas may draw and still be exported. */
export const pictureData = (url: string) =>
  zebopt<string>({ url: actionPath('index/base64EncodeImage'), data: { img: url }, visible: false })
