/*
 * Asks as a guest for one page of a goods' reviews, of the kind whose `value` goes out as `type`,
 * and reads the reply's `goods_eval_list` with `readReview`.
 */
import { guestRequest } from '@/common/app'
import { listOf } from '@/common/fields'
import { readReview } from './records'

/** The kinds of reviews, by the value that asks for them. */
export const reviewKinds = [
  { value: '', name: '全部评价' },
  { value: '1', name: '好评' },
  { value: '2', name: '中评' },
  { value: '3', name: '差评' },
  { value: '4', name: '订单晒图' },
  { value: '5', name: '追加评价' },
]

export const goodsReviews = (goodsId: number, kind: string, page: number) =>
  guestRequest('goods/goods_evaluate', { goods_id: goodsId, type: kind }, {
    method: 'GET',
    page,
    silent: true,
    read: listOf('goods_eval_list', readReview),
  })
