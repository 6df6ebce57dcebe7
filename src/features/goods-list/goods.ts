import { flagOf, isGiven, listOf, numberOf, textOf, type Fields } from '@/common/fields'

/** One goods in a list. */
export type ListedGoods = ReturnType<typeof readListedGoods>

const badgesOf = (row: Fields): string[] =>
  [
    flagOf(row.is_virtual) && '虚拟',
    flagOf(row.is_presell) && '预',
    flagOf(row.is_fcode) && 'F',
    (isGiven(row.group_flag) || isGiven(row.xianshi_flag)) && '降',
    flagOf(row.have_gift) && '赠',
  ].filter((badge) => badge !== false)

export const readListedGoods = (row: Fields) => ({
  id: numberOf(row.goods_id),
  /** What a promoter's shop knows it by. */
  fid: numberOf(row.jfx_id),
  name: textOf(row.goods_name),
  jingle: textOf(row.goods_jingle),
  /** In yuan, as sent. */
  price: textOf(row.goods_price),
  picture: textOf(row.goods_image_url),
  sold: textOf(row.goods_salenum) || textOf(row.sale_count) || '0',
  /** Cheaper for those who buy by phone. */
  forPhones: isGiven(row.sole_flag),
  /** One or two signs each: "虚拟", "预", "F", "降", "赠". */
  badges: badgesOf(row),
  store: { id: numberOf(row.store_id), name: textOf(row.store_name), isOwnMall: flagOf(row.is_own_mall) },
})

/** The rows of a reply whose `datas` holds a `goods_list`. */
export const readGoodsList = listOf('goods_list', readListedGoods)
