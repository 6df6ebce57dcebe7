/*
 * Takes the store's review of an instalment and shows the project it belongs to. Both actions find
 * the instalment through own, which goes by the store of its bid.
 */
import type { Instalment } from '../data/demands'
import { refuse, type Call, type Controller } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import { yuan } from '../rows/amounts'
import { timeText } from '../rows/dates'
import { stageOf } from '../rows/projects/demands'
import { projectOf, reviewIn } from '../rows/projects/projects'

/** An instalment of the store's own projects. */
function own({ world, seller, data }: Call): Instalment {
  const all = world.instalments.filter(({ bidId }) => rowOf(world.bids, bidId).storeId === seller.storeId)
  return rowOf(all, data.id, '任务不存在')
}

export default {
  publish_sellerordercomment(call) {
    const { world } = call
    const one = own(call)
    const demand = projectOf(world, one)
    return {
      name: demand.title,
      fabu_name: rowOf(world.members, demand.memberId).name,
      fabu_time: timeText(demand.publishedAt),
      status: stageOf(demand).status,
      total_amount: yuan(one.amount),
    }
  },
  image_upload: ({ seller, files }) => only((seller && files.file) ?? refuse('没有收到图片'), 'file_name', 'file_path'),
  image_delete: ({ world, seller, data }) => Number(Boolean(seller) && world.files.delete(data.image_name ?? '')),
  publish_addsellercomment(call) {
    const one = own(call)
    // The state stays as it is here, so the stored review itself bars a second one. Done is
    // allowed because the buyer's review leads there, which lets either side write first.
    if ((one.state !== 'accepted' && one.state !== 'done') || one.storeReview) refuse('该任务当前不能评价')
    one.storeReview = reviewIn(call.data)
    return { ok: '评论成功' }
  },
} satisfies Controller
