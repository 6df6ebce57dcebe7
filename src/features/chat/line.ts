import { ref } from 'vue'
import type { Socket } from 'socket.io-client'
import type { Fields } from '@/common/fields'

/** Servers give a sign of life every 25 seconds. */
const longSilence = 30_000

/** The live connection of one conversation. Its page opens and closes it; it never comes back by itself. */
export function useChatLine(receive: (batch: unknown, mayHaveWaited: boolean) => void) {
  const state = ref<'closed' | 'opening' | 'open' | 'lost'>('closed')
  let socket: Socket | undefined
  let run = 0
  /** Messages that the back end has, but the partner's screen not yet. */
  const waiting: unknown[] = []
  /** Handed on since the server's last sign of life: on a line that has died unnoticed they went nowhere. */
  const unproven: unknown[] = []
  let heardAt = 0
  let settled = Promise.resolve()

  function hangUp(): void {
    run++
    socket?.off()
    socket?.disconnect()
    socket = undefined
    state.value = 'closed'
    waiting.unshift(...unproven.splice(0))
  }

  /** What was still to be handed on goes too: the next user may be another. */
  function close(): void {
    hangUp()
    waiting.length = 0
  }

  function open(server: string, user: Fields): void {
    hangUp()
    const mine = run
    state.value = 'opening'
    settled = new Promise((settle) => {
      function lost(error: unknown) {
        if (mine !== run) return settle()
        // Such as a server without encryption, which browsers refuse to a page that has it.
        if (error instanceof Error) console.warn(`No chat at ${server}: ${error.message}`)
        state.value = 'lost'
        settle()
      }
      import('socket.io-client')
        .then(({ io }) => {
          if (mine !== run) return settle()
          const now = io(server, { path: '/socket.io', reconnection: false, forceNew: true, transports: ['websocket', 'polling'], tryAllTransports: true })
          socket = now
          now.on('connect', () => {
            now.emit('update_user', user)
            const connectedAt = (heardAt = Date.now())
            now.on('get_msg', (batch: unknown) => receive(batch, Date.now() - connectedAt < 5000))
            waiting.splice(0).forEach(handOn)
            state.value = 'open'
            // What waited for the user comes at once, if anything did.
            now.once('get_msg', () => settle())
            setTimeout(settle, 500)
          })
          now.io.on('ping', () => {
            if (mine !== run) return
            heardAt = Date.now()
            unproven.length = 0
          })
          now.on('connect_error', lost)
          now.on('disconnect', lost)
        })
        .catch(lost)
    })
  }

  function handOn(record: unknown): void {
    unproven.push(record)
    socket!.emit('send_msg', record)
  }
  /** Hands a stored message on to the partner's screen, as soon as there is a connection. */
  function relay(record: unknown): void {
    if (state.value === 'open') handOn(record)
    else waiting.push(record)
  }

  const acknowledge = (lastId: number, fromId: string) => void socket?.emit('del_msg', { max_id: String(lastId), f_id: fromId })

  return {
    state, open, close, relay, acknowledge,
    /** Lost, or silent for so long that it may be. */
    isDoubtful: () => state.value === 'lost' || (state.value === 'open' && Date.now() - heardAt > longSilence),
    /** Ends when the connection has brought what waited for the user, or has failed. */
    settled: () => settled,
  }
}
