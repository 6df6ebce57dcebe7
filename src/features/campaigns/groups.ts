import { memberRequest } from '@/common/app'
import { fieldsOf, isGiven, neededFields, numberOf, rowsOf, textOf } from '@/common/fields'
import { priceText } from '@/common/money'

/** Buyers who take a goods together, at a lower price. */
export type Group = ReturnType<typeof readGroup>

export function readGroup(datas: unknown) {
  const row = neededFields(fieldsOf(datas).pintuan_info)
  return {
    goodsId: textOf(row.goods_id),
    name: textOf(row.goods_name),
    picture: textOf(row.goods_image_url),
    /** Empty when the back end tells none. */
    usualPrice: numberOf(row.goods_price) ? priceText(textOf(row.goods_price)) : '',
    price: priceText(textOf(row.pintuan_price)),
    people: textOf(row.min_num),
    /** Counted from the reply on; 0 when nobody can join any more. */
    secondsLeft: Math.max(0, numberOf(row.pintuan_end_time)),
    missing: numberOf(row.num),
    /** What joins it, as the goods page takes it. */
    logId: textOf(row.log_id),
    buyerId: textOf(row.buyer_id),
    /** The viewer's own order in it. */
    orderId: isGiven(row.order_id) ? textOf(row.order_id) : '',
    members: rowsOf(row.log_list).map((one) => ({ avatar: textOf(one.avatar), name: textOf(one.buyer_name), time: textOf(one.time_text) })),
  }
}

export const groupInfo = (pid: string, bid: string) =>
  memberRequest('pintuan/info', { pintuan_id: pid, buyer_id: bid }, { method: 'GET', read: readGroup })
