import type { Member, Seller } from '../records'
import type { World } from '../world'

export type Fields = Partial<Record<string, string>>

/** One request, as an action sees it. Reading `member` or `seller` demands that sign-in. */
export interface Call {
  world: World
  /** Where the client stands: "https://shop.example". */
  site: string
  /** The fields of the query and of the form; those of a list, as "ids[]", are joined by commas. */
  data: Fields
  /** The files of an upload, by field name; they are stored already. */
  files: Partial<Record<string, UploadedFile>>
  readonly member: Member
  readonly seller: Seller
  /** The signed-in buyer of an action that guests may call too. */
  readonly visitor: Member | undefined
}

/** What upload actions answer; each page reads some of these names. */
export interface UploadedFile {
  file_name: string
  file_path: string
  file_url: string
  pic: string
  name: string
  thumb_name: string
}

/** Returns `datas`, or an `Answer` where more than `datas` is to be said. */
export type Action = (call: Call) => unknown
export type Controller = Record<string, Action>

/** A reply that is more than `datas` with code 200. */
export class Answer {
  constructor(
    readonly type: string,
    readonly body: string | Record<string, unknown>,
  ) {}
}

/** Ends an action with a reply of its own. */
export class Refusal extends Error {
  constructor(readonly envelope: Record<string, unknown>) {
    super(JSON.stringify(envelope))
  }
}

const json = 'application/json'

/** A payload with further top-level members: `list({ goods_list }, { hasmore, page_total })`. */
export const list = (datas: unknown, extras: Record<string, unknown>) => new Answer(json, { code: 200, datas, ...extras })
export const html = (text: string) => new Answer('text/html', text)
export const svg = (text: string) => new Answer('image/svg+xml', text)

/** Ends the action; the page shows the text. */
export function refuse(text: string, extras: Record<string, unknown> = {}): never {
  throw new Refusal({ code: 200, datas: { error: text }, ...extras })
}

/** The rows that the request's `page` (size) and `curpage` ask for, and what the list says of the others. */
export function page<Row>(all: readonly Row[], data: Fields, usualSize = 10) {
  const size = positive(data.page) ?? usualSize
  const current = positive(data.curpage) ?? 1
  return {
    rows: all.slice((current - 1) * size, current * size),
    more: { hasmore: current * size < all.length, page_total: Math.ceil(all.length / size) },
  }
}

function positive(text: string | undefined): number | undefined {
  const value = Number(text)
  return Number.isInteger(value) && value > 0 ? value : undefined
}
