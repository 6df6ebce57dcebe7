import { now } from '../data/random'
import { list, page, type Controller } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import { timeText } from '../rows/dates'
import { done, refused } from '../rows/status'

export default {
  demand_lists({ world, data }) {
    const about = (id: number) => {
      const { memberId, text } = rowOf(world.demandMessages, id)
      return { member_name: rowOf(world.members, memberId).name, comment_message: text }
    }
    const found = world.demandMessages.filter(({ demandId }) => demandId === Number(data.demand_id)).toReversed()
    const { rows, more } = page(found, data)
    const comment_list = rows.map(({ id, memberId, text, at, upBy, answersId }) => {
      const author = rowOf(world.members, memberId)
      return {
        message_id: id,
        member_avatar: author.avatar,
        member_name: author.name,
        time: timeText(at),
        message_content: text,
        message_up: upBy.length,
        item: answersId ? [about(answersId)] : [],
      }
    })
    return list({ comment_list }, more)
  },
  demand_save({ world, member, data }) {
    const demand = rowOf(world.demands, data.demand_id, '需求不存在')
    const text = (data.content ?? '').trim()
    if (!text) return refused('请填写留言内容')
    const answersId = data.message_id ? rowOf(world.demandMessages, data.message_id, '留言不存在').id : undefined
    world.demandMessages.push({ id: nextId(world.demandMessages), demandId: demand.id, memberId: member.id, text, at: now(), upBy: [], answersId })
    return done('评论成功')
  },
  comment_up({ world, member, data }) {
    const { upBy } = rowOf(world.demandMessages, data.id, '留言不存在')
    if (upBy.includes(member.id)) return refused('您已经顶过了')
    upBy.push(member.id)
    return done('点赞成功')
  },
} satisfies Controller
