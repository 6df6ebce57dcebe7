/*
 * Turns the chat records of the world into the answers that a chat page asks for, and writes new
 * messages and removals back into them. chatActions takes a function that names the speaking
 * member, so the same actions can serve callers who are found in different ways. The actions share
 * world.chats, which is kept in the order of sending: new messages are pushed at its end, and
 * reading it backwards gives the newest first. Removal is one-sided, since it marks a message for
 * one member and leaves it in the list.
 */
import type { ChatMessage } from '../data/chats'
import { now } from '../data/random'
import { page, refuse, type Call, type Controller } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import type { Member } from '../records'
import type { World } from '../world'
import { timeText } from './dates'
import { goodsRow } from './goods/goods'

/** Who somebody is in a chat: a member, and the store for which he answers. */
function person(world: World, member: Member) {
  const store = world.stores.find(({ contactId }) => contactId === member.id)
  return {
    member_id: member.id,
    member_name: member.name,
    member_avatar: member.avatar,
    store_id: store?.id ?? '',
    store_name: store?.name ?? '',
    store_avatar: store?.logo ?? '',
  }
}

function goodsCard(world: World, variantId: number | undefined) {
  // Undefined, 0 and the NaN of an unreadable number end here alike, so callers may pass
  // Number(field) unchecked.
  if (!variantId) return []
  const { goods_id, goods_name, goods_price, goods_image_url } = goodsRow(world, rowOf(world.variants, variantId))
  return { goods_id, goods_name, goods_promotion_price: goods_price, pic24: goods_image_url }
}

/** A number of its own tells the chat's server which one it is: nothing is promised of its name, and the history has none. */
export const messageRow = (world: World, message: ChatMessage) => ({
  number: message.id,
  f_id: message.fromId,
  t_msg: message.text,
  goods_info: goodsCard(world, message.shownId),
  chat_goods: goodsCard(world, message.aboutId),
})

export const unreadOf = (world: World, memberId: number): ChatMessage[] =>
  world.chats.filter(({ toId, read, removedBy }) => toId === memberId && !read && !removedBy.includes(memberId))

/** A member's messages, the newest first. */
const messagesOf = (world: World, me: number): ChatMessage[] =>
  world.chats.filter(({ fromId, toId, removedBy }) => (fromId === me || toId === me) && !removedBy.includes(me)).toReversed()

/**
 * Presumes that `me` is one of the two: for a message from 7 to 9 it gives 9 to member 7, and 7 to
 * member 9.
 */
const partnerOf = (me: number, { fromId, toId }: ChatMessage): number => (fromId === me ? toId : fromId)

/** What buyers and sellers can do alike; `who` says as which member the caller speaks. */
export const chatActions = (who: (call: Call) => Member): Controller => ({
  get_msg_count: (call) => String(unreadOf(call.world, who(call).id).length),

  get_user_list(call) {
    const { world } = call
    const { id: me } = who(call)
    const latest = new Map<number, ChatMessage>()
    // messagesOf runs from the newest back, so the first message met for a partner is the latest
    // one, and older ones must not replace it. The Map keeps the order of insertion, which puts
    // the partner of the newest message at the top of the list.
    for (const message of messagesOf(world, me)) if (!latest.has(partnerOf(me, message))) latest.set(partnerOf(me, message), message)
    const unread = new Set(unreadOf(world, me).map(({ fromId }) => fromId))
    return {
      list: [...latest].map(([id, message]) => {
        const { member_name, member_avatar, store_name, store_avatar } = person(world, rowOf(world.members, id))
        return {
          u_id: id,
          u_name: store_name || member_name,
          avatar: store_avatar || member_avatar,
          r_state: unread.has(id) ? '2' : '1',
          time: timeText(message.at).slice(5, 16),
          t_msg: message.text,
        }
      }),
    }
  },

  del_msg(call) {
    const { id: me } = who(call)
    // messagesOf leaves out what this member has removed before, so his id isn't pushed twice; the
    // partner still finds the message.
    for (const message of messagesOf(call.world, me)) if (partnerOf(me, message) === Number(call.data.t_id)) message.removedBy.push(me)
  },

  get_node_info(call) {
    const { world, data } = call
    const partner = rowOf(world.members, data.u_id, '对方不存在')
    return {
      // The same host, whatever its name.
      node_site_url: '/',
      node_chat: 'checked',
      resource_site_url: '/mo_bile/resource',
      member_info: person(world, who(call)),
      user_info: person(world, partner),
      chat_goods: goodsCard(world, Number(data.chat_goods_id)),
    }
  },

  send_msg(call) {
    const { world, data } = call
    const { id: fromId } = who(call)
    const { id: toId } = rowOf(world.members, data.t_id, '对方不存在')
    if (toId === fromId) refuse('不能给自己发消息')
    if (!data.t_msg) refuse('消息内容不能为空')
    // A missing field gives NaN and "0" gives 0; both become undefined, so the message is about no
    // goods.
    const aboutId = Number(data.chat_goods_id) || undefined
    const message: ChatMessage = { id: nextId(world.chats), fromId, toId, text: data.t_msg, at: now(), read: false, aboutId, removedBy: [] }
    world.chats.push(message)
    return { msg: messageRow(world, message) }
  },

  get_chat_log(call) {
    const { id: me } = who(call)
    const all = messagesOf(call.world, me).filter((message) => partnerOf(me, message) === Number(call.data.t_id))
    return { list: page(all, call.data).rows.map(({ fromId, text }) => ({ f_id: fromId, t_msg: text })) }
  },
})
