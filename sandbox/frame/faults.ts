/*
 * Checks faults that come from outside and hands out the waiting ones, oldest first.
 */
import type { Fault } from '../records'
import type { World } from '../world'

const kinds: readonly string[] = ['slow', 'lost', 'unanswered', 'refuse', 'expire', 'end', 'garbage'] satisfies Fault['kind'][]

export function isFault(value: unknown): value is Fault {
  // May be null, hence the optional chaining; `times` is not checked.
  const fault = value as Partial<Fault> | null
  return typeof fault?.action === 'string' && kinds.includes(fault.kind ?? '')
}

/** Takes the first fault that waits for this action. */
export function takeFault(world: World, action: string): Fault | undefined {
  const fault = world.faults.find((one) => one.action === '*' || one.action === action)
  if (!fault) return
  // Without `times` a fault serves once; with 2 it drops to 1 and stays, then to 0 and goes.
  fault.times = (fault.times ?? 1) - 1
  if (fault.times <= 0) world.faults.splice(world.faults.indexOf(fault), 1)
  return fault
}
