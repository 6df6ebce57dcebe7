import type { Answer } from '@/platform/http'
import { toast } from '@/platform/dialogs'
import { fieldsOf } from '../fields'
import { looseEqual } from '../looseEqual'

/**
 * The end of one request, as every page reads it. `ok` says whether the action succeeded;
 * when it did not, `error` holds the text for the user. After a lost connection the user has been told already.
 *
 * Only "refused" and "signedOut" say that nothing has happened. After "unknown" (no reply, or one that makes no
 * sense) the action may have been done: ask how things stand before anything is sent again.
 */
export type Reply<Data = unknown> = GoodReply<Data> | BadReply

type Outcome = 'done' | 'refused' | 'signedOut' | 'unknown'

interface Envelope {
  login?: string | number
  hasmore: boolean
  page_total: number
  /** The whole body: a record, or the text of a body that is not JSON. */
  body: unknown
}

export interface GoodReply<Data> extends Envelope {
  ok: true
  outcome: 'done'
  datas: Data
  error: ''
  lost: false
}

export interface BadReply extends Envelope {
  ok: false
  outcome: Exclude<Outcome, 'done'>
  datas: unknown
  error: string
  /** No reply came at all. */
  lost: boolean
}

export const lostText = '数据请求失败，请重试'

export const loginOf = (answer: Answer | null): unknown => fieldsOf(answer?.body).login

const isRecord = (body: unknown): boolean => typeof body === 'object' && body !== null && !Array.isArray(body)

const generalText = '操作失败，请稍后重试'

const isEmpty = (datas: unknown): boolean => !datas || (typeof datas === 'object' && !Object.keys(datas).length)

/** Whose request it was: a member's, a guest's where members may get more, or one that needs no session, such as a sign-in. */
type Asker = 'member' | 'guest' | 'anybody'

/** How the request ended, and what kept it from being a success, in words for the user. */
function judge(body: unknown, asker: Asker): { outcome: Outcome; error: string } {
  const { code, datas, login, hasmore } = fieldsOf(body)
  const { error } = fieldsOf(datas)
  const text = typeof error === 'string' ? error : error ? generalText : ''
  // Beside what a guest has asked for, "not signed in" is no news; nor is "expired", as it reads where he has signed in since.
  const isNoNews = looseEqual(login, 0) || (asker === 'guest' && looseEqual(login, -1))
  const isServed = isNoNews && !text && (asker === 'anybody' || (asker === 'guest' && (!isEmpty(datas) || hasmore !== undefined)))
  if (!isServed && [0, -1, -2].some((refusal) => looseEqual(login, refusal))) {
    return { outcome: 'signedOut', error: text || '登录已失效，请重新登录' }
  }
  if (text) return { outcome: 'refused', error: text }
  const isGood = isRecord(body) && (code === undefined || code === null || looseEqual(code, 200))
  return isGood ? { outcome: 'done', error: '' } : { outcome: 'unknown', error: generalText }
}

const good = <Data>(envelope: Envelope, datas: Data): GoodReply<Data> => ({ ...envelope, ok: true, outcome: 'done', datas, error: '', lost: false })

/** The same reply as one that failed. */
export const asFailure = (reply: Reply, outcome: BadReply['outcome'], error: string): BadReply => ({ ...reply, ok: false, outcome, error, lost: false })

export function readReply(answer: Answer | null, asker: Asker = 'member'): Reply {
  const body = answer?.body
  const { datas, login, hasmore, page_total } = fieldsOf(body)
  const envelope: Envelope = {
    login: login as Envelope['login'],
    hasmore: Boolean(hasmore),
    page_total: Number(page_total) || 0,
    body,
  }
  const { outcome, error } = answer ? judge(body, asker) : { outcome: 'unknown' as const, error: lostText }
  return outcome === 'done' ? good({ ...envelope, login: undefined }, datas) : { ...envelope, ok: false, outcome, datas, error, lost: !answer }
}

const noEnvelope: Envelope = { hasmore: false, page_total: 0, body: undefined }
/** No reply told it: the back end was asked afterwards, and has what was sent, or hasn't. */
export const foundDone = good(noEnvelope, undefined)
export const foundUndone: BadReply = { ...noEnvelope, ok: false, outcome: 'refused', datas: undefined, error: '没有提交成功，请检查网络后重试', lost: false }
/** Another page has sent the same with other words. */
export const foundOther: BadReply = { ...foundUndone, error: '已在其他页面提交，内容与这里填写的不同' }

/** For what tells of a lost reply in words of its own. */
export const unheard = { indicator: true, silent: true } as const
/** To look how things stand, without a word. */
export const quiet = { silent: true } as const
/** To look through a whole list. */
export const quietList = { ...quiet, pageSize: 100 } as const

/** A few actions answer a text, such as the HTML of a description, and an envelope only when they refuse. */
export function readText(answer: Answer | null, asker: Asker = 'member'): Reply {
  const reply = readReply(answer, asker)
  const isText = answer && answer.status < 400 && typeof answer.body === 'string'
  return isText ? good(reply, answer.body) : reply
}

/** The same reply with other datas. */
export const mapReply = <Data, Wanted>(reply: Reply<Data>, read: (datas: Data) => Wanted): Reply<Wanted> =>
  reply.ok ? good(reply, read(reply.datas)) : reply

/** What a good reply tells; nothing after any other. */
export async function learn<Data, Told>(asked: Promise<Reply<Data>>, read: (datas: Data) => Told): Promise<Told | undefined> {
  const reply = await asked
  return reply.ok ? read(reply.datas) : undefined
}

/** The same reply with its `datas` made into a record of ours. */
export function readDatas<Data>(reply: Reply, read: (datas: unknown) => Data): Reply<Data> {
  if (!reply.ok) return reply
  try {
    return good(reply, read(reply.datas))
  } catch (error) {
    console.error(error)
    return asFailure(reply, 'unknown', generalText)
  }
}

/** The usual line after a bad reply. */
export function showError(reply: Reply): void {
  if (!reply.ok && !reply.lost) toast(reply.error)
}
