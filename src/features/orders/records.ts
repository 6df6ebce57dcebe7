import { fieldsOf, isGiven, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'

interface OrderLine {
  name: string
  picture: string
  specification: string
  price: string
  quantity: number
}

/** An order as the lists show it. Amounts are texts in yuan, the state is in the back end's words. */
export interface Order {
  id: string
  number: string
  store: { id: string; name: string }
  state: string
  lines: OrderLine[]
  gifts: string[]
  total: string
  /** Empty for what is not sent. */
  freight: string
}

/** Orders that were placed together are paid together. */
export interface OrderGroup {
  payNumber: string
  /** Still to pay; empty when nothing is. */
  due: string
  orders: Order[]
}

const readLine = (row: Fields): OrderLine => ({
  name: textOf(row.goods_name),
  picture: textOf(row.goods_image_url),
  specification: textOf(row.goods_spec),
  price: textOf(row.goods_price),
  quantity: numberOf(row.goods_num),
})

const readHead = (row: Fields) => ({
  id: textOf(row.order_id),
  number: textOf(row.order_sn),
  store: { id: textOf(row.store_id), name: textOf(row.store_name) },
})

const readOrder = (row: Fields): Order => ({
  ...readHead(row),
  state: textOf(row.state_desc),
  lines: rowsOf(row.extend_order_goods).map(readLine),
  gifts: rowsOf(row.zengpin_list).map((gift) => textOf(gift.goods_name)),
  total: textOf(row.goods_amount),
  freight: textOf(row.shipping_fee),
})

export const readGroups = (datas: unknown): OrderGroup[] =>
  rowsOf(fieldsOf(datas).order_group_list).map((row) => ({
    payNumber: textOf(row.pay_sn),
    due: isGiven(row.pay_amount) ? textOf(row.pay_amount) : '',
    orders: rowsOf(row.order_list).map(readOrder),
  }))

/** An order of redeem codes has one goods and is paid by its own number. */
export const readRedeemOrders = (datas: unknown): OrderGroup[] =>
  rowsOf(fieldsOf(datas).order_list).map((row) => ({
    payNumber: textOf(row.order_sn),
    due: isGiven(row.if_pay) ? textOf(row.order_amount) : '',
    orders: [
      { ...readHead(row), state: textOf(row.order_state_text), lines: [readLine(row)], gifts: [], total: textOf(row.order_amount), freight: '' },
    ],
  }))
