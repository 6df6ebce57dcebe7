/*
 * Reads a request's whole body into memory, up to 30 MiB, and gives it out as form data or parsed
 * JSON.
 */
import type { IncomingMessage } from 'node:http'

const largest = 30 * 1024 * 1024

async function bytes(request: IncomingMessage): Promise<Buffer<ArrayBuffer>> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length
    // Checked before the chunk is kept, so the buffer never outgrows the limit.
    if (size > largest) throw new Error('The request is larger than 30 MB')
    chunks.push(chunk)
  }
  return Buffer.concat(chunks)
}

/** The form of a request, form-encoded or multipart; empty when it has none. */
export async function readForm(request: IncomingMessage): Promise<FormData> {
  const type = request.headers['content-type'] ?? ''
  const body = await bytes(request)
  // The full content type goes on to the parser, because a multipart boundary is part of it.
  if (body.length === 0 || !/form/.test(type)) return new FormData()
  return new Response(body, { headers: { 'content-type': type } }).formData()
}

export async function readJson(request: IncomingMessage): Promise<unknown> {
  return JSON.parse((await bytes(request)).toString()) as unknown
}
