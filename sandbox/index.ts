import type { IncomingMessage, ServerResponse } from 'node:http'

export function handle(request: IncomingMessage, response: ServerResponse, next: () => void): void {
  if (!request.url?.startsWith('/mo_bile/')) return next()
  response.setHeader('content-type', 'application/json; charset=utf-8')
  response.end(JSON.stringify({ code: 200, datas: {} }))
}
