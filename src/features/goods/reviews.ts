import { actionPath, zebopt } from '@/common/app'
import { fieldsOf, readDatas, rowsOf } from '@/common/fields'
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

export async function goodsReviews(goodsId: number, kind: string, page: number) {
  const data = { goods_id: goodsId, type: kind, page: 10, curpage: page }
  const reply = await zebopt({ url: actionPath('goods/goods_evaluate'), data, visible: false })
  return readDatas(reply, (datas) => rowsOf(fieldsOf(datas).goods_eval_list).map(readReview))
}
