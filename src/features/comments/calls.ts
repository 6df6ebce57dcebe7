import { guestRequest, memberRequest } from '@/common/app'
import { fieldsOf, rowsOf } from '@/common/fields'
import { byStatus } from '@/common/status'
import { commentReader } from './records'

/** What can be commented on: an article, or a case, which the back end calls a picture. */
export interface Subject {
  type: 'article' | 'picture'
  id: string
}

const readComment = commentReader({ id: 'comment_id', text: 'comment_message', ups: 'comment_up' })

export function commentsPage({ type, id }: Subject, page: number) {
  const [action, method] = type === 'article' ? (['tzx/comment_list', 'GET'] as const) : (['tzx/comment_lists', 'POST'] as const)
  return guestRequest(action, { comment_object_id: id, type }, {
    method,
    page,
    indicator: false,
    read: (datas) => rowsOf(fieldsOf(datas).comment_list).map(readComment),
  })
}

export const writeComment = async ({ type, id }: Subject, text: string, answersId = '') =>
  byStatus(await memberRequest('tzx/comment_save', { comment_object_id: id, comment_id: answersId, comment_message: text, comment_type: type }))

export const agreeWithComment = async (id: string) => byStatus(await memberRequest('tzx/comment_up', { comment_id: id }))
