/*
 * Finds and sends the files behind the back end's own addresses. Uploads are kept in the world by
 * `keepFile`, while pictures, smilies and videos are produced from their names on request. Both
 * `fileAt` and `sendFile` go through `findFile`, which picks the source by the room in the
 * address, so the two agree on what exists.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { kinds, picture, type Kind } from '../pictures'
import { smiley } from '../pictures/smilies'
import type { StoredFile, World } from '../world'
import type { UploadedFile } from './controller'

/** Uploads stay in memory and have an address of their own. */
export async function keepFile(world: World, file: File): Promise<UploadedFile> {
  // Keeps the last ending only: "a.tar.gz" gives ".gz", and a name without one gives nothing.
  const ending = /\.\w{1,5}$/.exec(file.name)?.[0] ?? ''
  // The counter rises before the first await, so uploads that overlap still get different names.
  const name = `${++world.filesReceived}${ending}`
  world.files.set(name, { type: file.type, bytes: new Uint8Array(await file.arrayBuffer()) })
  const address = `/mo_bile/file/${name}`
  // Where it lies on the server is nothing that a browser could open.
  return { file_name: name, file_path: `/data/upload/${name}`, file_url: address, pic: address, name, thumb_name: address }
}

/**
 * Vite inlines each video as a data URL when the module loads.
 */
const videos = import.meta.glob<string>('../files/*.mp4', { eager: true, query: '?inline', import: 'default' })

const findFile = (world: World, room: string | undefined, name: string): StoredFile | undefined =>
  room === 'file' ? world.files.get(name) : room === 'picture' ? drawn(name) : room === 'video' ? filmed(name) : room === 'resource' ? smiling(name) : undefined

/** The file behind one of the back end's own addresses. */
export function fileAt(world: World, address: string): StoredFile | undefined {
  // "/mo_bile/picture/view/12.svg" gives the room "picture" and the name "view/12.svg". The
  // pattern isn't tied to the start, so a site in front of the path does no harm.
  const [, room, name = ''] = /\/mo_bile\/(\w+)\/(.+)$/.exec(address) ?? []
  return findFile(world, room, name)
}

export function sendFile(world: World, room: string, name: string, request: IncomingMessage, response: ServerResponse): void {
  // A file that somebody opens on its own must not run scripts.
  response.setHeader('content-security-policy', "default-src 'none'; style-src 'unsafe-inline'; sandbox")
  response.setHeader('x-content-type-options', 'nosniff')
  const file = findFile(world, room, name)
  if (!file) {
    response.statusCode = 404
    response.end()
    return
  }
  response.setHeader('content-type', file.type)
  response.setHeader('cache-control', room === 'file' ? 'no-store' : 'max-age=3600')
  sendBytes(file.bytes, request, response)
}

/**
 * Asks for own keys, so that an inherited name such as "constructor" doesn't pass as a kind.
 */
const isKind = (kind: string): kind is Kind => Object.hasOwn(kinds, kind)
/**
 * Kinds that aren't shown square; the others are drawn at 750 by 750.
 */
const frames: Partial<Record<Kind, [width: number, height: number]>> = { banner: [750, 366], campaign: [750, 520], storeslide: [480, 290], view: [750, 366], video: [750, 422] }

/** Nothing for text that does not decode. */
function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return ''
  }
}

function drawn(name: string): StoredFile | undefined {
  // "view/12-%23c66f48.svg" decodes to kind "view", seed 12 and look "#c66f48". A look is either
  // such a colour or letters and digits only.
  const [, kind = '', seed, look] = /^([\w-]+)\/(\d+)(?:-(#[\da-f]{6}|[\p{L}\d]+))?\.svg$/u.exec(decoded(name)) ?? []
  if (!isKind(kind)) return
  const [width, height] = frames[kind] ?? [750, 750]
  return { type: 'image/svg+xml', bytes: new TextEncoder().encode(picture(kind, Number(seed), width, height, look)) }
}

function smiling(name: string): StoredFile | undefined {
  const face = smiley(/^js\/smilies\/images\/(\w+)\.gif$/.exec(name)?.[1] ?? '')
  return face ? { type: 'image/svg+xml', bytes: new TextEncoder().encode(face) } : undefined
}

function filmed(name: string): StoredFile | undefined {
  // The name must match a key of the glob exactly; what follows the comma of the data URL is the
  // base64 content.
  const data = videos[`../files/${name}`]
  return data ? { type: 'video/mp4', bytes: new Uint8Array(Buffer.from(data.slice(data.indexOf(',') + 1), 'base64')) } : undefined
}

/** Players of videos ask for ranges. */
function sendBytes(bytes: Uint8Array, request: IncomingMessage, response: ServerResponse): void {
  response.setHeader('accept-ranges', 'bytes')
  // Understands one range with a start. Other forms, such as "bytes=-500", get the whole file with
  // status 200.
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '') ?? []
  const start = Number(first)
  if (first === undefined || start >= bytes.length) {
    response.end(bytes)
    return
  }
  // Both ends are inclusive: "bytes=0-99" sends 100 bytes. A missing or too large end means the
  // last byte.
  const end = Math.min(last ? Number(last) : Infinity, bytes.length - 1)
  response.statusCode = 206
  response.setHeader('content-range', `bytes ${start}-${end}/${bytes.length}`)
  response.end(bytes.subarray(start, end + 1))
}
