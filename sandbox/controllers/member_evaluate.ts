/*
 * Lets a member review the lines of an order and later add to those reviews. The handlers that
 * show a form and the ones that save it pass through the same gate, toReview or toReviewAgain, so
 * an order that no longer qualifies is refused at both moments. Answers arrive as flat form
 * fields, which fieldsUnder gathers by key before they are written to the world's reviews.
 */
import { now } from '../data/random'
import { refuse, type Call, type Controller, type Fields } from '../frame/controller'
import { nextId, only, rowOf } from '../frame/lookup'
import type { OrderLine, Review } from '../records'
import { lineRows } from '../rows/orders/orderLists'
import { ownOrder } from '../rows/orders/orders'
import { canReview, canReviewAgain, ownReviews } from '../rows/orders/orderStates'
import { goodsOf } from '../rows/goods/goods'

function toReview(call: Call) {
  const order = ownOrder(call)
  if (!canReview(call.world, order)) refuse('该订单不能评价或已评价')
  return order
}

function toReviewAgain(call: Call) {
  const order = ownOrder(call)
  if (!canReviewAgain(call.world, order)) refuse('该订单不能追加评价')
  return ownReviews(call.world, order)
}

/** The fields "goods[25][comment]" of one key, the pictures by the addresses that uploads were given. */
const fieldsUnder = (data: Fields, key: number) => {
  const field = (name: string) => data[`goods[${key}]${name}`] ?? ''
  // Empty slots are dropped, so slots 0 and 3 alone give two pictures; slots past 4 are not read.
  const pictures = [0, 1, 2, 3, 4].map((slot) => field(`[evaluate_image][${slot}]`)).filter(Boolean)
  return { text: field('[comment]').trim(), score: Number(field('[score]')), isAnonymous: field('[anony]') === '1', pictures: pictures.map((name) => `/mo_bile/file/${name}`) }
}

function review({ world, member, data }: Call, line: OrderLine, key: number): Review {
  const { text, score, isAnonymous, pictures } = fieldsUnder(data, key)
  // Put as a negation so that NaN from a non-numeric score is refused too; a missing score becomes
  // 0 and fails as well.
  if (!(score >= 1 && score <= 5)) refuse('请为商品评分')
  return { id: nextId(world.reviews), variantId: line.variantId, memberId: member.id, lineId: line.id, score, text, isAnonymous, pictures, at: now(), answer: '' }
}

export default {
  index(call) {
    const order = toReview(call)
    return {
      order_goods: lineRows(call.world, order).map((line) => only(line, 'rec_id', 'goods_name', 'goods_image_url')),
      store_info: { is_own_mall: String(Number(rowOf(call.world.stores, order.storeId).ownMall)) },
    }
  },
  save(call) {
    const { reviews } = call.world
    // The new reviews are all built before unshift runs, so one bad score stores none of them. For
    // the same reason nextId gives the same number for each line, and place sets them apart: from
    // 41, three lines get 41, 42 and 43.
    reviews.unshift(...toReview(call).lines.map((line, place) => ({ ...review(call, line, line.id), id: nextId(reviews) + place })))
    return 1
  },
  again: (call) => ({
    evaluate_goods: toReviewAgain(call).map(({ id, variantId, text }) => ({
      geval_id: String(id),
      geval_goodsname: goodsOf(call.world, variantId).name,
      geval_goodsimage: rowOf(call.world.variants, variantId).pictures[0],
      geval_content: text,
    })),
  }),
  save_again(call) {
    // Here the key is the id of the earlier review, not of the order line.
    const reviews = toReviewAgain(call).map((one) => ({ one, more: fieldsUnder(call.data, one.id) }))
    if (!reviews.some(({ more }) => more.text || more.pictures.length)) refuse('请填写追加评价')
    // Reviews left blank are passed over, but at least one must have text or a picture.
    for (const { one, more } of reviews) if (more.text || more.pictures.length) one.again = { text: more.text, at: now(), pictures: more.pictures, answer: '' }
    return 1
  },
  vr(call) {
    const order = toReview(call)
    return { order_info: only(lineRows(call.world, order)[0]!, 'goods_id', 'goods_name', 'goods_image_url') }
  },
  save_vr(call) {
    const [line] = toReview(call).lines
    call.world.reviews.unshift(review(call, line!, line!.variantId))
    return 1
  },
} satisfies Controller
