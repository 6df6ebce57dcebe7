import { request, type FormFields } from '@/platform/http'
import { actionPath } from './actionPath'
import { exchange } from './exchange'
import { readDatas, readReply, readText, type Reply } from './reply'
import { buyerSession, sellerSession, type Session } from './session'
import { ApiUrl } from './settings'

export type { FormFields } from '@/platform/http'

interface RequestOptions {
  /** Action path: "/index.php?app=member_cart&zeb=cart_count". */
  url: string
  method?: 'GET' | 'POST'
  data?: FormFields
  /** Sent with GET only. */
  header?: Record<string, string>
  /** "text" for the few actions that answer a text in place of an envelope: `datas` is then the text. */
  dataType?: 'json' | 'text'
  /** False sends without the loading indicator and without a word about a lost connection. */
  visible?: boolean
  /** False leaves out only the indicator: the page shows by itself that it waits. */
  indicator?: boolean
}

type RequestHelper = (options: RequestOptions) => Promise<Reply>

const requestHelper =
  (session?: Session): RequestHelper =>
  async ({ url, method, data, header, dataType, visible, indicator }: RequestOptions) => {
    const send = (fields?: FormFields) => request({ url: ApiUrl + url, method, fields, headers: header })
    const answer = await exchange({ url, fields: data, session, visible, indicator, send })
    return dataType === 'text' ? readText(answer) : readReply(answer)
  }

/** Buyer request: keeps the buyer's session alive. */
export const zebopt = requestHelper(buyerSession)
/** Seller request: keeps the seller's session alive. */
export const selleropt = requestHelper(sellerSession)
/** Request of the screens that run before there is a session. */
export const zebopt1 = requestHelper()

/** What people see of a request while it runs, and when it fails. */
export type Manner = Pick<RequestOptions, 'visible' | 'indicator'>

interface AskOptions<Data> extends Manner, Pick<RequestOptions, 'method'> {
  /** For lists: the page that is wanted, from 1, of `pageSize` rows (10 when left out). */
  page?: number
  pageSize?: number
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
export const guestRequest = asking(zebopt1, () => ({}))
/** A guest's request has no key: that serves pages which are open to guests and say more to members. */
export const memberRequest = asking(zebopt, () => ({ key: buyerSession.key() }))
export const sellerRequest = asking(selleropt, () => ({ key: sellerSession.key() }))
