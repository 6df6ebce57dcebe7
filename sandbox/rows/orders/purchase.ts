/*
 * Turns the checkout fields into priced lines, groups them by store into parcels and adds up what
 * each parcel costs. Each store's goods decide its exchange offers, gift, voucher and freight;
 * only then is a red packet picked, because its threshold can depend on the total of all parcels.
 * The functions here change no stock, cart or card, so both checkout steps can work out the same
 * purchase and compare seals.
 */
import { refuse, type Fields } from '../../frame/controller'
import { rowOf } from '../../frame/lookup'
import type { Address, FullGift, Goods, GoodsVariant, Member, Outlet, Purpose, RedPacket, Store, Voucher } from '../../records'
import type { World } from '../../world'
import { share } from '../amounts'
import { levelFor } from './exchange'
import { checkQuantity, priceOf, runningGroupBuy } from '../goods/goods'
import { cardState, counts } from '../vouchers'

export interface PurchaseLine {
  variant: GoodsVariant
  goods: Goods
  quantity: number
  /**
   * For one piece, before gifts and vouchers.
   */
  price: number
  /** The line of the cart that it came from. */
  cartLineId?: number
}

/** What one store sells in a purchase; it becomes one order. */
export interface Parcel {
  store: Store
  lines: PurchaseLine[]
  /** What is added at a lower price. */
  exchanged: PurchaseLine[]
  fullGift?: FullGift
  voucher?: Voucher
  freight: number
  /**
   * Includes freight and the exchanged goods; the purchase's red packet is not taken off.
   */
  total: number
}

export interface Purchase {
  parcels: Parcel[]
  address?: Address
  outlet?: Outlet
  redPacket?: RedPacket
  /** Stores that don't deliver to the address. */
  tooFar: Store[]
  /** Stands for everything that a buyer saw when he confirmed; an order for something else is refused. */
  seal: string
}

/**
 * Refuses goods that are away, bad quantities and, for a group, an offer that no longer runs,
 * before any price is worked out. The group price is a percentage of the variant's own price,
 * whereas priceOf also looks at the quantity.
 */
export function lineOf(world: World, variant: GoodsVariant, quantity: number, inGroup = false): PurchaseLine {
  const goods = rowOf(world.goods, variant.goodsId)
  if (goods.away) refuse(`${goods.name} 已下架`)
  checkQuantity(goods, variant, quantity)
  if (inGroup && !runningGroupBuy(goods)) refuse('拼团活动已结束')
  const price = inGroup && goods.groupBuy ? share(variant.price, goods.groupBuy.percent) : priceOf(goods, variant, quantity)
  return { variant, goods, quantity, price }
}

/** "101|2,105|1": lines of the cart, or one goods. */
function linesOf(world: World, member: Member, data: Fields): PurchaseLine[] {
  // An empty cart_id still gives one entry, with id 0 and quantity 0, which then has to pass the
  // lookups below.
  const entries = (data.cart_id ?? '').split(',').map((entry) => entry.split('|').map(Number))
  return entries.map(([id = 0, quantity = 0]) => {
    // Without ifcart the first number is a variant's id; with it, a line of the member's own cart.
    // The quantity comes from the request either way.
    if (data.ifcart !== '1') return lineOf(world, rowOf(world.variants, id, '商品不存在'), quantity, data.pintuan === '1')
    const own = world.cart.filter((line) => line.memberId === member.id)
    const { variantId } = rowOf(own, id, '采购清单已变化，请重新选择')
    return { ...lineOf(world, rowOf(world.variants, variantId), quantity), cartLineId: id }
  })
}

const sumOf = (lines: PurchaseLine[]) => lines.reduce((sum, { price, quantity }) => sum + price * quantity, 0)

/** "3|2|88": the goods 88 by rule 3 at level 2. */
function exchangedWith(world: World, lines: PurchaseLine[], storeId: number, jjg = ''): PurchaseLine[] {
  const picked = jjg.split(',').filter(Boolean).map((entry) => entry.split('|').map(Number))
  return picked.flatMap(([ruleId, place = 0, variantId]) => {
    const rule = rowOf(world.exchangeRules, ruleId, '换购活动已结束')
    // The field lists picks for all stores, so those under another store's rule are passed over
    // here.
    if (rule.storeId !== storeId) return []
    const counted = lines.filter(({ goods }) => rule.goodsIds.includes(goods.id))
    // Places count from 1; a missing one looks up index -1, finds no level and is refused below.
    const level = rule.levels[place - 1]
    const item = level?.items.find((one) => one.variantId === variantId)
    const count = picked.filter(([id]) => id === ruleId).length
    // The level must be the very one that levelFor gives for the counted goods, so a pick from
    // another level is refused too. The limit counts all picks under the rule, repeated ones
    // included.
    if (!level || !item || level !== levelFor(rule, sumOf(counted)) || (level.most && count > level.most)) refuse('换购商品已变化，请重新选择')
    return { ...lineOf(world, rowOf(world.variants, variantId), 1), price: item.price }
  })
}

/** What counts towards a card, and whether that is enough for it. */
function isEarned(world: World, terms: Purpose & { from: number }, lines: PurchaseLine[], total = sumOf(lines)): boolean {
  const counted = lines.filter(({ goods }) => counts(world, terms, goods))
  // If only some lines count, only their own sum is compared: with a threshold of 5000, 3000 that
  // counts beside 4000 that doesn't is too little. If all count, the given total is used.
  return counted.length > 0 && terms.from <= (counted.length < lines.length ? sumOf(counted) : total)
}

const byValue = (one: { value: number }, other: { value: number }) => other.value - one.value

function bestVoucher(world: World, member: Member, store: Store, lines: PurchaseLine[], outlet?: Outlet): Voucher | undefined {
  const own = world.vouchers.filter((voucher) => voucher.memberId === member.id)
  const usable = own.flatMap((voucher) => {
    const template = rowOf(world.voucherTemplates, voucher.templateId)
    // A template without an outlet holds for the whole store, one with an outlet only when that
    // outlet is chosen.
    const isHere = template.storeId === store.id && (!template.outletId || template.outletId === outlet?.id)
    return isHere && cardState(voucher, template.endsAt) === 1 && isEarned(world, template, lines) ? [{ voucher, value: template.value }] : []
  })
  return usable.sort(byValue)[0]?.voucher
}

function parcelOf(world: World, member: Member, store: Store, lines: PurchaseLine[], exchanged: PurchaseLine[], outlet?: Outlet): Parcel {
  const sum = sumOf(lines)
  // Takes the last gift in the list that the sum reaches, so the list must run from low to high
  // thresholds for the best one to win.
  const fullGift = store.fullGifts.findLast((gift) => gift.from <= sum)
  const voucher = bestVoucher(world, member, store, lines, outlet)
  const freight = outlet || (store.freeFrom && sum >= store.freeFrom) ? 0 : store.freight
  const off = (fullGift?.off ?? 0) + (voucher ? rowOf(world.voucherTemplates, voucher.templateId).value : 0)
  // Discounts stop at 0 and never eat into exchanged goods or freight: 10000 less 1500, plus 800
  // exchanged and 600 freight, makes 9900.
  return { store, lines, exchanged, fullGift, voucher, freight, total: Math.max(0, sum - off) + sumOf(exchanged) + freight }
}

/** Works out a purchase from the fields that both steps of the checkout send. */
export function purchaseOf(world: World, member: Member, data: Fields, outletId: string | undefined): Purchase {
  const own = world.addresses.filter((one) => one.memberId === member.id)
  // An id that isn't among the member's addresses falls back to the default one, then to the
  // first; without any, address stays undefined.
  const address = own.find((one) => one.id === Number(data.address_id)) ?? own.find((one) => one.isDefault) ?? own[0]
  const outlet = Number(outletId) ? rowOf(world.outlets, outletId, '门店不存在') : undefined

  const lines = linesOf(world, member, data)
  // The set keeps stores in the order in which their goods first appear.
  const parcels = [...new Set(lines.map(({ goods }) => goods.storeId))].map((id) => {
    const own = lines.filter(({ goods }) => goods.storeId === id)
    const exchanged = exchangedWith(world, own, id, data.jjg)
    return parcelOf(world, member, rowOf(world.stores, id), own, exchanged, outlet)
  })
  const total = parcels.reduce((sum, parcel) => sum + parcel.total, 0)
  const packets = world.redPackets.filter(
    (one) => one.memberId === member.id && cardState(one, one.endsAt) === 1 && isEarned(world, one, lines, total),
  )
  const redPacket = packets.sort(byValue)[0]
  const isTooFar = !outlet && String(address?.areaId).startsWith('54')
  // Parcel totals are part of the seal, so a changed price, voucher or freight that alters a total
  // alters the seal as well.
  const seen = [data.cart_id, data.jjg, address?.id, outlet?.id, ...parcels.map((parcel) => parcel.total)]
  return { parcels, address, outlet, redPacket, tooFar: isTooFar ? parcels.map(({ store }) => store) : [], seal: seen.join('-') }
}
