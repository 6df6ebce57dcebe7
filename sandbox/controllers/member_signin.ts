/*
 * Gives points for one sign-in per calendar day. The ledger is the only record: signin_add books
 * an entry of the sort signInSort, and the other actions find out from such entries whether and
 * when the member signed in.
 */
import { now } from '../data/random'
import { signInPoints, signInSort } from '../data/wallet'
import { Answer, list, page, refuse, type Call, type Controller } from '../frame/controller'
import { dateText } from '../rows/dates'
import { balanceOf, book, entriesOf } from '../rows/ledger'

const dayOf = (time: number) => dateText(time)
const signIns = ({ world, member }: Call) => entriesOf(world, member, 'points').filter(({ sort }) => sort === signInSort)

/**
 * Compares days, not spans of 24 hours, so a sign-in just before midnight leaves the next day
 * free.
 */
const hasSignedIn = (call: Call) => signIns(call).some(({ at }) => dayOf(at) === dayOf(now()))

export default {
  /** Another code than 200 says all. */
  checksignin: (call) => (hasSignedIn(call) ? new Answer('application/json', { code: 400 }) : { points_signin: signInPoints }),

  signin_add(call) {
    if (hasSignedIn(call)) refuse('今天已经签到过了')
    const { world, member } = call
    // Without this sort the entry would not count as a sign-in, and the member could repeat it.
    book(world, member, 'points', signInPoints, '每日签到', { sort: signInSort })
    return { point: balanceOf(world, member, 'points') }
  },

  signin_list(call) {
    const { rows, more } = page(signIns(call), call.data)
    return list({ signin_list: rows.map(({ amount, at }) => ({ sl_points: String(amount), sl_addtime_text: dayOf(at) })) }, more)
  },
} satisfies Controller
