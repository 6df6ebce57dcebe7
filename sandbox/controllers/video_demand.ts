/*
 * Gives one video's address with the details of its store and recommended goods. The store comes
 * from the video's `storeId`, and its `variantId` is handed to `recommended`.
 */
import type { Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { recommended, videoStore } from '../rows/videos'

export default {
  index({ world, data, visitor }) {
    const video = rowOf(world.videos, data.id, '视频不存在')
    const store = rowOf(world.stores, video.storeId)
    return {
      demand_info: { video_url: video.address, ...videoStore(world, store, visitor) },
      recommend_goods_common_list: recommended(world, store, video.variantId, 'goods_price'),
    }
  },
} satisfies Controller
