import { refuse, type Controller } from '../frame/controller'
import { yuan } from '../rows/amounts'
import { ownInstalment, projectOf } from '../rows/projects'

export default {
  publish_ordercomment(call) {
    const one = ownInstalment(call)
    return { name: projectOf(call.world, one).title, paytype: one.name, price: yuan(one.amount) }
  },
  image_upload: ({ member, files }) => (member && files.file) ?? refuse('没有收到图片'),
  image_delete: ({ world, member, data }) => Number(Boolean(member) && world.files.delete(data.image_name ?? '')),
  publish_addcomment(call) {
    const { data } = call
    const one = ownInstalment(call)
    if (one.state !== 'accepted') refuse('该任务当前不能评价')
    if (!data.content) refuse('评论内容不能为空')
    const [attitude = 0, quality = 0, speed = 0] = [data.taidu, data.zhiliang, data.sudu].map(Number)
    const pictures = Object.entries(data).flatMap(([name, value]) => (/^pic\[/.test(name) && value ? [value] : []))
    one.state = 'done'
    one.buyerReview = { text: data.content, attitude, quality, speed, isAnonymous: data.is_anonymous === '1', pictures }
    return { ok: 1 }
  },
} satisfies Controller
