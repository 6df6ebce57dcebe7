/*
 * Answers for the campaigns of the kind `activity`: a paged list with a few goods for each, and a
 * single campaign with all its goods. Both go from a goods id to its row, then to the variant
 * shown, and take picture and price from that variant's row.
 */
import { list, page, type Controller } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import { bannerOf, campaignOf, campaignsOf } from '../rows/goods/campaigns'
import { goodsRow, shownVariant } from '../rows/goods/goods'

export default {
  list({ world, data }) {
    const { rows, more } = page(campaignsOf(world, 'activity'), data)
    const hd_list = rows.map(({ id, title, text, goodsIds }) => ({
      activity_id: id,
      activity_title: title,
      activity_desc: text,
      goods_list: goodsIds.slice(0, 3).map((goodsId) => {
        const { goods_image_url, goods_price } = goodsRow(world, shownVariant(world, rowOf(world.goods, goodsId)))
        return { goods_image: goods_image_url, goods_price }
      }),
    }))
    // Of what `page` tells about further pages, only `hasmore` is passed on.
    return list({ hd_list }, only(more, 'hasmore'))
  },
  // Unlike the list, this gives the campaign's goods whole and without paging, in the order of
  // `goodsIds`.
  index({ world, data }) {
    const campaign = campaignOf(world, 'activity', data.activity_id)
    return {
      activity_banner_url: bannerOf(campaign),
      activity_title: campaign.title,
      activity_desc: campaign.text,
      list: campaign.goodsIds.map((id) =>
        only(goodsRow(world, shownVariant(world, rowOf(world.goods, id))), 'goods_id', 'goods_image_url', 'goods_name', 'goods_price'),
      ),
    }
  },
} satisfies Controller
