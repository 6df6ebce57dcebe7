import { fieldsOf, flagOf, isGiven, listOf, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { priceText } from '@/common/money'
import { allowedActions, goodsActions, redeemActions, type OrderAction } from './actions'

export type OrderLine = ReturnType<typeof readLine>

type OrderHead = ReturnType<typeof readHead>

/** An order as the lists show it. Amounts are texts in yuan. */
export type Order = ReturnType<typeof readOrder>

/** Orders that were placed together are paid together. */
export interface OrderGroup {
  payNumber: string
  /** Still to pay; empty when nothing is. */
  due: string
  orders: Order[]
}

/** A title and what stands under it, or a label and what stands behind it. */
type Note = [title: string, text: string]

/** A sum below an order's goods, or what it is made of. */
export type Total = [label: string, ...texts: string[]]

export type GoodsOrder = NonNullable<ReturnType<typeof readWholeOrder>>

export interface RedeemCode {
  code: string
  /** The address of its QR code. */
  picture: string
  isUsable: boolean
  /** What is said of it; a code that is being refunded can be void as well. */
  states: ('valid' | 'refunding' | 'void')[]
}

const readLine = (row: Fields) => ({
  /** Of the line itself, for refunds and reviews. */
  id: textOf(row.rec_id),
  goodsId: textOf(row.goods_id),
  name: textOf(row.goods_name),
  picture: textOf(row.goods_image_url) || textOf(row.image_url) || textOf(row.image_240_url),
  specification: textOf(row.goods_spec),
  price: priceText(textOf(row.goods_price)),
  quantity: Math.trunc(numberOf(row.goods_num)),
  /** A refund or return of this line can be asked for. */
  canRefund: flagOf(row.refund),
})

const readHead = (row: Fields, place: 'list' | 'detail', actions: OrderAction[]) => ({
  id: textOf(row.order_id),
  number: textOf(row.order_sn),
  store: { id: textOf(row.store_id), name: textOf(row.store_name) },
  /** In the back end's words. */
  state: textOf(row.state_desc),
  lines: rowsOf((place === 'list' && row.extend_order_goods) || row.goods_list).map(readLine),
  gifts: rowsOf(row.zengpin_list).map((gift) => textOf(gift.goods_name)),
  actions: allowedActions(row, actions, place),
  /** A refund or return is under way. */
  isLocked: Boolean(row.if_lock),
})

/** An order of redeem codes has one goods. */
const redeemOrder = (row: Fields, place: 'list' | 'detail'): OrderHead => ({
  ...readHead(row, place, redeemActions),
  state: textOf(place === 'list' ? row.order_state_text : row.state_desc),
  lines: [readLine(row)],
  gifts: [],
})

/** An order in a list, with those of the actions that it allows. */
export const readOrder = (row: Fields, actions: OrderAction[]) => {
  const head = readHead(row, 'list', actions)
  return {
    ...head,
    /** How much was bought, in words; empty where it goes without saying. */
    pieces: `共${head.lines.reduce((sum, { quantity }) => sum + quantity, 0)}件商品`,
    total: priceText(textOf(row.goods_amount)),
    /** Empty for what is not sent. */
    freight: priceText(textOf(row.shipping_fee)),
  }
}

export const readGroups = listOf('order_group_list', (row): OrderGroup => ({
  payNumber: textOf(row.pay_sn),
  due: priceText(textOf(row.pay_amount || '')),
  orders: rowsOf(row.order_list).map((order) => readOrder(order, goodsActions)),
}))

/** An order of redeem codes is paid by its own number. */
export const readRedeemOrders = listOf('order_list', (row): OrderGroup => ({
  payNumber: textOf(row.order_sn),
  due: row.if_pay ? priceText(textOf(row.order_amount)) : '',
  orders: [{ ...redeemOrder(row, 'list'), pieces: '', total: priceText(textOf(row.order_amount)), freight: '' }],
}))

const given = (notes: Note[]): Note[] => notes.filter(([, text]) => text)

const timesOf = (row: Fields): Note[] =>
  given([
    ['订单编号：', textOf(row.order_sn)],
    ['创建时间：', textOf(row.add_time)],
    ['付款时间：', textOf(row.payment_time)],
    ['发货时间：', textOf(row.shipping_time)],
    ['完成时间：', textOf(row.finnshed_time)],
  ])

function groupBuyOf(row: Fields) {
  const { log_id, buyer_id, pay_time } = fieldsOf(row.pintuan_info)
  return numberOf(row.order_type) === 4 && numberOf(pay_time) > 0 ? { pid: textOf(log_id), bid: textOf(buyer_id) } : undefined
}

/** Nothing when the reply names no order. */
export const readGoodsOrder = (datas: unknown) => readWholeOrder(fieldsOf(fieldsOf(datas).order_info), goodsActions)

/** The record behind an order's own page, the buyer's or the seller's. */
export function readWholeOrder(row: Fields, actions: OrderAction[]) {
  if (!row.order_id) return undefined
  return {
    ...readHead(row, 'detail', actions),
    tip: textOf(row.order_tips),
    isSent: Boolean(row.if_deliver),
    receiver: { name: textOf(row.reciver_name), phone: textOf(row.reciver_phone), address: textOf(row.reciver_addr) },
    notes: given([
      ['买家留言', textOf(row.order_message)],
      ['发票信息', textOf(row.invoice)],
      ['付款方式', textOf(row.payment_name)],
    ]),
    discounts: rowsOf(row.promotion).map((entry) => textOf(entry[1])),
    freight: priceText(textOf(row.shipping_fee)),
    paid: priceText(textOf(row.real_pay_amount)),
    storePhone: textOf(row.store_phone),
    /** The member who answers the store's chats; empty where nobody does. */
    storeContact: isGiven(row.store_member_id) ? textOf(row.store_member_id) : '',
    times: timesOf(row),
    /** Where those who buy together are seen. */
    groupBuy: groupBuyOf(row),
  }
}

function readCode(row: Fields): RedeemCode {
  const lock = numberOf(row.refund_lock)
  const isFresh = textOf(row.vr_state) !== '' && numberOf(row.vr_state) === 0
  const isUsable = isFresh && lock !== 1 && lock !== 2
  const states: RedeemCode['states'] = isUsable ? ['valid'] : []
  if (lock === 1) states.push('refunding')
  if (!isFresh || lock === 2) states.push('void')
  return { code: textOf(row.vr_code), picture: textOf(row.qr_pic_url), isUsable, states }
}

export function readRedeemOrder(datas: unknown) {
  const row = fieldsOf(fieldsOf(datas).order_info)
  if (!row.order_id) return undefined
  return {
    ...redeemOrder(row, 'detail'),
    phone: textOf(row.buyer_phone),
    validUntil: textOf(row.vr_indate),
    codes: rowsOf(row.code_list).map(readCode),
    times: timesOf(row),
  }
}

export interface Delivery {
  facts: Note[]
  /** What the carrier tells of the way; nothing where he isn't asked. */
  steps?: string[]
}

export function readDelivery(datas: unknown): Delivery {
  const { express_name, shipping_code, deliver_info } = fieldsOf(datas)
  return {
    facts: [['物流公司:', textOf(express_name)], ['运单号码:', textOf(shipping_code)]],
    steps: Object.values(fieldsOf(deliver_info)).map(textOf),
  }
}

/** What a store's own record of the order tells. */
export function readStoreDelivery(datas: unknown): Delivery {
  const { state_desc, shipping_time } = fieldsOf(datas)
  return { facts: given([['订单状态:', textOf(state_desc)], ['发货时间:', textOf(shipping_time)]]) }
}

export type DeliveryStep = ReturnType<typeof readLatestStep>

export function readLatestStep(datas: unknown) {
  const { context, time } = fieldsOf(fieldsOf(datas).deliver_info)
  return { text: textOf(context), time: textOf(time) }
}
