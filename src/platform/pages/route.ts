import type { Query } from './types'

type QueryValue = string | number | boolean | null | undefined

/** Builds a page route. Every value is encoded here and decoded once by `parseRoute`. Absent values are left out. */
export function route(path: string, query: Record<string, QueryValue> = {}): string {
  const fields = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
  return fields.length ? `${path}?${fields.join('&')}` : path
}

function decoded(text: string): string | undefined {
  try {
    return decodeURIComponent(text)
  } catch {
    return undefined
  }
}

/** What does not decode stays as it is, such as the sign in "100%桂花", which browsers encode all but for that sign. */
export const decodeOnce = (text: string): string =>
  decoded(text) ?? text.replace(/(?:%[\da-f]{2})+/gi, (signs) => decoded(signs) ?? signs)

/** A web address that was put into a route unencoded: nothing tells where it ends, so all that follows is its own. */
const bareAddress = /[?&]url=(https?:\/\/.*)$/is

export function parseRoute(text: string): { path: string; query: Query } {
  const bare = bareAddress.exec(text)
  if (bare) {
    const { path, query } = parseRoute(text.slice(0, bare.index))
    return { path, query: { ...query, url: bare[1]! } }
  }
  const [address = ''] = text.split('#', 1)
  const mark = address.indexOf('?')
  const path = (mark < 0 ? address : address.slice(0, mark)).replace(/^\/+|\/+$/g, '')
  const query: Query = {}
  if (mark >= 0) {
    for (const field of address.slice(mark + 1).split('&')) {
      if (!field) continue
      const equals = field.indexOf('=')
      const name = equals < 0 ? field : field.slice(0, equals)
      query[decodeOnce(name)] = equals < 0 ? '' : decodeOnce(field.slice(equals + 1))
    }
  }
  return { path, query }
}
