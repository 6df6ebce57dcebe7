import { learn, quiet, sides, type Manner, type SideName } from '@/common/app'
import { fieldsOf } from '@/common/fields'
import { readConversations, readHistory, readRoom } from './records'

/** Buyers and sellers chat alike, each with a controller and pages of their own. */
const places = {
  buyer: { app: 'member_chat', page: '/pages/my/chatinfo' },
  seller: { app: 'seller_chat', page: '/pages/seller/chatinfo' },
}

export function chatOf(name: SideName) {
  const { app, page } = places[name]
  const side = sides[name]
  const { request } = side
  return {
    ...side,
    page,
    conversations: (manner: Manner = {}) => request(`${app}/get_user_list`, {}, { ...manner, read: readConversations }),
    remove: (partnerId: string) => request(`${app}/del_msg`, { t_id: partnerId }, { indicator: true }),
    room: (partnerId: string, goodsId: string) =>
      request(`${app}/get_node_info`, { u_id: partnerId, chat_goods_id: goodsId }, { method: 'GET', indicator: true, read: readRoom }),
    /** Answers the stored message as the chat server wants it. After a lost reply the caller finds out what has become of it. */
    send: (partnerId: string, partnerName: string, text: string, goodsId: string) =>
      request(`${app}/send_msg`, { t_id: partnerId, t_name: partnerName, t_msg: text, chat_goods_id: goodsId }, { silent: true, read: (datas) => fieldsOf(datas).msg }),
    /** The latest 50. */
    history: (partnerId: string, manner: Manner) => request(`${app}/get_chat_log&page=50`, { t_id: partnerId, t: 30 }, { ...manner, read: readHistory }),
  }
}

/** Whether customers wait for the store's answer; nothing while that can't be told. */
export const hasStoreNews = () => learn(chatOf('seller').conversations(quiet), (all) => all.some(({ isUnread }) => isUnread))
