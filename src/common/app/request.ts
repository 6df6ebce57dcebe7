import { request, type FormFields } from '@/platform/http'
import { exchange } from './exchange'
import { readReply, readText, type Reply } from './reply'
import { buyerSession, sellerSession, type Session } from './session'
import { ApiUrl } from './settings'

export type { FormFields } from '@/platform/http'

export interface RequestOptions {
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

export type RequestHelper = <Data = unknown>(options: RequestOptions) => Promise<Reply<Data>>

const requestHelper =
  (session?: Session): RequestHelper =>
  async <Data>({ url, method, data, header, dataType, visible, indicator }: RequestOptions) => {
    const send = (fields?: FormFields) => request({ url: ApiUrl + url, method, fields, headers: header })
    const answer = await exchange({ url, fields: data, session, visible, indicator, send })
    return dataType === 'text' ? readText<Data>(answer) : readReply<Data>(answer)
  }

/** Buyer request: keeps the buyer's session alive. */
export const zebopt = requestHelper(buyerSession)
/** Seller request: keeps the seller's session alive. */
export const selleropt = requestHelper(sellerSession)
/** Request of the screens that run before there is a session. */
export const zebopt1 = requestHelper()
