/*
 * Answers a paged list of flash sales and the page of a single sale. Both take campaigns of the
 * type 'flash' and build the goods rows with `campaignGoods`, so prices come from one place.
 * Nothing is written here; the state of a sale follows from the clock at each request.
 */
import { day, now } from '../data/random'
import { pictureAddress } from '../frame/addresses'
import { list, page, type Controller } from '../frame/controller'
import { only } from '../frame/lookup'
import type { Campaign } from '../records'
import { bannerOf, campaignGoods, campaignOf, campaignsOf, secondsLeft } from '../rows/goods/campaigns'

/**
 * The start is tested first, so a sale still to come is 'unflash' even if it ends within three
 * days. A running sale with two days left is 'oldflash', one with five days left is ''.
 */
const stateOf = ({ startsAt, endsAt }: Campaign) => (startsAt > now() ? 'unflash' : endsAt < now() + 3 * day ? 'oldflash' : '')

export default {
  flash_list({ world, data }) {
    // The filter runs before paging, so pages hold only sales of the wanted state; without `state`
    // that is ''.
    const { rows, more } = page(campaignsOf(world, 'flash', (one) => stateOf(one) === (data.state ?? '')), data)
    const flash_list = rows.map((one) => ({
      flash_id: one.id,
      flash_pic_url: pictureAddress('view', one.id),
      exp_day: Math.ceil(secondsLeft(one.endsAt) / day),
      flash_brand_url: pictureAddress('brand', one.id),
      flash_name: one.title,
      flash_explain: one.text,
      g_list: one.goodsIds.slice(0, 4).map((id) => {
        // Takes the picture out under its new name; `only` then cuts the rest down to the two
        // prices.
        const { goods_img_url: image_url, ...row } = campaignGoods(world, one, id)
        return { image_url, ...only(row, 'flash_price', 'goods_price') }
      }),
    }))
    return list({ flash_list }, only(more, 'hasmore'))
  },
  flash_detial({ world, data }) {
    const campaign = campaignOf(world, 'flash', data.flash_id)
    const { rows, more } = page(campaign.goodsIds, data)
    // `to_time` stays 0 until the sale has begun. The discount is written in tenths of the price:
    // a `percent` of 85 becomes 8.5折.
    return list(
      {
        flash_info: { flash_banner_url: bannerOf(campaign), to_time: campaign.startsAt > now() ? 0 : secondsLeft(campaign.endsAt) },
        goods_list: rows.map((id) => ({ ...campaignGoods(world, campaign, id), flash_discount: `${campaign.percent / 10}折` })),
      },
      only(more, 'hasmore'),
    )
  },
} satisfies Controller
