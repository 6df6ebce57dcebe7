import { asFailure, type Reply } from './app'
import { fieldsOf, textOf } from './fields'
import { looseEqual } from './looseEqual'

/** For actions that say how they ended by a `status` of their own, with a `message`. */
export function byStatus(reply: Reply): Reply {
  if (!reply.ok) return reply
  const { status, message } = fieldsOf(reply.datas)
  return looseEqual(status, 1) ? reply : asFailure(reply, 'refused', textOf(message) || '操作失败，请稍后重试')
}

/** For actions that answer the number 1 when all is well. */
export const byNumber = (reply: Reply, text = '操作失败，请稍后重试'): Reply =>
  !reply.ok || looseEqual(reply.datas, 1) ? reply : asFailure(reply, 'refused', text)
