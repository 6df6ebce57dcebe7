/*
 * Runs group buying: an order joins a group or opens one, waits, and goes on once enough orders of
 * the group are paid. A group does not list its members; they are read from the orders whose
 * groupBuy carries its id, so a cancelled order gives its place back. groupFor works before the
 * order exists, while completeGroup must run after paidAt is set, because it counts by that.
 */
import { day, now } from '../../data/random'
import { refuse, type Fields } from '../../frame/controller'
import { nextId, rowOf } from '../../frame/lookup'
import type { Group, Member, Order } from '../../records'
import type { World } from '../../world'
import { share, yuan } from '../amounts'
import { timeText } from '../dates'
import { goodsOf, runningGroupBuy } from '../goods/goods'
import type { PurchaseLine } from './purchase'

export const ordersOf = (world: World, { id }: Group): Order[] => world.orders.filter(({ groupBuy, state }) => groupBuy?.logId === id && state !== 'cancelled')
const paidOrders = (world: World, group: Group) => ordersOf(world, group).filter(({ paidAt }) => paidAt)
const isOpen = ({ completedAt, endsAt }: Group) => !completedAt && endsAt > now()

/**
 * Both the group's id and that of the member who opened it must match. A missing one becomes NaN,
 * which equals nothing, and is refused.
 */
const groupOf = (world: World, id: string | undefined, memberId: string | undefined): Group =>
  world.groups.find((one) => one.id === Number(id) && one.memberId === Number(memberId)) ?? refuse('拼团不存在')

/** The group for an order that is being placed: the one that the buyer joins, or a new one. */
export function groupFor(world: World, member: Member, data: Fields, lines: PurchaseLine[]): Order['groupBuy'] {
  const [line] = lines
  const groupBuy = line && runningGroupBuy(line.goods)
  // Only the first line decides. Without the request for a group, or without a running offer, the
  // order is an ordinary one.
  if (data.pintuan !== '1' || !groupBuy) return undefined
  // A log_id that is missing or 0 opens a new group.
  if (Number(data.log_id)) {
    const group = groupOf(world, data.log_id, data.buyer_id)
    const orders = ordersOf(world, group)
    if (goodsOf(world, group.variantId) !== line.goods) refuse('该商品不属于这个拼团')
    if (orders.some(({ memberId }) => memberId === member.id)) refuse('您已参加该拼团')
    if (!isOpen(group)) refuse('该拼团已经结束，请重新开团')
    // Who has ordered and not paid yet keeps his place.
    if (orders.length >= group.people) refuse('该拼团名额已满，请重新开团')
    return { logId: group.id, buyerId: group.memberId, waits: true }
  }
  const id = nextId(world.groups)
  // A group runs for a day but not beyond its offer: with 5 hours of the offer left, it ends in 5
  // hours.
  world.groups.push({ id, memberId: member.id, variantId: line.variant.id, people: groupBuy.people, endsAt: Math.min(now() + day, groupBuy.endsAt) })
  return { logId: id, buyerId: member.id, waits: true }
}

/** Somebody has paid: with the last one all orders go on. */
export function completeGroup(world: World, { groupBuy }: Order): void {
  const group = groupBuy && rowOf(world.groups, groupBuy.logId)
  // For 3 people, the second payment stops here and the third completes the group.
  if (!group || paidOrders(world, group).length < group.people) return
  group.completedAt = now()
  // The groupBuy of the order just paid can be copied to the others, since logId and buyerId are
  // the same throughout a group.
  for (const order of ordersOf(world, group)) order.groupBuy = { ...groupBuy, waits: false }
}

export function groupInfo(world: World, data: Fields, visitor: Member | undefined) {
  const group = groupOf(world, data.pintuan_id, data.buyer_id)
  const variant = rowOf(world.variants, group.variantId)
  const goods = goodsOf(world, variant.id)
  const paid = paidOrders(world, group)
  // Those of a group that has failed are cancelled.
  const members = paid.length ? paid : world.orders.filter(({ groupBuy }) => groupBuy?.logId === group.id && groupBuy.hasFailed)
  // num is what is still missing: 3 people with 1 paid leave 2. order_id is the visitor's own
  // order, paid or not, and undefined for a visitor who is not logged in or takes no part.
  return {
    goods_id: variant.id,
    goods_name: goods.name,
    goods_image_url: variant.pictures[0],
    goods_price: yuan(variant.price),
    pintuan_price: yuan(share(variant.price, goods.groupBuy?.percent ?? 100)),
    min_num: group.people,
    pintuan_end_time: isOpen(group) ? group.endsAt - now() : 0,
    num: group.people - members.length,
    log_id: group.id,
    buyer_id: group.memberId,
    order_id: [...ordersOf(world, group), ...members].find(({ memberId }) => memberId === visitor?.id)?.id,
    log_list: members.map(({ memberId, paidAt = 0 }) => {
      const { name, avatar } = rowOf(world.members, memberId)
      return { avatar, buyer_name: name, time_text: timeText(paidAt) }
    }),
  }
}
