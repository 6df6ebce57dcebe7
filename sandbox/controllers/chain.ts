/*
 * Answers for a single outlet of a store: its details with the vouchers on offer, and the goods it
 * stocks page by page. Both actions find the outlet through `asked` first, while claiming a
 * voucher is left wholly to `claimVoucher`.
 */
import { pictureAddress } from '../frame/addresses'
import { list, page, type Call, type Controller } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import { yuan } from '../rows/amounts'
import { goodsRow, priceOf, shownVariant } from '../rows/goods/goods'
import { outletRow } from '../rows/outlets'
import { claimVoucher, voucherTemplateRow } from '../rows/vouchers'

/**
 * The text is the refusal for an id that no outlet has.
 */
const asked = ({ world, data }: Call) => rowOf(world.outlets, data.chain_id, '门店不存在')

export default {
  // Vouchers that need a code are kept out of the list. Banner numbers begin after 20, so outlet 3
  // shows banner 23.
  index(call) {
    const { world } = call
    const outlet = asked(call)
    return {
      chain_info: {
        ...only(outletRow(world, outlet, ''), 'chain_name', 'chain_address', 'chain_phone', 'area_info'),
        chain_banner: pictureAddress('banner', 20 + outlet.id),
        chain_img: rowOf(world.stores, outlet.storeId).logo,
        chain_opening_hours: outlet.hours,
        chain_lng: String(outlet.longitude),
        chain_lat: String(outlet.latitude),
      },
      voucher_list: world.voucherTemplates.filter((one) => one.outletId === outlet.id && !one.byCode).map((one) => only(voucherTemplateRow(one), 'voucher_t_id', 'voucher_t_price', 'voucher_t_limit', 'voucher_t_end_date')),
    }
  },
  goods_list(call) {
    const { world, data } = call
    const outlet = asked(call)
    // Goods without `outletIds` belong to no outlet and drop out, as do those away. Filtering
    // comes before paging, so that pages are full and `hasmore` is right.
    const { rows, more } = page(world.goods.filter((goods) => goods.outletIds?.includes(outlet.id) && !goods.away), data)
    const goods_list = rows.map((goods) => {
      // Price and stock must come from the same variant as the row, or the entry would mix two
      // variants.
      const variant = shownVariant(world, goods)
      const { goods_id, goods_name, goods_jingle, goods_image_url, goods_salenum } = goodsRow(world, variant)
      return {
        goods_id, goods_name, goods_jingle, goods_salenum,
        goods_image: goods_image_url,
        chain_price: yuan(priceOf(goods, variant)),
        stock: variant.stock,
        chain_id: outlet.id,
      }
    })
    return list({ goods_list }, only(more, 'hasmore'))
  },
  get_voucher: claimVoucher,
} satisfies Controller
