import { modal, showLoading } from '@/platform/dialogs'
import type { Answer, FormFields } from '@/platform/http'
import { actionName } from './actionPath'
import { lostText } from './reply'
import { sameMember, type Session } from './session'

/** What people see of a request. */
export interface Manner {
  /** Shows the loading indicator, where the page doesn't show by itself that it waits. */
  indicator?: boolean
  /** Says nothing of a lost connection. */
  silent?: boolean
}

interface Exchange extends Manner {
  url: string
  fields?: FormFields
  session?: Session
  send: (fields?: FormFields) => Promise<Answer | null>
}

/** These lists are sorted by a field named `key`. */
const sortedByKey = ['goods/goods_list', 'store/store_goods', 'distribute/jfx_goods_list']

/**
 * What requests and uploads share: the loading indicator, the session, and the word about a lost connection. Nothing is sent
 * with the key of another member than the one whose pages are open, and no reply handed over once they are another's.
 */
export async function exchange({ url, fields, session, indicator, silent, send }: Exchange): Promise<Answer | null> {
  const check = session && sameMember(session)
  const hideLoading = indicator ? showLoading('数据加载中...') : undefined
  try {
    const keyed = !sortedByKey.includes(actionName(url))
    const answer = await (session ? session.keepAlive(send, fields, keyed) : send(fields))
    check?.()
    if (!answer && !silent) void modal({ title: '提示', text: lostText, confirmText: '好的', cancel: false })
    return answer
  } finally {
    hideLoading?.()
  }
}
