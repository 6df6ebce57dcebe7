import type { World } from '../world'

/** What can go wrong with the next requests of an action. */
export interface Fault {
  /** "member_cart/cart_list", a default action as "member_index/index", or "*" for all. */
  action: string
  /**
   * slow: the reply waits; lost: no reply, nothing done; unanswered: done, but no reply; refuse: an error text;
   * expire: the key expires; end: the session ends; garbage: a body that is no envelope.
   */
  kind: 'slow' | 'lost' | 'unanswered' | 'refuse' | 'expire' | 'end' | 'garbage'
  /** How many requests it meets; 1 when left out. */
  times?: number
  /** For slow: 1000 when left out. */
  milliseconds?: number
  /** For refuse. */
  text?: string
}

const kinds: readonly string[] = ['slow', 'lost', 'unanswered', 'refuse', 'expire', 'end', 'garbage'] satisfies Fault['kind'][]

export function isFault(value: unknown): value is Fault {
  const fault = value as Partial<Fault> | null
  return typeof fault?.action === 'string' && kinds.includes(fault.kind ?? '')
}

/** Takes the first fault that waits for this action. */
export function takeFault(world: World, action: string): Fault | undefined {
  const fault = world.faults.find((one) => one.action === '*' || one.action === action)
  if (!fault) return
  fault.times = (fault.times ?? 1) - 1
  if (fault.times <= 0) world.faults.splice(world.faults.indexOf(fault), 1)
  return fault
}
