import type { IncomingMessage, ServerResponse } from 'node:http'
import { members, sellers } from './data/people'
import { answerAction } from './frame/actions'
import { desk } from './frame/desk'
import { sendFile } from './frame/files'
import { worldOf } from './world'

/** The accounts that people may sign in with. */
export const logins = [
  ...members.slice(0, 2).map(({ name, phone, password }) => ({ role: '买家', name, phone, password })),
  ...sellers.slice(0, 1).map(({ name, password }) => ({ role: '商家', name, phone: '', password })),
]

export function handle(request: IncomingMessage, response: ServerResponse, next: () => void): void {
  const address = new URL(request.url ?? '/', 'http://sandbox')
  if (!address.pathname.startsWith('/mo_bile/')) return next()
  const world = worldOf(request.headers.cookie)
  const [, , room = '', ...rest] = address.pathname.split('/')
  const work =
    room === 'index.php'
      ? answerAction(world, address, request, response)
      : room === 'sandbox'
        ? desk(world, rest.join('/'), request, response)
        : sendFile(world, room, rest.join('/'), request, response)
  Promise.resolve(work).catch((error: unknown) => {
    console.error(`sandbox: ${request.method} ${address.pathname}${address.search}`, error)
    response.statusCode = 500
    response.end()
  })
}
