/*
 * Keeps the members' cart lines and builds the cart page from them. The lines of all members share
 * world.cart, so they are narrowed by member id before a line is looked up or listed. For the page
 * they are sorted, grouped by the store of their goods, and joined with the exchange rules of
 * those stores. A line stores no price: it is worked out on each read from the goods, the variant
 * and the quantity.
 */
import { only, rowOf } from '../../frame/lookup'
import type { CartLine, Member, Store } from '../../records'
import type { World } from '../../world'
import { yuan } from '../amounts'
import { exchangeDetails } from './exchange'
import { boughtRow, giftRows, goodsOf, offerOf, priceOf } from '../goods/goods'
import { latestFirst } from '../sorting'
import { fullGiftRow } from '../stores'
import { freeVouchers, voucherTemplateRow } from '../vouchers'

/** One goods has one line; what is added again joins it. */
export function addToCart(world: World, member: Member, variantId: number, quantity: number): void {
  const line = cartLine(world, member, variantId)
  // A new line gets one more than the highest id in the whole cart, not just the member's, and an
  // empty cart starts at 100 + 1 = 101.
  if (line) line.quantity += quantity
  else world.cart.push({ id: Math.max(100, ...world.cart.map((one) => one.id)) + 1, memberId: member.id, variantId, quantity })
}

const cartOf = (world: World, member: Member) => world.cart.filter((one) => one.memberId === member.id)

export const cartLine = (world: World, member: Member, variantId: number) =>
  cartOf(world, member).find((one) => one.variantId === variantId)

/**
 * The unit price is asked for with the quantity, as it may depend on it, and then multiplied: 3 at
 * 1280 cents make 3840.
 */
export function lineTotal(world: World, { variantId, quantity }: CartLine): number {
  const variant = rowOf(world.variants, variantId)
  return priceOf(rowOf(world.goods, variant.goodsId), variant, quantity) * quantity
}

/**
 * Offer types without a number here leave promotion_info null; groupbuy and sole have fields of
 * their own.
 */
const promotionNumbers: Partial<Record<string, number>> = { xianshi: 2, spike: 3, flash: 4 }

function lineRow(world: World, line: CartLine) {
  const variant = rowOf(world.variants, line.variantId)
  const goods = rowOf(world.goods, variant.goodsId)
  const type = offerOf(goods)?.type
  return {
    cart_id: String(line.id),
    ...boughtRow(world, variant, line.quantity, priceOf(goods, variant, line.quantity)),
    goods_storage: goods.away ? '0' : String(variant.stock),
    goods_total: yuan(lineTotal(world, line)),
    jjgRank: world.exchangeRules.find(({ goodsIds }) => goodsIds.includes(goods.id))?.id ?? 0,
    groupbuy_info: type === 'groupbuy' ? [{ goods_id: variant.id }] : [],
    promotion_info: type && promotionNumbers[type] ? { promotion_type: promotionNumbers[type] } : null,
    sole_info: type === 'sole' ? [{ goods_id: variant.id }] : [],
    gift_list: giftRows(world, goods),
  }
}

function storeRow(world: World, store: Store, lines: CartLine[]) {
  const vouchers = freeVouchers(world, store.id)
  // A length of 0 spreads to nothing, so voucher and mansong are absent, not empty, for a store
  // without them. In free_freight a threshold goes first; without one, a store that charges
  // freight gets an empty text.
  return {
    store_id: String(store.id),
    store_name: store.name,
    free_freight: store.freeFrom ? `满${yuan(store.freeFrom)}元免运费` : store.freight ? '' : '全场免运费',
    ...(vouchers.length && { voucher: vouchers.map((one) => only(voucherTemplateRow(one), 'voucher_t_id', 'voucher_t_price', 'voucher_t_limit', 'voucher_t_end_date')) }),
    ...(store.fullGifts.length && { mansong: store.fullGifts.map((gift) => fullGiftRow(world, gift)) }),
    goods: lines.map((line) => lineRow(world, line)),
  }
}

export function cartList(world: World, member: Member) {
  const lines = latestFirst(world, cartOf(world, member))
  const storeOf = ({ variantId }: CartLine) => goodsOf(world, variantId).storeId
  // Stores follow the order in which their first line appears in the sorted cart.
  const storeIds = [...new Set(lines.map(storeOf))]
  const groups = storeIds.map((id) => storeRow(world, rowOf(world.stores, id), lines.filter((line) => storeOf(line) === id)))
  const rules = world.exchangeRules.filter(({ storeId }) => storeIds.includes(storeId))
  return {
    cart_list: groups,
    sum: yuan(lines.reduce((sum, line) => sum + lineTotal(world, line), 0)),
    jjgDetails: exchangeDetails(world, rules),
  }
}
