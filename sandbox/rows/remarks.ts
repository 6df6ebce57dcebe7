import type { Remark } from '../data/comments'
import { now } from '../data/random'
import { list, page, type Call } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import { timeText } from './dates'

/** These actions say how they ended by a status of their own. */
const refused = (message: string) => ({ status: '0', message })
const done = (message: string) => ({ status: '1', message })

/** A page of what was `found` among `all`, the latest first; `names` are the fields that differ from list to list. */
export function remarksPage({ world, data }: Call, all: readonly Remark[], found: readonly Remark[], names: { id: string; text: string; ups: string }) {
  const about = ({ memberId, text }: Remark) => ({ member_name: rowOf(world.members, memberId).name, comment_message: text })
  const { rows, more } = page(found.toReversed(), data)
  const comment_list = rows.map((one) => ({
    member_name: rowOf(world.members, one.memberId).name,
    [names.id]: one.id,
    [names.text]: one.text,
    [names.ups]: String(one.upBy.length),
    member_avatar: rowOf(world.members, one.memberId).avatar,
    time: timeText(one.at),
    item: one.answersId ? [about(rowOf(all, one.answersId))] : undefined,
  }))
  return list({ comment_list }, more)
}

/** Adds what the member says, perhaps as an answer; `under` puts it under its subject. */
export function addRemark<One extends Remark>({ member }: Call, all: One[], text = '', answers: string | undefined, under: (remark: Remark) => One) {
  if (!text.trim()) return refused('请填写内容')
  const answersId = answers ? rowOf(all, answers, '评论不存在').id : undefined
  all.push(under({ id: nextId(all), memberId: member.id, text: text.trim(), at: now(), upBy: [], answersId }))
  return done('评论成功')
}

export function agree({ member }: Call, { upBy }: Pick<Remark, 'upBy'>) {
  if (upBy.includes(member.id)) return refused('您已经顶过了')
  upBy.push(member.id)
  return done('点赞成功')
}
