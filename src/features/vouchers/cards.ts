import { numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import { priceText } from '@/common/money'

/** A voucher or a red packet that the member holds. */
export type Card = ReturnType<typeof readCard>

export type CardDetail = ReturnType<typeof readCardDetail>

/** The back end names the same fields `voucher_…` and `rpacket_…`. */
type Prefix = 'voucher' | 'rpacket'

const states = new Map([[1, '去使用'], [2, '已使用']])

function readTerms(row: Fields, prefix: Prefix) {
  const field = (name: string) => row[`${prefix}_${name}`]
  const limit = field('limit')
  return {
    id: textOf(field('id')),
    /** In yuan. */
    value: priceText(textOf(field('price'))),
    /** From which order on it counts, in yuan. */
    from: numberOf(limit),
    /** The same in words. A text counts even where it reads as zero. */
    limit: limit === 0 || !textOf(limit) ? '不限制金额可用' : `满${textOf(limit)}可用`,
    use: textOf(field('usetype_text')),
    since: textOf(field('start_date_text')),
    until: textOf(field('end_date_text')),
  }
}

export function readCard(row: Fields, prefix: Prefix) {
  const state = row[`${prefix}_state`]
  return {
    ...readTerms(row, prefix),
    state: states.get(numberOf(state)) ?? '已过期',
    /** Used or expired: drawn in grey. */
    isSpent: numberOf(state) > 1,
    picture: textOf(row.voucher_t_customimg ?? row.rpacket_customimg_url),
  }
}

export function readCardDetail(row: Fields, prefix: Prefix) {
  const type = numberOf(row[`${prefix}_usetype`])
  const items = rowsOf(row[`${prefix}_useinfo`])
  return {
    ...readTerms(row, prefix),
    number: textOf(row[`${prefix}_code`]),
    state: textOf(row[`${prefix}_state_text`]),
    /** The only goods classes that it counts for. */
    classes: type === 2 ? items.map((item) => ({ id: textOf(item.gc_id), name: textOf(item.gc_name) })) : undefined,
    /** The only goods that it counts for. */
    goods:
      type === 3
        ? items.map((item) => ({
            id: numberOf(item.goods_id),
            name: textOf(item.goods_name),
            picture: textOf(item.goods_image_url),
            price: textOf(item.goods_promotion_price),
          }))
        : undefined,
  }
}
