import { request, type FormFields } from '@/platform/http'
import { actionPath } from './actionPath'
import { exchange, type Manner } from './exchange'
import { readDatas, readReply, readText, type Reply } from './reply'
import { buyerSession, sellerSession, type Session } from './session'
import { ApiUrl } from './settings'

export type { FormFields } from '@/platform/http'
export type { Manner } from './exchange'

interface RequestOptions {
  /** Action path: "/index.php?app=member_cart&zeb=cart_count". */
  url: string
  method?: 'GET' | 'POST'
  data?: FormFields
  /** Sent with GET only. */
  header?: Record<string, string>
  /** "text" for the few actions that answer a text in place of an envelope: `datas` is then the text. */
  dataType?: 'json' | 'text'
}

const requestHelper =
  (session?: Session) =>
  async ({ url, method, data, header, dataType, ...manner }: RequestOptions & Manner): Promise<Reply> => {
    const send = (fields?: FormFields) => request({ url: ApiUrl + url, method, fields, headers: header })
    const asker = !session ? 'anybody' : session.key() ? 'member' : 'guest'
    const answer = await exchange({ url, fields: data, session, send, ...manner })
    return (dataType === 'text' ? readText : readReply)(answer, asker)
  }

type RequestHelper = ReturnType<typeof requestHelper>
const [asGuest, asBuyer, asSeller] = [requestHelper(), requestHelper(buyerSession), requestHelper(sellerSession)]

/** `visible: false` sends without the loading indicator and without a word about a lost connection. */
const shown =
  (send: RequestHelper) =>
  ({ visible = true, ...options }: RequestOptions & { visible?: boolean }) =>
    send({ ...options, indicator: visible, silent: !visible })

/** Buyer request: keeps the buyer's session alive. */
export const zebopt = shown(asBuyer)
/** Seller request: keeps the seller's session alive. */
export const selleropt = shown(asSeller)
/** Request of the screens that run before there is a session. */
export const zebopt1 = shown(asGuest)

/** How a page of a list is asked for. */
export interface ListManner extends Manner {
  /** So many rows; 10 when left out. */
  pageSize?: number
}

interface AskOptions<Data> extends ListManner, Pick<RequestOptions, 'method'> {
  /** For lists: the page that is wanted, from 1. */
  page?: number
  /** The action answers a text in place of an envelope. */
  text?: boolean
  /** Makes the answer a record of ours. Without it nothing is known of `datas`. */
  read?: (datas: unknown) => Data
}

const asking =
  (send: RequestHelper, own: () => FormFields) =>
  async <Data = unknown>(action: string, fields: FormFields = {}, options: AskOptions<Data> = {}): Promise<Reply<Data>> => {
    const { method = 'POST', page, pageSize = 10, text, read, ...manner } = options
    const url = actionPath(action) + (page ? `&page=${pageSize}&curpage=${page}` : '')
    // Some actions read the page from the address, others from the form.
    const inForm = page && method === 'POST' ? { page: pageSize, curpage: page } : {}
    const reply = await send({ url, method, data: { ...own(), ...inForm, ...fields }, dataType: text ? 'text' : 'json', ...manner })
    return read ? readDatas(reply, read) : (reply as Reply<Data>)
  }

/** The three requests of the pages, by whose key they carry: `memberRequest('member_cart/cart_del', { cart_id })`. */
export const guestRequest = asking(asGuest, () => ({}))
/** A guest's request has no key: that serves pages which are open to guests and say more to members. */
export const memberRequest = asking(asBuyer, () => ({ key: buyerSession.key() }))
export const sellerRequest = asking(asSeller, () => ({ key: sellerSession.key() }))
