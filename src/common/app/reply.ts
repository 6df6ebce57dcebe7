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
