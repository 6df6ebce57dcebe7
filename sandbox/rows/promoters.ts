/*
 * Works out what promoters earn and lays it out for the client's lists. `earnedBy` joins each
 * earning to its order and order line, and both row builders take that triple; `isBilled` tells
 * which ones belong among the bills. An earning of level 0 comes from the promoter's shop, a
 * higher level from members he has brought, and the rows differ accordingly. The steps at the end
 * let the tester approve or refuse promoters.
 */
import { earningsOf, levelRates, promotersOf } from '../data/promoters'
import type { Earning, Member, Order, OrderLine, Promoter, SellerStep } from '../records'
import { rowOf } from '../frame/lookup'
import type { World } from '../world'
import { yuan } from './amounts'
import { timeText } from './dates'
import { goodsOf } from './goods/goods'
import { paidFor } from '../data/orders'
import { stateText } from './orders/orderStates'

/**
 * Finds the promoter in whatever state, also waiting or refused, so a caller that needs an
 * approved one has to look at `state`.
 */
export const promoterOf = (world: World, { id }: Member): Promoter | undefined => world.promoters.find(({ memberId }) => memberId === id)

/** Whom a promoter has brought, so many levels below him. */
export const membersBelow = (world: World, promoter: Member, level: number): Member[] =>
  world.members.filter((member) => promotersOf(world.members, member)[level - 1] === promoter)

/**
 * One order can yield several of these, one for each earning on its lines.
 */
interface Earned {
  order: Order
  line: OrderLine
  earning: Earning
}

/** What a promoter earns by his shop, or by whom he has brought; the latest first. */
export const earnedBy = (world: World, { id }: Member, by: 'shop' | 'members'): Earned[] =>
  world.orders
    .filter(({ state }) => state !== 'cancelled')
    .sort((one, other) => other.placedAt - one.placedAt || other.id - one.id)
    .flatMap((order) =>
      earningsOf(order, world.members, world.shopGoods)
        .filter(({ promoterId, level }) => promoterId === id && (by === 'shop') === !level)
        .map((earning) => ({ order, earning, line: order.lines.find((line) => line.id === earning.lineId)! })),
    )

/** What is settled: an order on its way has a settlement that waits for its receipt. */
export const isBilled = ({ order: { state } }: Earned): boolean => state === 'sent' || state === 'received'

/**
 * The sum over all levels, shown beside the rate of the single level that earned: rates of 5, 3
 * and 2 would give 10.
 */
const allRates = levelRates.reduce((sum, rate) => sum + rate, 0)

/** What all lists of earnings say of one. */
function earnedRow(world: World, { order, line }: Earned) {
  // A variant without pictures gets an empty address.
  const variant = rowOf(world.variants, line.variantId)
  return { order_sn: order.number, goods_image_url: variant.pictures[0] ?? '', goods_name: goodsOf(world, variant.id).name }
}

/** Whom the promoter has brought, and how his share comes about. */
const rebateFields = (world: World, { order, earning }: Earned) => ({
  buyer_id: order.memberId,
  buyer_name: rowOf(world.members, order.memberId).name,
  invite_id: earning.level,
  invite_commis_rate: allRates,
  invite_rate: earning.rate,
  invite_all_rate: allRates,
  invite_pay_amount: yuan(earning.amount),
})

/**
 * The level decides which fields follow: 0 gives the `jfx_` ones with the line's price, anything
 * else the `invite_` ones.
 */
export function earnedOrderRow(world: World, earned: Earned) {
  const { order, line, earning } = earned
  return {
    ...earnedRow(world, earned),
    order_state_txt: stateText(world, order),
    goods_num: line.quantity,
    goods_pay_price: yuan(paidFor(order, line)),
    add_time_txt: timeText(order.placedAt),
    ...(earning.level
      ? rebateFields(world, earned)
      : {
          buyer_name: rowOf(world.members, order.memberId).name,
          goods_price: yuan(line.price),
          jfx_commis_rate: earning.rate,
          jfx_commis_amount: yuan(earning.amount),
        }),
  }
}

/**
 * Every state but 'received' reads as 待结算 here, so `isBilled` has to sort out the other orders
 * first.
 */
export function billRow(world: World, earned: Earned) {
  const { order, line, earning } = earned
  const paidAt = timeText(order.finishedAt)
  return {
    ...earnedRow(world, earned),
    bill_state_txt: order.state === 'received' ? '已结算' : '待结算',
    pay_goods_amount: yuan(paidFor(order, line)),
    refund_amount: yuan(line.refunded ?? 0),
    ...(earning.level
      ? { ...rebateFields(world, earned), invite_pay_time: paidAt }
      : { jfx_commis_rate: earning.rate, jfx_pay_amount: yuan(earning.amount), jfx_pay_time: paidAt }),
  }
}

/** What the platform decides about promoters, for the tester's desk. */
export const promoterSteps = (world: World): SellerStep[] =>
  world.promoters.flatMap((one) => {
    // Once decided, a promoter yields no more steps.
    if (one.state !== 'waiting') return []
    const { name } = rowOf(world.members, one.memberId)
    // The new state is part of the id, which keeps the two choices for one member apart.
    const step = (text: string, state: Promoter['state']): SellerStep => ({
      id: `promoter-${one.memberId}-${state}`,
      about: `推广员 ${name}`,
      text,
      take: () => void (one.state = state),
    })
    return [step('通过审核', 'approved'), step('不通过', 'refused')]
  })
