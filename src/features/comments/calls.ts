import { buyerName, findOut, guestRequest, memberRequest, unheard } from '@/common/app'
import { fieldsOf, rowsOf } from '@/common/fields'
import { byStatus } from '@/common/status'
import type { Comment } from '@/components/CommentRow.vue'
import { commentReader } from './records'

/** What can be commented on: an article, or a case, which the back end calls a picture. */
export interface Subject {
  type: 'article' | 'picture'
  id: string
}

const readComment = commentReader({ id: 'comment_id', text: 'comment_message', ups: 'comment_up' })

export function commentsPage({ type, id }: Subject, page: number, { visible = true } = {}) {
  const [action, method] = type === 'article' ? (['tzx/comment_list', 'GET'] as const) : (['tzx/comment_lists', 'POST'] as const)
  return guestRequest(action, { comment_object_id: id, type }, {
    method,
    page,
    visible,
    indicator: false,
    read: (datas) => rowsOf(fieldsOf(datas).comment_list).map(readComment),
  })
}

/** Without a reply the newest comments tell whether this one is among them; those that were `seen` before are others. */
export function writeComment(subject: Subject, text: string, answersId = '', seen: readonly Comment[] = []) {
  const { type, id } = subject
  const fields = { comment_object_id: id, comment_id: answersId, comment_message: text, comment_type: type }
  return findOut(memberRequest('tzx/comment_save', fields, unheard).then(byStatus), async () => {
    const newest = await commentsPage(subject, 1, { visible: false })
    return newest.ok && newest.datas.some((one) => one.author === buyerName() && one.text.trim() === text.trim() && !seen.some(({ id }) => id === one.id))
  })
}

export const agreeWithComment = async (id: string) => byStatus(await memberRequest('tzx/comment_up', { comment_id: id }))
