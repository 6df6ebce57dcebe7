import { allRows, findRow } from '@/common/allRows'
import { mapReply, memberRequest, quietList, unheard, type ListManner, type Reply } from '@/common/app'
import { fieldsOf, flagOf, rowsOf, textOf } from '@/common/fields'
import { toCents } from '@/common/money'
import { orderFields } from '@/features/orders/calls'
import { goodsOrders } from '@/features/orders/kinds'
import type { Order } from '@/features/orders/records'
import {
  readDetail, readLineForm, readOrderForm, readRefunds, readReturns, type RefundDetail, type RefundForm, type RefundRow,
} from './records'

/** What the pages that ask money back of an order don't share. */
export interface FormKind {
  /** Where the request is followed afterwards. */
  list: ListName
  amountHint?: string
  /** So many pieces go back. */
  hasQuantity?: boolean
  load: (orderId: string, lineId: string) => Promise<Reply<RefundForm>>
  /** The action that files it. */
  file: string
  /** All requests of this kind. */
  filed: () => Promise<Reply<RefundRow[]>>
  /** Sent along. */
  type?: 1 | 2
}

/** What is asked back: a line of an order, or all of it. */
interface Wish {
  orderId: string
  lineId: string
}

const allOf = (name: ListName) => allRows<RefundRow>((page) => listKinds[name].page(page, quietList))

/** What tells a request from the others: those that were there before, and what it is about. */
interface Mark {
  earlier: string[]
  goods: string[]
  amount: number
}
export const markRefund = async (kind: FormKind, { lines }: RefundForm, amount: string): Promise<Reply<Mark>> =>
  mapReply(await kind.filed(), (rows) => ({ earlier: rows.map(({ id }) => id), goods: lines.map(({ name }) => name), amount: toCents(amount) }))

/** A request doesn't say which order it is about, but the order no longer offers what has been asked for. */
async function isStillOffered({ orderId, lineId }: Wish): Promise<boolean | undefined> {
  const order = await orderFields('member_order', orderId)
  if (!order || !lineId) return order && Boolean(order.if_refund_cancel)
  return rowsOf(order.goods_list).some(({ rec_id, refund }) => textOf(rec_id) === lineId && flagOf(refund))
}

export async function isFiled(kind: FormKind, wish: Wish, { earlier, goods, amount }: Mark): Promise<boolean | undefined> {
  const [isOffered, now] = await Promise.all([isStillOffered(wish), kind.filed()])
  if (isOffered === undefined || !now.ok) return undefined
  const isFound = now.datas.some(
    (row) => !earlier.includes(row.id) && toCents(row.amount) === amount && goods.every((name) => row.goods.some((one) => one.name === name)),
  )
  // Both have to say the same: the request may be another order's, and an order may be closed to it for another reason.
  return isFound === isOffered ? undefined : isFound
}

const lineForm = {
  load: (order_id: string, order_goods_id: string) =>
    memberRequest('member_refund/refund_form', { order_id, order_goods_id }, { method: 'GET', silent: true, read: readLineForm }),
  file: 'member_refund/refund_post',
}

export const formKinds = {
  refund: { ...lineForm, list: 'refund', amountHint: '请输入金额', type: 1, filed: () => allOf('refund') },
  return: { ...lineForm, list: 'return', amountHint: '退款金额不能超过可退金额', hasQuantity: true, type: 2, filed: () => allOf('return') },
  order: {
    list: 'refund',
    load: (order_id) => memberRequest('member_refund/refund_all_form', { order_id }, { method: 'GET', silent: true, read: readOrderForm }),
    file: 'member_refund/refund_all_post',
    filed: () => allOf('refund'),
  },
} satisfies Record<string, FormKind>

export const refundCodes = (order_id: string, buyer_message: string): Promise<Reply> =>
  memberRequest('member_refund/vr_refund', { order_id, buyer_message }, unheard)

export async function areCodesAsked(orderId: string): Promise<boolean | undefined> {
  const order = await orderFields('member_vr_order', orderId)
  return order && rowsOf(order.code_list).some(({ refund_lock }) => textOf(refund_lock) === '1')
}

interface ListKind {
  page: (page: number, manner?: ListManner) => Promise<Reply<RefundRow[]>>
  /** One request. */
  detail: (id: string) => Promise<Reply<RefundDetail>>
  /** The route of its page. */
  route: string
}

export const listKinds = {
  refund: {
    page: (page: number, manner?: ListManner) => memberRequest('member_refund/get_refund_list', {}, { method: 'GET', page, ...manner, read: readRefunds }),
    detail: (refund_id) =>
      memberRequest('member_refund/get_refund_info', { refund_id }, { method: 'GET', silent: true, read: readDetail('refund') }),
    route: '/pages/my/refundinfo',
  },
  return: {
    page: (page: number, manner?: ListManner) => memberRequest('member_return/get_return_list', {}, { method: 'GET', page, ...manner, read: readReturns }),
    detail: (return_id) =>
      memberRequest('member_return/get_return_info', { return_id }, { method: 'GET', silent: true, read: readDetail('return_info') }),
    route: '/pages/my/returninfo',
  },
} satisfies Record<string, ListKind>

export type ListName = keyof typeof listKinds

export const delayTerms = (return_id: string): Promise<Reply<{ after: string; until: string }>> =>
  memberRequest(
    'member_return/delay_form',
    { return_id },
    {
      indicator: true,
      method: 'GET',
      read: (datas) => {
        const { return_delay, return_confirm } = fieldsOf(datas)
        return { after: textOf(return_delay), until: textOf(return_confirm) }
      },
    },
  )

export const delayReturn = (return_id: string): Promise<Reply> => memberRequest('member_return/delay_post', { return_id }, { indicator: true })

/** The order that a return is about. It doesn't say: the one under refund in which this store sold these goods. */
export async function orderOfReturn(id: string): Promise<string | undefined> {
  const request = await findRow((page) => listKinds.return.page(page, quietList), (row) => row.id === id)
  const isMeant = ({ isLocked, store, lines }: Order) =>
    isLocked && store.name === request?.store && lines.some(({ name }) => name === request.goods[0]?.name)
  const group = request && (await findRow((page) => goodsOrders.page(page, '', quietList), ({ orders }) => orders.some(isMeant)))
  return group?.orders.find(isMeant)?.id
}
