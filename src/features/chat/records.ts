import { fieldsOf, isGiven, listOf, numberOf, rowsOf, textOf } from '@/common/fields'
import { priceText } from '@/common/money'

export type Conversation = ReturnType<typeof readConversations>[number]

export type ChatGoods = NonNullable<ReturnType<typeof readGoods>>

export interface ChatMessage {
  fromId: string
  text: string
  /** The message is a goods in place of words. */
  goods?: ChatGoods
  /** A goods that is shown along with the words. */
  shown?: ChatGoods
  /** Of which goods the conversation is. */
  about?: ChatGoods
}

export const readConversations = listOf('list', (row) => ({
  partnerId: textOf(row.u_id),
  name: textOf(row.u_name),
  avatar: textOf(row.avatar),
  isUnread: numberOf(row.r_state) === 2,
  time: textOf(row.time),
  text: textOf(row.t_msg),
}))

function readGoods(value: unknown) {
  const row = fieldsOf(value)
  if (!isGiven(row.goods_id)) return undefined
  return { id: textOf(row.goods_id), picture: textOf(row.pic24), name: textOf(row.goods_name), price: priceText(textOf(row.goods_promotion_price)) }
}

export function readMessage(value: unknown): ChatMessage {
  const row = fieldsOf(value)
  const goods = readGoods(row)
  return { fromId: textOf(row.f_id), text: textOf(row.t_msg), goods, shown: goods ? undefined : readGoods(row.goods_info), about: readGoods(row.chat_goods) }
}

/** The oldest first. Of the past only the words are kept. */
export const readHistory = (datas: unknown): ChatMessage[] =>
  rowsOf(fieldsOf(datas).list).map((row) => ({ fromId: textOf(row.f_id), text: textOf(row.t_msg) })).reverse()

/** What a conversation needs before anything can be said. */
export function readRoom(datas: unknown) {
  const { node_chat, node_site_url, resource_site_url, member_info, user_info, chat_goods } = fieldsOf(datas)
  const me = fieldsOf(member_info)
  const partner = fieldsOf(user_info)
  // Switched off, it needs no speakers.
  if (node_chat && (!isGiven(me.member_id) || !isGiven(partner.member_name))) throw new Error('The connection data name no speakers.')
  return {
    /** Chat is switched on. */
    isOpen: Boolean(node_chat),
    server: textOf(node_site_url),
    pictures: `${textOf(resource_site_url)}/js/smilies/images/`,
    /** As the chat server wants to know the user. */
    user: {
      u_id: me.member_id,
      u_name: me.member_name,
      avatar: me.member_avatar,
      s_id: me.store_id,
      s_name: me.store_name,
      s_avatar: me.store_avatar,
    },
    avatar: textOf(me.member_avatar),
    partner: {
      name: textOf(partner.member_name),
      title: textOf(partner.store_name) || textOf(partner.member_name),
      avatar: textOf(partner.store_avatar) || textOf(partner.member_avatar),
    },
    goods: readGoods(chat_goods),
  }
}
