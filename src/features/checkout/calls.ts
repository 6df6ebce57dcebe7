/*
 * Sends the requests of a checkout through memberRequest and turns replies into the small records
 * that the pages work with. A purchase is first confirmed and then placed; a redeem-code purchase
 * takes the same two steps with actions of its own. Requests that create an order or an invoice
 * take the options of unheard, while the others set an indicator.
 */
import { memberRequest, unheard, type FormFields } from '@/common/app'
import { fieldsOf, listOf, numberOf, textOf, type Fields } from '@/common/fields'
import { priceText } from '@/common/money'
import { readConfirmation } from './records'

/** `indicator` is false while the page shows by itself that it waits. */
export const confirmPurchase = (fields: FormFields, indicator: boolean) =>
  memberRequest('member_buy/buy_step1', fields, { indicator, read: readConfirmation })

export const placeOrder = (fields: FormFields) =>
  memberRequest('member_buy/buy_step2', fields, {
    ...unheard,
    read: (datas) => {
      const { pay_sn, payment_code } = fieldsOf(datas)
      // For "offline" and "chain" useCheckout opens the list of orders after placing one; for
      // "online" it goes on to the payment with payNumber.
      return { payNumber: textOf(pay_sn), isPaidLater: ['offline', 'chain'].includes(textOf(payment_code)) }
    },
  })

/**
 * Can be asked twice in one purchase: when the buyer enters a code, and again after a failed
 * order, where a refusal clears the code so that another is asked for.
 */
export const checkFCode = (goodsId: string, fcode: string) => memberRequest('member_buy/check_fcode', { goods_id: goodsId, fcode }, { indicator: true })

export type Invoice = ReturnType<typeof readInvoice>
const readInvoice = (row: Fields) => ({
  id: numberOf(row.inv_id),
  title: textOf(row.inv_title),
  /** The taxpayer number of a company. */
  code: textOf(row.inv_code),
  content: textOf(row.inv_content),
})

export const invoiceContents = () =>
  memberRequest('member_invoice/invoice_content_list', {}, {
    indicator: true,
    // Only the values count, so the contents may come as a list or under keys.
    read: (datas) => Object.values(fieldsOf(fieldsOf(datas).invoice_content_list)).map(textOf),
  })

export const memberInvoices = () =>
  memberRequest('member_invoice/invoice_list', {}, {
    indicator: true,
    read: listOf('invoice_list', readInvoice),
  })

/** Its reply holds the new invoice's id, 0 when it was not kept. */
export const addInvoice = (kind: 'person' | 'company', { title, code, content }: Omit<Invoice, 'id'>) =>
  memberRequest('member_invoice/invoice_add', { inv_title_select: kind, inv_title: title, company_code: code, inv_content: content }, {
    ...unheard,
    read: (datas) => numberOf(fieldsOf(datas).inv_id),
  })

export const deleteInvoice = (id: number) => memberRequest('member_invoice/invoice_del', { inv_id: id }, { indicator: true })

/** The priced line of a redeem-code purchase; amounts are texts in yuan. */
export type RedeemPurchase = ReturnType<typeof readRedeemPurchase>

/**
 * The phone stands beside the goods in the reply, under member_info, so it is read from datas and
 * not from goods.
 */
function readRedeemPurchase(datas: unknown) {
  const goods = fieldsOf(fieldsOf(datas).goods_info)
  return {
    store: textOf(goods.store_name),
    name: textOf(goods.goods_name),
    picture: textOf(goods.goods_image_url),
    specification: textOf(goods.goods_spec),
    price: priceText(textOf(goods.goods_price)),
    quantity: textOf(goods.quantity),
    total: priceText(textOf(goods.goods_total)),
    /** The member's own phone. */
    phone: textOf(fieldsOf(fieldsOf(datas).member_info).member_mobile),
  }
}

export const confirmRedeemPurchase = (goodsId: string, quantity: string, indicator: boolean) =>
  memberRequest('member_vr_buy/buy_step2', { goods_id: goodsId, quantity }, { indicator, read: readRedeemPurchase })

export const placeRedeemOrder = (fields: FormFields) =>
  memberRequest('member_vr_buy/buy_step3', fields, {
    ...unheard,
    read: (datas) => {
      const { order_id, order_sn } = fieldsOf(datas)
      return { id: textOf(order_id), number: textOf(order_sn) }
    },
  })
