import { memberRequest } from '@/common/app'
import { fieldsOf, isGiven, rowsOf, textOf, type Fields } from '@/common/fields'

/** What a promoter earns by one line of an order. Amounts, rates and times are in the back end's words. */
export type Earning = ReturnType<typeof readEarning>

type Figure = [label: string, field: string]

export interface EarningKind {
  /** What the rows are, in words. */
  what: string
  action: string
  /** Orders say when they were placed, settlements when they were paid. */
  of: 'order' | 'bill'
  figures: Figure[]
  amount: string
  time: Figure
  emptyTitle: string
  /** The list can be narrowed to one buyer. */
  byBuyer?: boolean
  hint?: string
}

const rebate: Figure[] = [['佣金比例', 'invite_commis_rate'], ['当前系数', 'invite_rate']]

export const kinds = {
  rebateOrders: {
    what: '订单',
    action: 'member_distri/invite_order',
    of: 'order',
    figures: [['支付金额', 'goods_pay_price'], ...rebate, ['总体系数', 'invite_all_rate']],
    amount: 'invite_pay_amount',
    time: ['下单时间:', 'add_time_txt'],
    emptyTitle: '您还没有返利订单',
    byBuyer: true,
  },
  rebateBills: {
    what: '结算',
    action: 'member_distri/invite_bill',
    of: 'bill',
    figures: [['支付金额', 'pay_goods_amount'], ['退款金额', 'refund_amount'], ...rebate, ['总系数', 'invite_all_rate']],
    amount: 'invite_pay_amount',
    time: ['已结时间:', 'invite_pay_time'],
    emptyTitle: '您还没有返利订单',
    byBuyer: true,
    hint: '返利佣金=支付金额*佣金比例/当前系数*当前系数',
  },
  shopOrders: {
    what: '订单',
    action: 'member_distri/jfx_order',
    of: 'order',
    figures: [['支付金额', 'goods_pay_price'], ['商品价格', 'goods_price'], ['佣金比例', 'jfx_commis_rate']],
    amount: 'jfx_commis_amount',
    time: ['下单时间:', 'add_time_txt'],
    emptyTitle: '您还没有返利订单',
  },
  shopBills: {
    what: '结算',
    action: 'member_distri/jfx_bill',
    of: 'bill',
    figures: [['支付金额', 'pay_goods_amount'], ['退款金额', 'refund_amount'], ['佣金比例', 'jfx_commis_rate']],
    amount: 'jfx_pay_amount',
    time: ['已结时间:', 'jfx_pay_time'],
    emptyTitle: '您还没有小店结算订单',
  },
} satisfies Record<string, EarningKind>

const readEarning = ({ of, figures, amount, time: [label, time], byBuyer }: EarningKind, row: Fields, id: string) => ({
  id,
  number: textOf(row.order_sn),
  state: textOf(row[`${of}_state_txt`]),
  picture: textOf(row.goods_image_url),
  goods: textOf(row.goods_name) + (of === 'order' ? ` x${textOf(row.goods_num)}` : ''),
  /** Whom the promoter has brought, or who has bought in his shop. */
  buyer: { id: textOf(row.buyer_id), name: byBuyer || of === 'order' ? textOf(row.buyer_name) : '', level: textOf(row.invite_id) },
  figures: figures.map(([name, field]) => [name, textOf(row[field]) + (field.endsWith('commis_rate') ? '%' : '')]),
  amount: textOf(row[amount]),
  time: isGiven(row[time]) ? label + textOf(row[time]) : '',
})

export const earningsPage = (kind: EarningKind, page: number, buyer: string) =>
  memberRequest(kind.action, kind.byBuyer ? { buyer_id: buyer } : {}, {
    method: 'GET',
    page,
    read: (datas) => rowsOf(fieldsOf(datas)[`${kind.of}_list`]).map((row, place) => readEarning(kind, row, `${page}-${place}`)),
  })
