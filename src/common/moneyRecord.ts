import { listStorage, oneTabAtATime, readStorage, removeStorage, writeStorage } from '@/platform/storage'
import type { Reply } from './app'

/**
 * What moves money or points is done once. The record of it survives a reload and holds for all tabs of the browser.
 * Forms send through `useSubmission`, and payments run through `usePayment`, which keep it; anything else does
 *
 *   const reply = await sendOnce(moneyRecord('gift', order.id), () => acceptGift(order.id))
 *   if (!reply) …   // begun or done already
 *
 * After an unknown end it stays under way: only the back end can say how things stand.
 */
export interface MoneyRecord {
  state: () => 'underway' | 'done' | undefined
  /**
   * False when it has been begun or done already. `again` begins once more what never ended: because it is known to
   * have 'failed', or beside it while it is still 'open', for who has been asked.
   */
  begin: (again?: 'failed' | 'open') => Promise<boolean>
  done: () => void
  /** What was begun here has not happened: it may be tried again. What others have begun or done stays, or comes back. */
  forget: () => void
}

interface Entry {
  state: 'underway' | 'done'
  at: number
  /** Whose attempt it is. */
  by: number
}

const prefix = 'money_'
const day = 86_400_000

function forgetOld(): void {
  for (const name of listStorage(prefix)) if (!(Date.now() - (readStorage<Entry>(name)?.at ?? 0) < day)) removeStorage(name)
}

/** `kind` and `id` name the deed: a form by its page's id, a payment by its number. `lasts`: how long it counts, a day at most. */
export function moneyRecord(kind: string, id: string | number, lasts = day): MoneyRecord {
  const name = `${prefix}${kind}_${id}`
  const by = Math.random()
  /** The earlier attempt beside which this one was begun. */
  let open: Entry | undefined
  const write = (state: Entry['state']) => writeStorage(name, { state, at: Date.now(), by } satisfies Entry)
  const state = () => {
    const entry = readStorage<Entry>(name)
    return entry && Date.now() - entry.at < lasts ? entry.state : undefined
  }
  return {
    state,
    begin: (again) =>
      oneTabAtATime(name, async () => {
        if (state() === 'done' || (state() && !again)) return false
        open = again === 'open' && state() ? readStorage<Entry>(name) : undefined
        forgetOld()
        write('underway')
        return true
      }),
    done: () => write('done'),
    forget() {
      const entry = readStorage<Entry>(name)
      if (entry?.state !== 'underway' || entry.by !== by) return
      if (open) writeStorage(name, open)
      else removeStorage(name)
    },
  }
}

/** Gives the reply, and nothing when the deed has been begun or done before. */
export async function sendOnce<Data>(record: MoneyRecord, send: () => Promise<Reply<Data>>): Promise<Reply<Data> | undefined> {
  if (!(await record.begin())) return undefined
  const reply = await send()
  if (reply.ok) record.done()
  else if (reply.outcome !== 'unknown') record.forget()
  return reply
}
