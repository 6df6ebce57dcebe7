/*
 * Routes requests below `/mo_bile/` to the actions, the desk or the files, and leaves the rest to
 * `next`.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { logins } from './data/logins'
import { answerAction } from './frame/actions'
import { joinChat } from './frame/chatServer'
import { desk } from './frame/desk'
import { sendFile } from './frame/files'
import { worldOf } from './world'

export { joinChat, logins }

export function handle(request: IncomingMessage, response: ServerResponse, next: () => void): void {
  const address = new URL(request.url ?? '/', `http://${request.headers.host ?? 'sandbox'}`)
  if (!address.pathname.startsWith('/mo_bile/')) return next()
  const world = worldOf(request.headers.cookie)
  // "/mo_bile/sandbox/faults" splits into "", "mo_bile", "sandbox" and "faults"; the first two are
  // skipped.
  const [, , room = '', ...rest] = address.pathname.split('/')
  const work =
    room === 'index.php'
      ? answerAction(world, address, request, response)
      : room === 'sandbox'
        ? desk(world, rest.join('/'), request, response)
        : sendFile(world, room, rest.join('/'), request, response)
  // `sendFile` returns no promise, so the result is wrapped before failures are turned into a 500.
  Promise.resolve(work).catch((error: unknown) => {
    console.error(`sandbox: ${request.method} ${address.pathname}${address.search}`, error)
    response.statusCode = 500
    response.end()
  })
}
