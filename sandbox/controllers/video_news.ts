/*
 * Shows one news item with the goods it names, looking up each variant id in turn.
 */
import type { Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { timeText } from '../rows/dates'
import { videoGoods } from '../rows/videos'

export default {
  index({ world, data }) {
    const news = rowOf(world.videoNews, data.id, '新闻不存在')
    // Changes the shared row, so the class list's `new_count` rises with each opening.
    news.views++
    return {
      news_info: { news_title: news.title, new_time: timeText(news.at).slice(0, 16), content: news.blocks },
      goods_common_list: news.variantIds.map((id) => videoGoods(world, rowOf(world.variants, id), 'price')),
    }
  },
} satisfies Controller
