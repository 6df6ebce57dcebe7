import type { IncomingMessage, ServerResponse } from 'node:http'
import type { StoredFile, World } from '../world'
import type { UploadedFile } from './controller'

/** Uploads stay in memory and have an address of their own. */
export async function keepFile(world: World, file: File): Promise<UploadedFile> {
  const ending = /\.\w{1,5}$/.exec(file.name)?.[0] ?? ''
  const name = `${world.files.size + 1}${ending}`
  world.files.set(name, { type: file.type, bytes: new Uint8Array(await file.arrayBuffer()) })
  const address = `/mo_bile/file/${name}`
  return { file_name: name, file_path: address, file_url: address, pic: address, name, thumb_name: address }
}

/** The address of a drawn picture. */
export const pictureAddress = (kind: string, seed: number | string) => `/mo_bile/picture/${kind}/${seed}.svg`

type Draw = (kind: string, seed: string, width: number, height: number) => string
const drawings = import.meta.glob<Draw>('../pictures.ts', { eager: true, import: 'picture' })
const plain: Draw = (_kind, _seed, width, height) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}"><rect width="100%" height="100%" fill="#cfe6d8"/></svg>`
const picture = drawings['../pictures.ts'] ?? plain

const sizes: Partial<Record<string, [number, number]>> = {}

export function sendFile(world: World, room: string, name: string, request: IncomingMessage, response: ServerResponse): void {
  // A file that somebody opens on its own must not run scripts.
  response.setHeader('content-security-policy', "default-src 'none'; style-src 'unsafe-inline'; sandbox")
  response.setHeader('x-content-type-options', 'nosniff')
  const file = room === 'file' ? world.files.get(name) : room === 'picture' ? drawn(name) : undefined
  if (!file) {
    response.statusCode = 404
    response.end()
    return
  }
  response.setHeader('content-type', file.type)
  response.setHeader('cache-control', room === 'file' ? 'no-store' : 'max-age=3600')
  sendBytes(file.bytes, request, response)
}

function drawn(name: string): StoredFile | undefined {
  const [, kind, seed] = /^([\w-]+)\/([\w-]+)\.svg$/.exec(name) ?? []
  if (!kind || !seed) return
  const [width, height] = sizes[kind] ?? [600, 600]
  return { type: 'image/svg+xml', bytes: new TextEncoder().encode(picture(kind, seed, width, height)) }
}

/** Players of videos ask for ranges. */
function sendBytes(bytes: Uint8Array, request: IncomingMessage, response: ServerResponse): void {
  response.setHeader('accept-ranges', 'bytes')
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '') ?? []
  const start = Number(first)
  if (first === undefined || start >= bytes.length) {
    response.end(bytes)
    return
  }
  const end = Math.min(last ? Number(last) : Infinity, bytes.length - 1)
  response.statusCode = 206
  response.setHeader('content-range', `bytes ${start}-${end}/${bytes.length}`)
  response.end(bytes.subarray(start, end + 1))
}
