import type { Store } from '../records'
import { day, hour, now } from './random'

export interface ChatMessage {
  id: number
  /** Members; a store speaks as its contact. */
  fromId: number
  toId: number
  text: string
  at: number
  read: boolean
  /** Of which goods the buyer writes: a variant. */
  aboutId?: number
  /** A goods that the store shows along with its words. */
  shownId?: number
  /** Members who have deleted the conversation. */
  removedBy: number[]
}

type Row = [storeId: number, buyerId: number, fromStore: boolean, text: string, ago: number, more?: Partial<ChatMessage>]

const rows: Row[] = [
  [7, 2, false, '太湖石能送到东莞吗？', 3 * day, { read: true }],
  [7, 2, true, '可以，物流到门口。', 3 * day - 600, { read: true }],
  [18, 1, false, '别墅花园设计怎么收费？', 2 * day, { read: true }],
  [18, 1, true, '按面积算，先免费上门看一次。:handshake:', 2 * day - 900, { read: true }],
  [1, 1, false, '你好，金桂几月份栽最好？', day, { aboutId: 101, read: true }],
  [1, 1, true, '春秋都可以，:smile: 带土球，成活率高。', day - 300, { read: true }],
  [1, 1, true, '院子小的话也可以看看这款绣球', 2 * hour, { shownId: 201 }],
  [1, 1, true, '今天下单，明天就能发货', 2 * hour - 60],
  [5, 1, true, '您的绣球苗已经打包好了:sun:', 5 * hour],
]

export const chats = (stores: Store[]): ChatMessage[] =>
  rows
    .toSorted((one, other) => other[4] - one[4])
    .map(([storeId, buyerId, fromStore, text, ago, more], place) => {
      const { contactId } = stores.find(({ id }) => id === storeId)!
      const [fromId, toId] = fromStore ? [contactId, buyerId] : [buyerId, contactId]
      return { id: place + 1, fromId, toId, text, at: now() - ago, read: false, removedBy: [], ...more }
    })
