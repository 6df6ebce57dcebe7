import { members, sellers, stores } from './data/people'
import type { Fault } from './frame/faults'
import type { Session } from './frame/sessions'

export interface Member {
  id: number
  name: string
  phone: string
  password: string
}

/** An account that runs a store. */
export interface Seller {
  id: number
  name: string
  password: string
  storeId: number
}

export interface Store {
  id: number
  name: string
}

export interface CartLine {
  id: number
  memberId: number
  /** The variant that is bought. */
  goodsId: number
  quantity: number
}

export interface SmsCode {
  phone: string
  code: string
  /** What the code was asked for: "login", "register" … */
  purpose: string
}

export interface StoredFile {
  type: string
  bytes: Uint8Array<ArrayBuffer>
}

export interface LoggedRequest {
  action: string
  fields: Record<string, string>
}

/** Everything the back end remembers. */
export interface World {
  members: Member[]
  sellers: Seller[]
  stores: Store[]
  cart: CartLine[]
  /** Unread chat messages by member. */
  unread: Map<number, number>
  sessions: Map<string, Session>
  smsCodes: SmsCode[]
  /** Captcha texts by their key. */
  captchas: Map<string, string>
  files: Map<string, StoredFile>
  faults: Fault[]
  requests: LoggedRequest[]
}

export const createWorld = (): World => ({
  ...structuredClone({ members, sellers, stores }),
  cart: [],
  unread: new Map([[1, 3]]),
  sessions: new Map(),
  smsCodes: [],
  captchas: new Map(),
  files: new Map(),
  faults: [],
  requests: [],
})

const worlds = new Map<string, World>()
const most = 100

/** The world that a browser asks for by its cookie; without one everybody shares the same. */
export function worldOf(cookies: string | undefined): World {
  const name = /(?:^|;\s*)sandbox-world=([^;]*)/.exec(cookies ?? '')?.[1] ?? ''
  let world = worlds.get(name)
  if (!world) {
    world = createWorld()
    worlds.set(name, world)
    const oldest = [...worlds.keys()].find((other) => other !== '' && other !== name)
    if (worlds.size > most && oldest !== undefined) worlds.delete(oldest)
  }
  return world
}
