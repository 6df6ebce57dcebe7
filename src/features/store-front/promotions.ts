import { fieldsOf, isGiven, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'

/** What a store offers for a time, as a card of its own. */
interface StorePromotion {
  title: string
  from: string
  until: string
  note: string
  /** "满即送": what comes off or along from which amount on. A gift is its picture. */
  rules: { from: string; off: string; gift?: string }[]
  /** "限时折扣": from so many pieces on. */
  atLeast?: string
}

const terms = (row: Fields, name: string, note: string): StorePromotion => ({
  title: textOf(row[name]),
  from: textOf(row.start_time_text),
  until: textOf(row.end_time_text),
  note: textOf(row[note]),
  rules: rowsOf(row.rules).map(({ price, discount, goods_id, goods_image_url }) => ({
    from: textOf(price),
    off: isGiven(discount) ? textOf(discount) : '',
    gift: numberOf(goods_id) > 0 ? textOf(goods_image_url) : undefined,
  })),
})

export function readPromotions(datas: unknown): StorePromotion[] {
  const { mansong, xianshi } = fieldsOf(fieldsOf(datas).promotion)
  return [
    ...(isGiven(mansong) ? [terms(fieldsOf(mansong), 'mansong_name', 'remark')] : []),
    ...(isGiven(xianshi)
      ? [{ ...terms(fieldsOf(xianshi), 'xianshi_name', 'xianshi_explain'), atLeast: textOf(fieldsOf(xianshi).lower_limit) }]
      : []),
  ]
}
