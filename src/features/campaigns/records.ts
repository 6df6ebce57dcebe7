import { fieldsOf, listOf, neededFields, numberOf, rowsOf, textOf, type Fields } from '@/common/fields'

/** A goods that a campaign makes cheaper, or puts forward at its usual price. Amounts are texts in yuan. */
export type CampaignGoods = ReturnType<ReturnType<typeof readGoods>>

/** One campaign on a list. */
export interface ListedCampaign {
  id: string
  picture: string
  title: string
  text: string
  goods: CampaignGoods[]
  /** Flash sales only. */
  logo: string
  daysLeft: string
}

/** What stands over the goods of a campaign. */
export interface CampaignHead {
  banner: string
  title: string
  text: string
  /** Counted from the reply on; 0 when it doesn't run. */
  secondsLeft: number
}

/** The back end calls the same things differently in each kind of campaign. */
const readGoods = (price: string) => (row: Fields) => ({
  id: textOf(row.goods_id),
  picture: textOf(row.goods_img_url) || textOf(row.image_url) || textOf(row.goods_image) || textOf(row.goods_image_url),
  name: textOf(row.goods_name),
  price: textOf(row[price]),
  /** Empty where nothing is cheaper. */
  usualPrice: price === 'goods_price' ? '' : textOf(row.goods_price),
  /** How much of it has been sold, in percent; spike sales tell it. */
  sold: Math.min(100, Math.max(0, numberOf(row.spike_percent))),
  /** In words, as "6折"; flash sales tell it. */
  discount: textOf(row.flash_discount),
})

const listed = (id: unknown, picture: unknown, goods: unknown, price: string, more: Partial<ListedCampaign> = {}): ListedCampaign => ({
  id: textOf(id),
  picture: textOf(picture),
  title: '',
  text: '',
  logo: '',
  daysLeft: '',
  goods: rowsOf(goods).map(readGoods(price)),
  ...more,
})

export function readSpikes(datas: unknown): ListedCampaign[] {
  const { spike_list, recommend_goods } = fieldsOf(datas)
  const goods = fieldsOf(recommend_goods)
  return rowsOf(spike_list).map((row) => listed(row.spike_id, row.spike_common_bg, goods[textOf(row.spike_id)], 'spike_price'))
}

export const readFlashes = listOf('flash_list', (row) =>
  listed(row.flash_id, row.flash_pic_url, row.g_list, 'flash_price', {
    title: textOf(row.flash_name),
    text: textOf(row.flash_explain),
    logo: textOf(row.flash_brand_url),
    daysLeft: textOf(row.exp_day),
  }),
)

export const readActivities = listOf('hd_list', (row) =>
  listed(row.activity_id, '', row.goods_list, 'goods_price', { title: textOf(row.activity_title), text: textOf(row.activity_desc) }),
)

/** A page of a campaign's goods, with what stands over them. */
export interface CampaignPage {
  head: CampaignHead
  goods: CampaignGoods[]
}

const timed = (info: string, banner: string, price: string) => (datas: unknown): CampaignPage => {
  const record = neededFields(datas)
  const fields = fieldsOf(record[info])
  return {
    head: { banner: textOf(fields[banner]), title: '', text: '', secondsLeft: numberOf(fields.to_time) },
    goods: rowsOf(record.goods_list).map(readGoods(price)),
  }
}
export const readSpike = timed('spike_info', 'spike_banner', 'spike_price')
export const readFlash = timed('flash_info', 'flash_banner_url', 'flash_price')

export function readActivity(datas: unknown): CampaignPage {
  const record = neededFields(datas)
  return {
    head: { banner: textOf(record.activity_banner_url), title: textOf(record.activity_title), text: textOf(record.activity_desc), secondsLeft: 0 },
    goods: rowsOf(record.list).map(readGoods('goods_price')),
  }
}
