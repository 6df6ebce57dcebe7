/*
 * Takes the buyer's review of an instalment. Only an accepted one can be reviewed, and the review
 * moves it to done, so there is just one.
 */
import { refuse, type Controller } from '../frame/controller'
import { only } from '../frame/lookup'
import { yuan } from '../rows/amounts'
import { ownInstalment, projectOf, reviewIn } from '../rows/projects/projects'

export default {
  publish_ordercomment(call) {
    const one = ownInstalment(call)
    return { name: projectOf(call.world, one).title, paytype: one.name, price: yuan(one.amount) }
  },
  image_upload: ({ member, files }) => only((member && files.file) ?? refuse('没有收到图片'), 'file_name', 'file_path'),
  image_delete: ({ world, member, data }) => Number(Boolean(member) && world.files.delete(data.image_name ?? '')),
  publish_addcomment(call) {
    const one = ownInstalment(call)
    if (one.state !== 'accepted') refuse('该任务当前不能评价')
    // Read before the state moves: if reviewIn refuses, the instalment stays accepted and can be
    // tried again.
    one.buyerReview = reviewIn(call.data)
    one.state = 'done'
    return { ok: '评论成功' }
  },
} satisfies Controller
