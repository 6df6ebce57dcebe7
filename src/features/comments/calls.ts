/*
 * Lists, writes and upvotes the comments on an article or a picture. Rows go through one reader,
 * which also lets `commentDeed` find its own comment in the list by author and text.
 */
import { buyerName, guestRequest, memberRequest, quietList, unheard, type ListManner } from '@/common/app'
import type { Deed } from '@/common/deed'
import { newRow } from '@/common/newRow'
import { listOf } from '@/common/fields'
import { byStatus } from '@/common/status'
import { commentReader } from './records'

/** What can be commented on: an article, or a case, which the back end calls a picture. */
export interface Subject {
  type: 'article' | 'picture'
  id: string
}

const readComment = commentReader({ id: 'comment_id', text: 'comment_message', ups: 'comment_up' })

/**
 * `manner` can replace the method and the page, but not `read`, which stands after it.
 */
export function commentsPage({ type, id }: Subject, page: number, manner: ListManner = {}) {
  const [action, method] = type === 'article' ? (['tzx/comment_list', 'GET'] as const) : (['tzx/comment_lists', 'POST'] as const)
  return guestRequest(action, { comment_object_id: id, type }, { method, page, ...manner, read: listOf('comment_list', readComment) })
}

/** Writes a comment, or an answer to one. */
export function commentDeed(subject: Subject, text: string, answersId = ''): Deed<unknown, string[]> {
  // The name holds subject, answered comment and text, so the same words under another comment are
  // another deed. An empty `answersId` is sent as it is.
  const { type, id } = subject
  const fields = { comment_object_id: id, comment_id: answersId, comment_message: text, comment_type: type }
  return {
    name: `comment on ${type} ${id}, answering "${answersId}": ${text}`,
    changes: 'comments',
    send: () => memberRequest('tzx/comment_save', fields, unheard).then(byStatus),
    ...newRow((page) => commentsPage(subject, page, quietList), (one) => one.author === buyerName() && one.text.trim() === text.trim()),
  }
}

export const agreeWithComment = async (id: string) => byStatus(await memberRequest('tzx/comment_up', { comment_id: id }, unheard))
