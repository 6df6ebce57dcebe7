import { sellerRequest, unheard } from '@/common/app'
import { neededFields, textOf } from '@/common/fields'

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
