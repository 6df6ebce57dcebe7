import { buyerSession, guestRequest, memberRequest, quiet, type Manner, type Reply } from '@/common/app'
import { fieldsOf, textOf } from '@/common/fields'
import { readStorage } from '@/platform/storage'
import { readGoods, type Delivery, type Goods } from './records'
import { keepLook } from './shopLooks'

/** The fields of a look at a goods, which is remembered. */
function look(id: number, fid: number) {
  keepLook(id, fid)
  return { goods_id: id, jfx_id: fid, userid: readStorage('userid') ?? '' }
}

const underway = new Map<string, Promise<Reply<Goods>>>()

/**
 * One variant of a goods. Page and purchase sheet ask for it at the same moment: one request answers both.
 * `indicator` is for who has nothing of its own to show that it waits.
 */
export function goodsDetail(id: number, fid: number, indicator = false): Promise<Reply<Goods>> {
  const fields = look(id, fid)
  const name = JSON.stringify([fields, buyerSession.key()])
  let request = underway.get(name)
  if (!request) {
    request = memberRequest('goods/goods_detail', fields, {
      method: 'GET',
      indicator,
      read: (datas) => ({ ...readGoods(datas), id }),
    }).finally(() => underway.delete(name))
    underway.set(name, request)
  }
  return request
}

/** Tells the back end that the member who has just signed in had found the goods in a micro-shop. */
export const creditShop = (id: number, fid: number) => memberRequest('goods/goods_detail', look(id, fid), { ...quiet, method: 'GET' })

/** The description: HTML from the store's editor. */
export const goodsBody = (id: number) =>
  guestRequest('goods/goods_body', { goods_id: id }, { method: 'GET', text: true, silent: true, read: textOf })

/** Stock and freight for a region. */
export const deliveryTo = (id: number, areaId: number | string, manner: Manner) =>
  guestRequest('goods/calc', { goods_id: id, area_id: areaId }, {
    ...manner,
    method: 'GET',
    read: (datas): Pick<Delivery, 'stockText' | 'freightText'> => {
      const { if_store_cn, content } = fieldsOf(datas)
      return { stockText: textOf(if_store_cn), freightText: textOf(content) }
    },
  })
