/*
 * Makes the reviews and orders that the lists show, from the goods, variants and members handed
 * in. Orders come from short rows: a hand-written table, older ones, those of other members, and a
 * companion for a group purchase. The function orders fills in each row's numbers, dates, prices
 * and codes. Order and line ids are counted along the way, so rows must keep their sequence for
 * references such as reviewedLine to hold.
 */
import { pictureAddress } from '../frame/addresses'
import type { Goods, GoodsVariant, Member, Order, OrderLine, RedeemCode, Review } from '../records'
import type { DrawnGoods } from './goods'
import { colourOf } from './looks'
import { day, dice, now } from './random'

const good = ['品相很好，包装严实，到货第二天就用上了。', '比图片还漂亮，老板还教了怎么养护。', '发货快，尺寸和描述一致，会回购。', '工地上用的，质量过关，价格实在。', '装好以后整个院子都不一样了，邻居都来问链接。']
const medium = ['东西还行，物流慢了两天。', '颜色和照片有一点差别，可以接受。', '中规中矩，价格再低点就好了。']
const bad = ['到货有破损，客服处理得太慢。', '比想象的小，没有达到预期。']
/** Written a month later, or sooner. */
const later = ['用了一个月再来评价，状态很好。', '越看越喜欢，已经推荐给朋友了。', '一个月风吹雨打，还和新的一样。']
const soon = ['又看了几天，状态很好。', '越看越喜欢，已经推荐给朋友了。', '邻居看了也想要一份。']

const reviewedLine = 14

/** The samples have many reviews, so that their lists have pages. */
export function reviews(goods: DrawnGoods[], variants: GoodsVariant[]): Review[] {
  const rows: Review[] = []
  for (const { id: goodsId, kind, name } of goods) {
    const roll = dice(goodsId * 31)
    const own = variants.filter((variant) => variant.goodsId === goodsId)
    // Goods 1 gets 36 reviews, the other samples 6 each, and goods from the catalogue up to 4.
    const count = goodsId === 1 ? 36 : goodsId < 100 ? 6 : roll.between(0, 4)
    for (let place = 0; place < count; place++) {
      // Low scores are spread by place: goods 1 gets them at places 2, 16 and 30. Otherwise three
      // picks in four are a 5.
      const score = (place + goodsId) % 14 === 3 ? roll.pick([3, 2, 1]) : roll.pick([5, 5, 5, 4])
      const age = roll.between(2, 200)
      const at = now() - age * day
      // The second review passes place + 5, and with at most three photos each the two sets don't
      // overlap.
      const photos = (seed: number) => [0, 1, 2].slice(0, roll.between(1, 3)).map((more) => pictureAddress(kind, goodsId * 10 + ((seed + more) % 10), colourOf(name)))
      // Members 3 to 20 are the reviewers. A second review comes 30 days after the first but no
      // later than yesterday, so one written 10 days ago gets its second yesterday, with a text
      // that doesn't speak of a month.
      rows.push({
        id: rows.length + 1,
        variantId: roll.pick(own).id,
        memberId: roll.between(3, 20),
        score,
        text: roll.pick(score > 3 ? good : score > 1 ? medium : bad),
        at,
        pictures: roll.chance(35) ? photos(place) : [],
        answer: roll.chance(30) ? '感谢支持，有任何问题随时联系客服。' : '',
        ...(roll.chance(20) && { again: { text: roll.pick(age > 30 ? later : soon), at: Math.min(at + 30 * day, now() - day), pictures: roll.chance(40) ? photos(place + 5) : [], answer: '' } }),
      })
    }
  }
  // What the first buyer wrote of his order 13, and may add to.
  rows.push({ id: rows.length + 1, variantId: 1601, memberId: 1, lineId: reviewedLine, score: 5, text: '三十米够用，收放很顺手。', at: now() - 10 * day, pictures: [], answer: '' })
  // Ids were given before sorting, so they say nothing about the date.
  return rows.sort((one, other) => other.at - one.at)
}

type State = Order['state']
type Row = [lines: [variantId: number, quantity: number, more?: Partial<OrderLine>][], state: State, daysAgo: number, more?: Partial<Order>]

/** Orders of the first buyer, at least one for each state that a list can show; redeem codes have the ids 7 to 9. */
const table: Row[] = [
  [[[1401, 2]], 'new', 0],
  [[[101, 1]], 'paid', 1],
  [[[201, 20]], 'sent', 4],
  [[[1301, 1]], 'received', 12],
  [[[1101, 1]], 'cancelled', 20],
  [[[601, 1]], 'new', 0],
  [[[501, 2]], 'paid', 3],
  [[[501, 1]], 'new', 1],
  [[[501, 1]], 'received', 9],
  [[[1401, 1]], 'new', 2, { payWay: 'chain', receiver: { name: '张园', phone: '13800000001', address: 'Arbena西湖自提点 文三路398号' } }],
  [[[1501, 2], [202, 10]], 'received', 7, { message: '请放在院门内', invoiceId: 2 }],
  [[[301, 1]], 'paid', 2, { groupBuy: { logId: 1, buyerId: 1, waits: true } }],
  [[[1601, 1]], 'received', 15],
  [[[102, 1], [1001, 1]], 'sent', 5, { freight: 6000, discounts: ['满500.00减30.00', '店铺代金券20.00'] }],
]

/** Long done: what fills the lists' further pages. */
const older = (variants: GoodsVariant[]): Row[] =>
  Array.from({ length: 24 }, (_, place) => {
    // Goods above 100 come from the catalogue, which keeps the samples out of these orders.
    const variant = dice(place + 7).pick(variants.filter(({ goodsId }) => goodsId > 100))
    return [[[variant.id, (place % 3) + 1]], place % 6 === 5 ? 'cancelled' : 'received', 45 + place * 9]
  })

/** Somebody who has joined the first buyer's group. */
const companion: Row = [[[301, 1]], 'paid', 1, { memberId: 5, groupBuy: { logId: 1, buyerId: 1, waits: true } }]

const places = ['浙江省 杭州市 滨江区 江南大道588号', '上海市 上海市 徐汇区 漕溪北路18号', '江苏省 苏州市 姑苏区 平江路66号']

/** Forty orders of other members at the first store, and some redeem codes: enough for pages in the store's own lists. */
function ofOthers(members: Member[]): Row[] {
  // Members 3 to 20 take turns as buyers; with none of them in the list, the lookup below would
  // throw.
  const buyers = members.filter(({ id }) => id >= 3 && id <= 20)
  const states: State[] = ['paid', 'new', 'sent', 'received', 'received', 'paid', 'sent', 'received', 'cancelled', 'new']
  return Array.from({ length: 48 }, (_, place) => {
    const { id: memberId, name, phone } = buyers[place % buyers.length]!
    const receiver = { name, phone, address: places[place % places.length]! }
    const state = states[place % states.length]!
    // An order counts as finished 4 days after it was placed and as sent after 0.6 of a day.
    // Starting at 6 days for received ones and 1 for sent ones keeps those dates in the past.
    const daysAgo = state === 'new' ? place / 20 : state === 'received' ? 6 + place : 1 + place / 10
    // The last eight buy variant 501 for redeem codes. Those aren't shipped, and orders makes no
    // codes for the state sent, so it becomes paid here.
    if (place >= 40) return [[[501, 1 + (place % 2)]], state === 'sent' ? 'paid' : state, daysAgo, { memberId, receiver }]
    // Every fourth order takes variant 1001, the others one of goods 1. At place 6 that is one
    // piece of 107, with shopGoodsId 1.
    const first: Row[0][0] = [place % 4 ? 101 + (place % 8) : 1001 + (place % 4), 1 + (place % 3), place % 3 ? {} : { shopGoodsId: place % 4 ? 1 : 2 }]
    return [place % 5 ? [first] : [first, [1003, 2]], state, daysAgo, { memberId, receiver, message: place % 6 ? '' : '送货前请打电话' }]
  })
}

/** What the buyer paid for a line: its share of the order's total without freight. */
export function paidFor({ lines, total, freight }: Order, line: OrderLine): number {
  const costOf = ({ price, quantity, off = 0 }: OrderLine) => price * quantity - off
  // With lines of 3000 and 7000 and a total of 10500 that includes 1000 freight, the first line's
  // share is 3000 * 9500 / 10000 = 2850. Rounding down keeps the shares from adding up to more
  // than was paid, and a sum of 0 gives 0 instead of a division by zero.
  const sum = lines.reduce((all, one) => all + costOf(one), 0)
  return sum ? Math.floor((costOf(line) * (total - freight)) / sum) : 0
}

export function orders(variants: GoodsVariant[], goods: Goods[], members: Member[]): Order[] {
  let lineId = 0
  // The table comes first so that its orders keep the ids 1 to 14 whatever the generated rows are;
  // companion goes last.
  return [...table, ...older(variants), ...ofOthers(members), companion].map(([bought, state, daysAgo, more], place) => {
    const id = place + 1
    const number = `8000${String(id).padStart(8, '0')}`
    // The 600 keeps an order of today, and its payment 90 later, before the present.
    const placedAt = now() - daysAgo * day - 600
    // Store, gifts and group terms come from the first line's goods, so all lines of a row must
    // belong to one store.
    const { storeId, redeem, gifts = [], groupBuy } = goods.find((one) => one.id === variants.find((variant) => variant.id === bought[0]![0])!.goodsId)!
    const percent = more?.groupBuy && groupBuy ? groupBuy.percent : 100
    const lines = bought.map(([variantId, quantity, line]) => ({ ...line, id: ++lineId, variantId, quantity, price: Math.round((variants.find((variant) => variant.id === variantId)!.price * percent) / 100) }))
    const was = (...states: State[]) => states.includes(state)
    // Counts 2500 for each discount. The two of order 14, 30.00 and 20.00, make 5000 together, so
    // only their sum agrees with the texts.
    const off = (more?.discounts?.length ?? 0) * 2500
    // The spread of more comes last and replaces defaults such as memberId, receiver and freight.
    // The total is worked out before that, so it has to take freight and discounts from more
    // itself.
    return {
      id,
      number,
      payNumber: redeem ? number : `9${number}`,
      memberId: 1,
      storeId,
      state,
      placedAt,
      paidAt: was('paid', 'sent', 'received') ? placedAt + 90 : undefined,
      sentAt: was('sent', 'received') && !redeem ? placedAt + 0.6 * day : undefined,
      finishedAt: was('received') ? placedAt + 4 * day : undefined,
      lines,
      gifts,
      discounts: [],
      freight: 0,
      total: lines.reduce((sum, { price, quantity }) => sum + price * quantity, 0) + (more?.freight ?? 0) - off,
      receiver: { name: '张园', phone: '13800000001', address: '浙江省 杭州市 西湖区 西溪花园9幢101室' },
      message: '',
      payWay: 'online',
      shipping: was('sent', 'received') && !redeem ? { company: '顺丰速运', number: `SF14${String(id).padStart(10, '0')}` } : undefined,
      codes: redeem && was('paid', 'received') ? redeemCodes(id, bought[0]![1], was('received') ? placedAt + 4 * day : undefined) : [],
      resends: 0,
      ...more,
    }
  })
}

/**
 * Each code has a dice of its own, from order id and place: order 7 with two pieces uses 700 and
 * 701. Up to 100 codes an order, no two orders share one.
 */
export const redeemCodes = (orderId: number, count: number, usedAt?: number): RedeemCode[] =>
  Array.from({ length: count }, (_, place) => ({ code: String(dice(orderId * 100 + place).between(1e11, 1e12 - 1)), usedAt }))
