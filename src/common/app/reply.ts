import type { Answer } from '@/platform/http'
import { toast } from '@/platform/dialogs'
import { fieldsOf } from '../fields'
import { looseEqual } from '../looseEqual'

/**
 * The end of one request, as every page reads it. `ok` says whether the action succeeded;
 * when it did not, `error` holds the text for the user. After a lost connection the user has been told already.
 */
export type Reply<Data = unknown> = GoodReply<Data> | BadReply

interface Envelope {
  login?: string | number
  hasmore: boolean
  page_total: number
  /** The whole body: a record, or the text of a body that is not JSON. */
  body: unknown
}

export interface GoodReply<Data> extends Envelope {
  ok: true
  datas: Data
  error: ''
  lost: false
}

export interface BadReply extends Envelope {
  ok: false
  datas: unknown
  error: string
  /** No reply came at all. */
  lost: boolean
}

export const lostText = '数据请求失败，请重试'

export const loginOf = (answer: Answer | null): unknown => fieldsOf(answer?.body).login

const isRecord = (body: unknown): boolean => typeof body === 'object' && body !== null && !Array.isArray(body)

/** What keeps the reply from being a success, in words for the user; empty when nothing does. */
function faultOf(body: unknown): string {
  const { code, datas, login } = fieldsOf(body)
  const { error } = fieldsOf(datas)
  if (error) return typeof error === 'string' ? error : '操作失败，请稍后重试'
  if ([0, -1, -2].some((refusal) => looseEqual(login, refusal))) return '登录已失效，请重新登录'
  const isGood = isRecord(body) && (code === undefined || code === null || looseEqual(code, 200))
  return isGood ? '' : '操作失败，请稍后重试'
}

export function readReply<Data>(answer: Answer | null): Reply<Data> {
  const body = answer?.body
  const { datas, login, hasmore, page_total } = fieldsOf(body)
  const envelope: Envelope = {
    login: login as Envelope['login'],
    hasmore: Boolean(hasmore),
    page_total: Number(page_total) || 0,
    body,
  }
  const error = answer ? faultOf(body) : lostText
  return error
    ? { ...envelope, ok: false, datas, error, lost: !answer }
    : { ...envelope, ok: true, datas: datas as Data, error: '', lost: false }
}

/** A few actions answer a text, such as the HTML of a description, and an envelope only when they refuse. */
export function readText<Data>(answer: Answer | null): Reply<Data> {
  const reply = readReply<Data>(answer)
  const isText = answer && answer.status < 400 && typeof answer.body === 'string'
  return isText ? { ...reply, ok: true, datas: answer.body as Data, error: '', lost: false } : reply
}

/** The usual line after a bad reply. */
export function showError(reply: Reply): void {
  if (!reply.ok && !reply.lost) toast(reply.error)
}
