import type { Earning, Member, Order, Promoter, ShopGoods } from '../records'
import { paidFor } from './orders'
import { day, now } from './random'

/** Who brought whom; the first buyer stands at the top. */
export const inviters = new Map([[3, 1], [4, 1], [5, 1], [6, 3], [7, 3], [8, 4], [9, 6], [10, 6]])

/** Those who have brought somebody. */
export const promoters = (): Promoter[] =>
  [...new Set(inviters.values())].map((memberId) => ({
    memberId,
    state: 'approved',
    payee: { type: 'bank', holder: memberId === 1 ? '张园' : '王强', account: `621700154001234${5678 + memberId - 1}`, bank: '中国建设银行杭州西湖支行' },
    ...promoterGroup,
  }))

export const promoterGroup = { group: '杭州园艺推广组', hasShop: true }

/** The micro-shop of the first buyer. */
export const shopGoods = (): ShopGoods[] =>
  [1, 10, 2, 15, 4, 12, 13, 6, 3, 14, 11, 16].map((goodsId, place) => ({ id: place + 1, memberId: 1, goodsId, isRecommended: place < 3, addedAt: now() - (60 - place) * day }))

export const shopRate = 8
/** For members whom the promoter has brought, for those whom they have brought, and so on. */
export const levelRates = [5, 3, 1]

/** The promoters above a member, the nearest first. */
export function promotersOf(members: Member[], member: Member | undefined, levels = levelRates.length): Member[] {
  const inviter = levels && member?.inviterId ? members.find(({ id }) => id === member.inviterId) : undefined
  return inviter ? [inviter, ...promotersOf(members, inviter, levels - 1)] : []
}

/** What promoters get for an order once the buyer has received it. */
export function earningsOf(order: Order, members: Member[], shops: ShopGoods[]): Earning[] {
  const above = promotersOf(members, members.find(({ id }) => id === order.memberId))
  return order.lines.flatMap((line) => {
    const row = (promoterId: number, level: number, rate: number): Earning[] => {
      const amount = Math.floor(((paidFor(order, line) - (line.refunded ?? 0)) * rate) / 100)
      return promoterId === order.memberId ? [] : [{ orderId: order.id, lineId: line.id, promoterId, level, rate, amount }]
    }
    const shop = shops.find(({ id }) => id === line.shopGoodsId)
    return [...(shop ? row(shop.memberId, 0, shopRate) : []), ...above.flatMap(({ id }, place) => row(id, place + 1, levelRates[place]!))]
  })
}
