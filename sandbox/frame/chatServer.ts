import type { Socket } from 'socket.io'
import { messageRow, unreadOf } from '../rows/chat'
import { worldOf, type World } from '../world'

/** The screens at which members listen, of each world. */
const listeners = new WeakMap<World, Map<Socket, number>>()

/**
 * The live half of the chat: whoever connects gets what he hasn't read, and then each message as it is sent.
 * The messages themselves come and are kept by the actions of the chat.
 */
export function joinChat(socket: Socket): void {
  const world = worldOf(socket.handshake.headers.cookie)
  const present = listeners.get(world) ?? new Map<Socket, number>()
  listeners.set(world, present)

  socket.on('update_user', (user?: { u_id?: unknown }) => {
    const me = Number(user?.u_id)
    present.set(socket, me)
    const unread = unreadOf(world, me)
    if (unread.length) socket.emit('get_msg', Object.fromEntries(unread.map((message) => [message.id, messageRow(world, message)])))
  })
  socket.on('send_msg', (record?: { number?: unknown }) => {
    const message = world.chats.find(({ id, fromId }) => id === Number(record?.number) && fromId === present.get(socket))
    if (!message) return
    for (const [other, member] of present) if (member === message.toId) other.emit('get_msg', { [message.id]: messageRow(world, message) })
  })
  socket.on('del_msg', (seen?: { max_id?: unknown; f_id?: unknown }) => {
    for (const message of unreadOf(world, present.get(socket) ?? 0)) {
      if (message.fromId === Number(seen?.f_id) && message.id <= Number(seen?.max_id)) message.read = true
    }
  })
  socket.on('disconnect', () => void present.delete(socket))
}
