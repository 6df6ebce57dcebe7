import type { Reply } from './reply'

export type FieldValue = string | number | boolean | null | undefined

export interface RequestOptions {
  /** Action path: "/index.php?app=member_cart&zeb=cart_count". */
  url: string
  method?: 'GET' | 'POST'
  data?: Record<string, FieldValue>
  header?: Record<string, string>
  /** False sends without the loading indicator and without a word about a lost connection. */
  visible?: boolean
}

export type RequestHelper = <Data = unknown>(options: RequestOptions) => Promise<Reply<Data>>

/** Buyer request: keeps the buyer's session alive. */
export const zebopt: RequestHelper = () => Promise.reject(new Error('not built'))
