import { fieldsOf, flagOf, idEntriesOf, isGiven, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { toCents, priceText } from '@/common/money'
import { readAddress } from '@/features/addresses/records'
import { readOutlet } from '@/features/outlets/records'

/** What the back end says of a purchase before it becomes an order. Amounts are texts in yuan, unless they are named cents. */
export type Confirmation = ReturnType<typeof readConfirmation>

export interface StoreBlock {
  id: number
  name: string
  promotion?: { text: string; picture: string }
  goods: GoodsLine[]
  /** Goods that may be had cheaper along with the others. */
  exchange: { name: string; picture: string; price: string; oldPrice: string }[]
  voucher?: { id: string; price: string; isOfStore: boolean }
  freight: string
  total: string
}

export type GoodsLine = ReturnType<typeof readGoods>

export interface RedPacket {
  id: string
  cents: number
  /** The amount from which it counts. */
  fromCents: number
}

/** Absent for an empty record. */
const given = <Value>(value: unknown, read: (fields: Fields) => Value): Value | undefined =>
  Object.keys(fieldsOf(value)).length ? read(fieldsOf(value)) : undefined

const readGoods = (row: Fields, undeliverable: Set<string>) => ({
  id: textOf(row.goods_id),
  name: textOf(row.goods_name),
  picture: textOf(row.goods_image_url),
  specification: textOf(row.goods_spec),
  price: priceText(textOf(row.goods_price)),
  quantity: textOf(row.goods_num),
  gifts: rowsOf(row.gift_list).map((gift) => textOf(gift.gift_goodsname)),
  isUndeliverable: undeliverable.has(textOf(row.transport_id)),
  needsFCode: flagOf(row.is_fcode),
})

export function readConfirmation(datas: unknown) {
  const record = fieldsOf(datas)
  const delivery = fieldsOf(record.address_api)
  const undeliverable = new Set(Object.values(fieldsOf(delivery.no_send_tpl_ids)).map(textOf))
  const exchange = idEntriesOf(record.jjgValidSkus).flatMap(([, rows]) => rowsOf(rows))

  const readStore = ([id, value]: [number, unknown]): StoreBlock => {
    const block = fieldsOf(value)
    const rule = fieldsOf(fieldsOf(block.store_mansong_rule_list).desc)
    return {
      id,
      name: textOf(block.store_name),
      promotion: given(rule, ({ desc, url }) => ({ text: textOf(desc), picture: textOf(url) })),
      goods: rowsOf(block.goods_list).map((row) => readGoods(row, undeliverable)),
      exchange: exchange
        .filter((row) => numberOf(row.store_id) === id)
        .map((row) => ({
          name: textOf(row.name),
          picture: textOf(row.imgUrl),
          price: priceText(textOf(row.jjgPrice)),
          oldPrice: priceText(textOf(row.price)),
        })),
      voucher: given(block.store_voucher_info, (voucher) => ({
        id: textOf(voucher.voucher_t_id),
        price: textOf(voucher.voucher_price),
        isOfStore: isGiven(voucher.voucher_store_id),
      })),
      freight: priceText(textOf(fieldsOf(delivery.content)[id])),
      total: priceText(textOf(fieldsOf(record.store_final_total_list)[id])),
    }
  }

  return {
    stores: idEntriesOf(record.store_cart_list).map(readStore),
    address: given(record.address_info, readAddress),
    /** Some goods can't be sent to the address. */
    isUndeliverable: undeliverable.size > 0,
    // One that names no amount takes nothing off.
    redPacket: given(isGiven(fieldsOf(record.rpt_info).rpacket_price) && record.rpt_info, (packet) => ({
      id: textOf(packet.rpacket_t_id),
      cents: toCents(textOf(packet.rpacket_price)),
      fromCents: toCents(textOf(packet.rpacket_limit)),
    })),
    dates: Object.values(fieldsOf(record.order_date_list)).map(textOf),
    dateNote: textOf(record.order_date_msg),
    offersPickUp: flagOf(record.ifchain),
    outlet: given(record.chain_info, readOutlet),
    /** The address allows to pay on delivery. */
    allowsOffpay: flagOf(delivery.allow_offpay),
    /** The shop offers to pay on delivery; absent when the reply doesn't say. */
    offersOffpay: record.ifshow_offpay === undefined ? undefined : isGiven(record.ifshow_offpay),
    offersInvoice: flagOf(record.ifshow_inv),
    invoiceText: textOf(fieldsOf(record.inv_info).content),
    /** Echoed by the order, so that it is the one that was confirmed. */
    tokens: {
      vat_hash: textOf(record.vat_hash),
      offpay_hash: textOf(delivery.offpay_hash),
      offpay_hash_batch: textOf(delivery.offpay_hash_batch),
    },
  }
}
