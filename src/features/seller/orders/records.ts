/*
 * Turns the back end's order rows into what the seller's pages work with. Rows of the list and a
 * single order go through the shared order readers, which get the store's own actions; a row of
 * the list also gains its buyer, a count of goods and its prices. A parcel is put together from
 * three parts of one reply: the order, the sender's address and the carriers.
 */
import { fieldsOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { priceText } from '@/common/money'
import { readOrder, readWholeOrder, type GoodsOrder } from '@/features/orders/records'
import { storeActions } from './actions'

/** An order in the store's list. */
export type StoreOrder = ReturnType<typeof readStoreOrder>

/** What the buyer of an order is to pay. */
export type OrderPrices = ReturnType<typeof readPrices>

/**
 * The freight is formatted by `priceText`, while the amount of each line stays the back end's own
 * text.
 */
const readPrices = ({ shipping_fee, goods_list }: Fields) => ({
  freight: priceText(textOf(shipping_fee)),
  lines: rowsOf(goods_list).map((line) => ({ id: textOf(line.rec_id), name: textOf(line.goods_name), amount: textOf(line.goods_pay_price) })),
})

export const readStoreOrder = (row: Fields) => ({
  ...readOrder(row, storeActions),
  buyer: textOf(row.buyer_name),
  pieces: `共${textOf(row.goods_count)}种商品`,
  prices: readPrices(row),
})

export const readOneOrder = (datas: unknown): GoodsOrder | undefined => readWholeOrder(fieldsOf(datas), storeActions)

interface SenderAddress {
  id: string
  name: string
  phone: string
  address: string
}

/** All that is needed to send an order. */
export interface Parcel {
  number: string
  order: Pick<GoodsOrder, 'lines' | 'gifts' | 'discounts' | 'freight' | 'paid'>
  receiver: GoodsOrder['receiver']
  sender: SenderAddress
  carriers: { id: string; name: string }[]
}

export function readParcel(datas: unknown): Parcel | undefined {
  const { orderinfo, daddress_info, express_array } = fieldsOf(datas)
  const row = fieldsOf(orderinfo)
  // Without an order number there is nothing to send: the caller gets undefined instead of a
  // parcel full of empty texts.
  if (!row.order_sn) return undefined
  const { reciver_name, reciver_info } = fieldsOf(row.extend_order_common)
  const { phone, address } = fieldsOf(reciver_info)
  const sender = fieldsOf(daddress_info)
  // No actions are passed, as a parcel takes only these four values from the order.
  const { number, lines, gifts, freight } = readOrder(row, [])
  // `discounts` stays empty whatever the row holds, and `paid` is read straight from
  // `order_amount`.
  return {
    number,
    order: { lines, gifts, discounts: [], freight, paid: priceText(textOf(row.order_amount)) },
    receiver: { name: textOf(reciver_name), phone: textOf(phone), address: textOf(address) },
    sender: {
      id: textOf(sender.address_id),
      name: textOf(sender.seller_name),
      phone: textOf(sender.telphone),
      address: textOf(sender.area_info) + textOf(sender.address),
    },
    carriers: rowsOf(express_array).map((carrier) => ({ id: textOf(carrier.id), name: textOf(carrier.e_name) })),
  }
}
