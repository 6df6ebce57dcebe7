import { fieldsOf, flagOf, listOf, neededFields, picturesOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { priceText } from '@/common/money'

/** What a buyer can ask back: one line of an order, or all of it. Amounts are texts in yuan. */
export type RefundForm = ReturnType<typeof readForm>

const readGoods = (row: Fields) => ({
  name: textOf(row.goods_name),
  picture: textOf(row.goods_img_360),
  specification: textOf(row.goods_spec),
})

const readLine = (row: Fields) => ({
  ...readGoods(row),
  /** Of the goods. */
  id: textOf(row.goods_id),
  price: priceText(textOf(row.goods_price)),
  quantity: textOf(row.goods_num),
})

const readForm = (datas: unknown, lines: Fields[], amount: (order: Fields) => unknown) => {
  const { order, gift_list, reason_list } = fieldsOf(datas)
  const { store_id, store_name } = fieldsOf(order)
  return {
    store: { id: textOf(store_id), name: textOf(store_name) },
    lines: lines.map(readLine),
    gifts: rowsOf(gift_list).map((gift) => `${textOf(gift.goods_name)} x ${textOf(gift.goods_num)}`),
    /** None where the reason is fixed. */
    reasons: rowsOf(reason_list).map((reason) => ({ id: textOf(reason.reason_id), text: textOf(reason.reason_info) })),
    /** The most that is paid back. It stands in a field that takes plain numbers only. */
    amount: textOf(amount(fieldsOf(order))).replaceAll(',', ''),
  }
}

export function readLineForm(datas: unknown) {
  const goods = neededFields(fieldsOf(datas).goods)
  return readForm(datas, [goods], () => goods.goods_pay_price)
}

export const readOrderForm = (datas: unknown) =>
  readForm(neededFields(datas), rowsOf(fieldsOf(datas).goods_list), (order) => order.allow_refund_amount)

/** A refund or return in the list. */
export type RefundRow = ReturnType<typeof readRow>

const readRow = (row: Fields, goods: Fields[], quantity: string) => ({
  id: textOf(row.refund_id),
  store: textOf(row.store_name),
  /** In the back end's words, as the time and the amount. */
  state: textOf(row.seller_state),
  goods: goods.map(readGoods),
  at: textOf(row.add_time),
  amount: priceText(textOf(row.refund_amount)),
  /** Of pieces that go back; none for a plain refund. */
  quantity,
  canDelay: flagOf(row.delay_state),
  canShip: flagOf(row.ship_state),
})

export const readRefunds = listOf('refund_list', (row) => readRow(row, rowsOf(row.goods_list), ''))

/** A return is about one goods, whose fields stand in the row itself. */
export const readReturns = listOf('return_list', (row) => readRow(row, [row], textOf(row.goods_num)))

/** Labels and values as the detail page shows them, in groups. */
export interface RefundDetail {
  groups: { title: string; rows: [label: string, value: string][] }[]
  pictures: string[]
}

/** `name`: where the request itself stands among the datas. */
export const readDetail = (name: 'refund' | 'return_info') => (datas: unknown): RefundDetail => {
  const all = fieldsOf(datas)
  const request = neededFields(all[name])
  const split = fieldsOf(all.detail_array)
  const group = (title: string, fields: Fields, labels: Record<string, string>) => ({
    title,
    rows: Object.entries(labels).map(([field, label]): [string, string] => [label, textOf(fields[field])]),
  })
  const groups = [
    group('我的退款申请', request, {
      refund_sn: '退款编号',
      reason_info: '退款原因',
      refund_amount: '退款金额',
      buyer_message: '退款说明',
    }),
    group('商家退款处理', request, { seller_state: '审核状态', seller_message: '商家备注' }),
    group('商城退款审核', request, { admin_state: '平台确认', admin_message: '平台备注' }),
  ]
  if (all.detail_array) {
    groups.push(
      group('商城退款审核', split, {
        refund_code: '支付方式',
        pay_amount: '在线退款金额',
        pd_amount: '预存款返还金额',
        rcb_amount: '充值卡返还金额',
      }),
    )
  }
  return { groups, pictures: picturesOf(all.pic_list) }
}
