import { memberRequest, type Reply } from '@/common/app'
import { fieldsOf, flagOf, rowsOf, textOf } from '@/common/fields'
import { hasArrived } from '@/features/orders/calls'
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
  isFiled: (orderId: string, lineId: string) => Promise<boolean | undefined>
  /** Sent along. */
  type?: 1 | 2
}

const lineForm = {
  load: (order_id: string, order_goods_id: string) =>
    memberRequest('member_refund/refund_form', { order_id, order_goods_id }, { method: 'GET', visible: false, read: readLineForm }),
  file: 'member_refund/refund_post',
  isFiled: (orderId: string, lineId: string) =>
    hasArrived('member_order', orderId, ({ goods_list }) => rowsOf(goods_list).some(({ rec_id, refund }) => textOf(rec_id) === lineId && flagOf(refund))),
}

export const formKinds = {
  refund: { ...lineForm, list: 'refund', amountHint: '请输入金额', type: 1 },
  return: { ...lineForm, list: 'return', amountHint: '退款金额不能超过可退金额', hasQuantity: true, type: 2 },
  order: {
    list: 'refund',
    load: (order_id) => memberRequest('member_refund/refund_all_form', { order_id }, { method: 'GET', visible: false, read: readOrderForm }),
    file: 'member_refund/refund_all_post',
    isFiled: (orderId) => hasArrived('member_order', orderId, ({ if_lock }) => !if_lock),
  },
} satisfies Record<string, FormKind>

export const refundCodes = (order_id: string, buyer_message: string): Promise<Reply> =>
  memberRequest('member_refund/vr_refund', { order_id, buyer_message }, { visible: false })

export const areCodesAsked = (orderId: string) => hasArrived('member_vr_order', orderId, ({ if_refund }) => if_refund)

interface ListKind {
  page: (page: number) => Promise<Reply<RefundRow[]>>
  /** One request. */
  detail: (id: string) => Promise<Reply<RefundDetail>>
  /** The route of its page. */
  route: string
}

export const listKinds = {
  refund: {
    page: (page) => memberRequest('member_refund/get_refund_list', {}, { method: 'GET', page, indicator: false, read: readRefunds }),
    detail: (refund_id) =>
      memberRequest('member_refund/get_refund_info', { refund_id }, { method: 'GET', visible: false, read: readDetail('refund') }),
    route: '/pages/my/refundinfo',
  },
  return: {
    page: (page) => memberRequest('member_return/get_return_list', {}, { method: 'GET', page, indicator: false, read: readReturns }),
    detail: (return_id) =>
      memberRequest('member_return/get_return_info', { return_id }, { method: 'GET', visible: false, read: readDetail('return_info') }),
    route: '/pages/my/returninfo',
  },
} satisfies Record<string, ListKind>

export type ListName = keyof typeof listKinds

export const delayTerms = (return_id: string): Promise<Reply<{ after: string; until: string }>> =>
  memberRequest(
    'member_return/delay_form',
    { return_id },
    {
      method: 'GET',
      read: (datas) => {
        const { return_delay, return_confirm } = fieldsOf(datas)
        return { after: textOf(return_delay), until: textOf(return_confirm) }
      },
    },
  )

export const delayReturn = (return_id: string): Promise<Reply> => memberRequest('member_return/delay_post', { return_id })
