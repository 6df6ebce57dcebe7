import { sellerRequest, unheard } from '@/common/app'
import { fieldsOf, neededFields, rowsOf, textOf } from '@/common/fields'
import { readCodeOrder, readCodeOrderRow } from './records'

export const codeOrders = (page: number, state_type: string) =>
  sellerRequest('seller_vr_order/order_list', { state_type }, { page, read: (datas) => rowsOf(fieldsOf(datas).order_list).map(readCodeOrderRow) })

export const codeOrder = (order_id: string) =>
  sellerRequest('seller_vr_order/order_info', { order_id }, { method: 'GET', read: readCodeOrder })

/** The cancelling of orders of redeem codes, for `useOrderCancelling`. */
export const codesCancelling = {
  action: 'seller_vr_order/order_cancel',
  async isCancelled(order_id: string): Promise<boolean | undefined> {
    const reply = await sellerRequest('seller_vr_order/order_info', { order_id }, { method: 'GET', silent: true, read: neededFields })
    return reply.ok ? !reply.datas.if_cancel && !reply.datas.payment_time : undefined
  },
}

/** An order whose code has just been used. */
export interface CheckedCode {
  code: string
  number: string
  message: string
  goods: { name: string; picture: string; specification: string }
}

/** Uses the code: afterwards its buyer has had what he paid for. */
export const checkCode = (code: string) =>
  sellerRequest('seller_vr_order/exchange', { vr_code: code }, {
    ...unheard,
    read(datas): CheckedCode {
      const { order_sn, buyer_msg, goods_name, img_240, goods_spec } = neededFields(datas)
      return {
        code,
        number: textOf(order_sn),
        message: textOf(buyer_msg),
        goods: { name: textOf(goods_name), picture: textOf(img_240), specification: textOf(goods_spec) },
      }
    },
  })
