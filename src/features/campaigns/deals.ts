import { guestRequest, type Reply } from '@/common/app'
import { listOf, textOf, type Fields } from '@/common/fields'

/** A goods that is cheaper now, on a list by classes. */
interface Deal {
  id: string
  picture: string
  name: string
  campaign: string
  /** Before the price. */
  label: string
  price: string
  /** The last line: what it costs else, or how much less it is. */
  usualPrice: string
  cut: string
}

/** What the lists of two kinds of deals differ in. */
export interface DealKind {
  ask: (page: number, classId: string) => Promise<Reply<Deal[]>>
  emptyTitle: string
  button: string
  look: 'group' | 'discount'
}

const asker = (action: string, read: (row: Fields) => Omit<Deal, 'id' | 'name'>) => (page: number, classId: string) =>
  guestRequest(action, { gc_id: classId }, {
    method: 'GET',
    page,
    read: listOf('goods_list', (row): Deal => ({ id: textOf(row.goods_id), name: textOf(row.goods_name), ...read(row) })),
  })

export const groupBuys: DealKind = {
  ask: asker('pintuan/list', (row) => ({
    picture: textOf(row.goods_image_url),
    campaign: textOf(row.pintuan_name),
    label: `${textOf(row.min_num)}人拼`,
    price: textOf(row.pintuan_price),
    usualPrice: textOf(row.goods_price),
    cut: '',
  })),
  emptyTitle: '没有相关拼团商品',
  button: '去开团',
  look: 'group',
}

export const discounts: DealKind = {
  ask: asker('pintuan/xianshiList', (row) => ({
    picture: textOf(row.image_url_240),
    campaign: textOf(row.xianshi_title),
    label: '促销价',
    price: textOf(row.xianshi_price),
    usualPrice: '',
    cut: textOf(row.down_price),
  })),
  emptyTitle: '没有相关限时商品',
  button: '立即抢购',
  look: 'discount',
}
