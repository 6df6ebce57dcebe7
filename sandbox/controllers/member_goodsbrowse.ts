/*
 * Shows a member the goods they have looked at, latest glance first, and clears that history. Both
 * handlers work on the world's shared glances and so filter by member.
 */
import { list, page, type Controller } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import { goodsRow } from '../rows/goods/goods'

export default {
  browse_list({ world, member, data }) {
    const own = world.glances.filter((one) => one.memberId === member.id).sort((one, other) => other.at - one.at)
    const { rows, more } = page(own, data)
    const goodsbrowse_list = rows.map(({ variantId }) => {
      const { goods_id, goods_name, goods_image_url, goods_price } = goodsRow(world, rowOf(world.variants, variantId))
      // The client reads the price here as goods_promotion_price, though it is the goods_price of
      // the common goods row.
      return { goods_id, goods_name, goods_image_url, goods_promotion_price: goods_price }
    })
    return list({ goodsbrowse_list }, only(more, 'hasmore'))
  },
  browse_clearall({ world, member }) {
    world.glances = world.glances.filter((one) => one.memberId !== member.id)
    return 1
  },
} satisfies Controller
