import { numberOf, rowsOf, textOf, type Fields } from '@/common/fields'
import type { Comment } from '@/components/CommentRow.vue'

/** Reads a comment; what it is called differs, what it answers looks alike everywhere. */
export const commentReader =
  (names: { id: string; text: string; ups: string }) =>
  (row: Fields): Comment => {
    const [answered] = rowsOf(row.item)
    return {
      id: textOf(row[names.id]),
      author: textOf(row.member_name),
      avatar: textOf(row.member_avatar),
      time: textOf(row.time),
      text: textOf(row[names.text]),
      ups: numberOf(row[names.ups]),
      answers: answered && { author: textOf(answered.member_name), text: textOf(answered.comment_message) },
    }
  }
