/*
 * Fetches an outlet's front, pages through its goods and tries the first step of a purchase. The
 * front and the goods are asked for as a guest, the purchase as a member, with goods 12 sent as
 * `12|1`, one piece. Both readers extend shared ones, `readOutlet` and `readListedGoods`, so a
 * change to those shows here too.
 */
import { guestRequest, memberRequest } from '@/common/app'
import { fieldsOf, listOf, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import type { Place } from '@/common/map'
import { priceText } from '@/common/money'
import { readListedGoods } from '@/features/goods-list/goods'
import { readVoucher, type Voucher } from '@/features/vouchers/records'
import { readOutlet, type Outlet } from './records'

/** An outlet as its own page shows it. */
interface OutletFront extends Outlet, Place {
  banner: string
  picture: string
  hours: string
  vouchers: Voucher[]
}

export const outletFront = (id: string) =>
  guestRequest('chain', { chain_id: id }, {
    read: (datas): OutletFront => {
      const { chain_info, voucher_list } = fieldsOf(datas)
      const info = fieldsOf(chain_info)
      return {
        ...readOutlet(info),
        banner: textOf(info.chain_banner),
        picture: textOf(info.chain_img),
        hours: textOf(info.chain_opening_hours),
        longitude: numberOf(info.chain_lng),
        latitude: numberOf(info.chain_lat),
        vouchers: rowsOf(voucher_list).map(readVoucher),
      }
    },
  })

/** What the outlet sells, at its own price. */
export type OutletGoods = ReturnType<typeof readOutletGoods>
/**
 * The row is reshaped before `readListedGoods` sees it: `goods_image` goes in as
 * `goods_image_url`, and the outlet's `chain_price` as `goods_price`. Both must follow `...row`,
 * or fields of the same name in the row would override them.
 */
const readOutletGoods = (row: Fields) => ({
  ...readListedGoods({ ...row, goods_image_url: row.goods_image, goods_price: priceText(textOf(row.chain_price)) }),
  stock: numberOf(row.stock),
  outletId: numberOf(row.chain_id),
})

export const outletGoodsPage = (id: string, page: number) =>
  guestRequest('chain/goods_list', { chain_id: id }, {
    method: 'GET',
    page,
    read: listOf('goods_list', readOutletGoods),
  })

/** Whether one piece can be bought now. */
export const checkPurchase = (goodsId: number) => memberRequest('member_buy/buy_step1', { cart_id: `${goodsId}|1` }, { indicator: true })
