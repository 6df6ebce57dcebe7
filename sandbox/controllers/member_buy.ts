/*
 * Takes a purchase from the checkout page to placed orders. `buy_step1` shows what `purchaseOf`
 * works out; `buy_step2` works it out again, compares it with what the buyer confirmed and then
 * places one order for each store under a common pay number. Vouchers, red packet and buy codes
 * are used up on the way, and the bought lines leave the cart. The other methods are small checks
 * and the choice of a pick-up outlet.
 */
import { day, now } from '../data/random'
import { refuse, type Controller } from '../frame/controller'
import { nextId, only, rowOf } from '../frame/lookup'
import { addressRow } from '../rows/addresses'
import { yuan } from '../rows/amounts'
import { giftRows, goodsOf, priceOf, specificationText } from '../rows/goods/goods'
import { groupFor } from '../rows/orders/groups'
import { placeOrder } from '../rows/orders/orders'
import { outletRow } from '../rows/outlets'
import { checkPayPassword, dueFor, payInfo, settle } from '../rows/orders/payments'
import { purchaseOf, type Parcel } from '../rows/orders/purchase'
import { areaText, isWithin } from '../rows/regions'
import { fullGiftRow } from '../rows/stores'
import type { Outlet } from '../records'
import type { World } from '../world'

/**
 * Store 7 gets 1007. Goods rows and `no_send_tpl_ids` both use this number, so the page can tell
 * which goods can't be delivered.
 */
const transportOf = (storeId: number) => 1000 + storeId

/**
 * One store's part of the checkout page. Where there is no voucher the page gets an empty list,
 * where there is no full gift it gets null.
 */
function storeBlock(world: World, { store, lines, fullGift, voucher }: Parcel) {
  const template = voucher && rowOf(world.voucherTemplates, voucher.templateId)
  return {
    store_name: store.name,
    goods_list: lines.map(({ variant, goods, quantity, price }) => ({
      goods_name: goods.name,
      goods_image_url: variant.pictures[0],
      goods_spec: specificationText(goods, variant),
      goods_price: yuan(price),
      goods_num: String(quantity),
      gift_list: giftRows(world, goods).map(({ gift_goodsname }) => ({ gift_goodsname })),
      transport_id: String(transportOf(store.id)),
      is_fcode: String(Number(Boolean(goods.buyCodes))),
    })),
    store_mansong_rule_list: fullGift ? { desc: fullGiftRow(world, fullGift) } : null,
    store_voucher_info: template
      ? { voucher_t_id: template.id, voucher_price: yuan(template.value), voucher_store_id: store.id }
      : [],
  }
}

const pickUpRow = (world: World, outlet: Outlet, price: string) =>
  only(outletRow(world, outlet, price), 'chain_id', 'chain_name', 'chain_address', 'area_info', 'vendalo_chain_price')

/** Delivery can be wished for one of the next days. */
const deliveryDates = () =>
  [2, 3, 4, 5, 6].map((days) =>
    new Date((now() + days * day) * 1000).toLocaleDateString('zh-CN', { month: 'long', day: 'numeric', weekday: 'short' }),
  )

export default {
  buy_step1({ world, member, data }) {
    // An outlet counts only with `ifchain` 1; otherwise an empty id is passed and the purchase is
    // for delivery.
    const { parcels, address, outlet, redPacket, tooFar, seal } = purchaseOf(world, member, data, data.ifchain === '1' ? data.chain_id : '')
    const lines = parcels.flatMap((parcel) => parcel.lines)
    // Goods only: freight, discounts and exchanged articles are not in this sum, which serves as
    // the price shown with the outlet.
    const sum = lines.reduce((total, { price, quantity }) => total + price * quantity, 0)
    // Makes an object with store ids as keys; the page reads several such objects side by side.
    const byStore = (value: (parcel: Parcel) => unknown) => Object.fromEntries(parcels.map((parcel) => [parcel.store.id, value(parcel)]))
    // `vat_hash` carries the seal that `buy_step2` asks back. `ifchain` is 1 only if all goods
    // have outlets, and cash on delivery is allowed only if all stores are `ownMall`. With an
    // outlet there are no delivery dates.
    return {
      store_cart_list: byStore((parcel) => storeBlock(world, parcel)),
      jjgValidSkus: byStore(({ store, exchanged }) =>
        exchanged.map(({ variant, goods, price }) => ({
          store_id: store.id,
          name: goods.name,
          imgUrl: variant.pictures[0],
          jjgPrice: yuan(price),
          price: yuan(variant.price),
        })),
      ),
      ifshow_offpay: 'checked',
      address_api: {
        allow_offpay: parcels.every(({ store }) => store.ownMall) ? '1' : '0',
        offpay_hash: `offpay-${address?.id}`,
        offpay_hash_batch: `batch-${address?.id}`,
        no_send_tpl_ids: tooFar.map(({ id }) => transportOf(id)),
        content: byStore(({ freight }) => yuan(freight)),
      },
      address_info: address ? addressRow(world, address) : [],
      vat_hash: seal,
      store_final_total_list: byStore(({ total }) => yuan(total)),
      rpt_info: redPacket
        ? { rpacket_t_id: redPacket.id, rpacket_price: yuan(redPacket.value), rpacket_limit: yuan(redPacket.from) }
        : [],
      order_date_list: outlet ? [] : deliveryDates(),
      order_date_msg: '大件由专车配送，送货前会电话联系您',
      ifchain: String(Number(lines.every(({ goods }) => goods.outletIds))),
      chain_info: outlet && pickUpRow(world, outlet, yuan(sum)),
      ifshow_inv: '1',
      inv_info: { content: '不需要发票' },
    }
  },

  buy_step2({ world, member, data }) {
    // Amounts are worked out anew from the request, not taken from it. The refusals in this method
    // all stand before its first change, so a refused purchase uses up no code, voucher or packet.
    const { parcels, address, outlet, redPacket, tooFar, seal } = purchaseOf(world, member, data, data['chain[id]'])
    // For pick-up the name and phone come from the form and the address is the outlet's. For
    // delivery all three come from the address book, and `buyer` stays undefined without an
    // address.
    const buyer = outlet
      ? { name: data['chain[buyer_name]'] ?? '', phone: data['chain[mob_phone]'] ?? '', address: `${outlet.name} ${outlet.address}` }
      : address && { name: address.name, phone: address.phone, address: `${areaText(world, address.areaId)} ${address.address}` }
    // The address in the request must be the one the purchase was worked out with, since freight
    // depends on it.
    if (!buyer || (!outlet && String(address?.id) !== data.address_id)) refuse('请选择收货地址')
    // A seal other than the one from the checkout page means that the buyer confirmed something
    // else.
    if (data.vat_hash !== seal) refuse('订单信息已变化，请重新确认')
    if (tooFar.length) refuse('部分商品不在配送范围')

    const lines = parcels.flatMap((parcel) => parcel.lines)
    const coded = lines.map(({ goods }) => goods).filter(({ buyCodes }) => buyCodes)
    // One code is sent for the whole purchase, so it must fit every article that needs one.
    // Without such articles the test passes.
    if (!coded.every(({ buyCodes }) => buyCodes?.includes(data.fcode ?? ''))) refuse('F码无效')
    // Each entry reads template id|store id|value. Every voucher in the purchase must be among
    // them with the same value; entries that match nothing are ignored.
    const vouchers = new Set(data.voucher?.split(','))
    for (const { store, voucher } of parcels) {
      const template = voucher && rowOf(world.voucherTemplates, voucher.templateId)
      if (template && !vouchers.has(`${template.id}|${store.id}|${yuan(template.value)}`)) refuse('代金券已变化，请重新确认')
    }

    const groupBuy = groupFor(world, member, data, lines)
    // '7|Ring twice,9|Leave inside' becomes a map from store 7 and store 9 to their messages.
    const messages = new Map((data.pay_message ?? '').split(',').map((entry) => entry.split('|') as [string, string]))
    // Using the last code leaves an empty list, not undefined, so the goods still count as needing
    // a code.
    for (const goods of coded) goods.buyCodes = goods.buyCodes?.filter((code) => code !== data.fcode)
    // The packet is used only if the request names it. The bar after the id matters: without it
    // packet 1 would also match '12|...'.
    let packetLeft = redPacket && data.rpt?.startsWith(`${redPacket.id}|`) ? redPacket.value : 0
    if (redPacket && packetLeft) redPacket.usedAt = now()

    // Fixed before the loop so that all orders share it and one payment covers them. If the next
    // order id is 41, it is 900000000041.
    const payNumber = `9000${String(nextId(world.orders)).padStart(8, '0')}`
    for (const { store, lines: own, exchanged, freight, total, voucher, fullGift } of parcels) {
      if (voucher) voucher.usedAt = now()
      // The packet is spread over the stores in turn and never exceeds a total. A packet of 50 on
      // totals of 30 and 40 takes off 30, then 20, leaving 0 and 20 to pay.
      const off = Math.min(packetLeft, total)
      packetLeft -= off
      // Parts that don't apply give undefined or 0; the filter keeps only the texts.
      const discounts = [
        fullGift?.off && `满${yuan(fullGift.from)}减${yuan(fullGift.off)}`,
        voucher && `店铺代金券${yuan(rowOf(world.voucherTemplates, voucher.templateId).value)}`,
        off && `平台红包${yuan(off)}`,
      ].filter((text) => typeof text === 'string')
      // Exchanged articles go into the same order as the store's own lines. The packet's id is
      // noted only on orders it has lowered.
      placeOrder(
        world,
        [...own, ...exchanged],
        {
          memberId: member.id,
          storeId: store.id,
          freight,
          discounts,
          total: total - off,
          receiver: buyer,
          message: messages.get(String(store.id)) ?? '',
          payWay: data.pay_name ?? 'online',
          deliverOn: data.reciver_date_msg,
          invoiceId: Number(data.invoice_id) || undefined,
          voucherId: voucher?.id,
          redPacketId: off ? redPacket?.id : undefined,
          groupBuy,
        },
        payNumber,
      )
    }
    // Cards can cover everything.
    if (data.pay_name === 'online' && !dueFor(world, payNumber)) settle(world, payNumber)
    // Only the lines that were bought leave the cart; the others stay.
    const bought = new Set(lines.map((line) => line.cartLineId))
    world.cart = world.cart.filter((line) => !bought.has(line.id))
    return { pay_sn: payNumber, payment_code: data.pay_name === 'online' ? null : data.pay_name }
  },

  pay: payInfo,

  // No content is returned; the absence of a refusal is the answer.
  check_pd_pwd({ member, data }) {
    checkPayPassword(member, data.password)
  },

  /** From a cart it isn't told which goods. */
  check_fcode({ world, data }) {
    // Without `goods_id` a code is good if it fits any goods at all; `buy_step2` still checks it
    // against the articles bought.
    const goods = data.goods_id ? [goodsOf(world, Number(data.goods_id))] : world.goods
    if (!goods.some(({ buyCodes }) => buyCodes?.includes(data.fcode ?? ''))) refuse('F码无效或已被使用')
  },

  load_chain({ world, data }) {
    // Without `goods_id` all outlets in the area are listed, with an empty price. With it, only
    // outlets that carry the goods remain, priced for the variant.
    const variant = data.goods_id ? rowOf(world.variants, data.goods_id) : undefined
    const goods = variant && rowOf(world.goods, variant.goodsId)
    const outlets = world.outlets.filter(
      ({ id, areaId }) => isWithin(world, areaId, Number(data.area_id)) && (!goods || goods.outletIds?.includes(id)),
    )
    return { chain_list: outlets.map((outlet) => pickUpRow(world, outlet, goods && variant ? yuan(priceOf(goods, variant)) : '')) }
  },
} satisfies Controller
