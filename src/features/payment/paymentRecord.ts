import { sameMember } from '@/common/app'
import { deedRecord, hasDeedRecords, type DeedRecord } from '@/common/deedRecord'
import { oneTabAtATime } from '@/platform/storage'
import type { Payable } from './kinds'

/** A payment app's notice may reach the back end later than the member looks at what he has paid. */
const noticeComesWithin = 3_600_000

const nameOf = ({ kind, number }: Pick<Payable, 'kind' | 'number'>) => `payment of ${kind} ${number}`

/** Whether any payment of this kind has been begun or made of late. */
export const hasOpenPayments = (kind: string): boolean => hasDeedRecords(nameOf({ kind, number: '' }))

/** For when the back end knows of it: from then on its word counts, and whatever is due later under that number is another payment. */
export const forgetPayment = (payable: Pick<Payable, 'kind' | 'number'>): void => deedRecord(nameOf(payable)).remove()

/** For when the back end still asks for what has been paid here: nobody pays it again unasked, but who is asked may. */
export function reopenPayment(payable: Pick<Payable, 'kind' | 'number'>): void {
  const record = deedRecord(nameOf(payable), noticeComesWithin)
  const entry = record.read()
  if (entry) record.write({ ...entry, doneAt: undefined })
}

/**
 * A payment leaves the client for the payment app, and may end there unseen: it stays open until the app or the back end
 * tells, for all tabs and after a reload.
 */
export interface PaymentRecord {
  state: () => 'open' | 'done' | undefined
  /** False when it has been begun or done already. `isAsked` begins once more beside what never ended, for who wants that. */
  begin: (isAsked?: boolean) => Promise<boolean>
  done: () => void
  /** What was begun here has not happened: it may be tried again. What others have begun or done stays, or comes back. */
  forget: () => void
}

export function paymentRecord(payable: Pick<Payable, 'kind' | 'number'>): PaymentRecord {
  const record = deedRecord(nameOf(payable), noticeComesWithin)
  /** Tells this attempt from those of other pages and tabs. */
  const by = Math.random()
  /** The earlier attempt beside which this one was begun. */
  let earlier: DeedRecord | undefined
  const state = () => {
    const entry = record.read()
    return entry && (entry.doneAt ? 'done' : 'open')
  }
  return {
    state,
    begin(isAsked) {
      const check = sameMember()
      return oneTabAtATime(record.place, async () => {
        check()
        if (state() === 'done' || (state() && !isAsked)) return false
        earlier = record.read()
        record.write({ at: Date.now(), by })
        return true
      })
    },
    done: () => record.write({ at: Date.now(), by, doneAt: Date.now() }),
    forget() {
      const entry = record.read()
      if (!entry || entry.doneAt || entry.by !== by) return
      if (earlier) record.write(earlier)
      else record.remove()
    },
  }
}
