import { listStorage, oneTabAtATime, readStorage, removeStorage, writeStorage } from '@/platform/storage'

/**
 * What moves money or points is done once. The record of it survives a reload and holds for all tabs of the browser:
 *
 *   const record = moneyRecord('order', page.id)
 *   if (!(await record.begin())) return   // somebody has begun it already
 *   const reply = await send()
 *   if (reply.ok) record.done()
 *   else if (reply.outcome !== 'unknown') record.forget()
 *
 * After an unknown end it stays under way: only the back end can say how things stand.
 */
export interface MoneyRecord {
  state: () => 'underway' | 'done' | undefined
  /** False when it has been begun or done already. */
  begin: () => Promise<boolean>
  done: () => void
  /** Nothing has happened: it may be tried again. */
  forget: () => void
}

interface Entry {
  state: 'underway' | 'done'
  at: number
}

const prefix = 'money_'
const day = 86_400_000

function forgetOld(): void {
  for (const name of listStorage(prefix)) if (!(Date.now() - (readStorage<Entry>(name)?.at ?? 0) < day)) removeStorage(name)
}

/** `kind` and `id` name the deed: an order's checkout, a payment number, a recharge. `lasts`: how long it counts, a day at most. */
export function moneyRecord(kind: string, id: string | number, lasts = day): MoneyRecord {
  const name = `${prefix}${kind}_${id}`
  const write = (state: Entry['state']) => writeStorage(name, { state, at: Date.now() } satisfies Entry)
  const state = () => {
    const entry = readStorage<Entry>(name)
    return entry && Date.now() - entry.at < lasts ? entry.state : undefined
  }
  return {
    state,
    begin: () =>
      oneTabAtATime(name, async () => {
        if (state()) return false
        forgetOld()
        write('underway')
        return true
      }),
    done: () => write('done'),
    forget: () => removeStorage(name),
  }
}
