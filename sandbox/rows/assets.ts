/*
 * Gathers the member's balances and card sums into one object, then cuts it down to the requested
 * names: `fields` of "point,predepoit" leaves those two, and no `fields` leaves everything.
 */
import type { Call } from '../frame/controller'
import { yuan } from './amounts'
import { balanceOf } from './ledger'
import { cardSums } from './vouchers'

/** What the member owns, or of it what `fields` names. */
export function assets({ world, member, data }: Call) {
  const all = {
    predepoit: yuan(balanceOf(world, member, 'deposit')),
    available_rc_balance: yuan(balanceOf(world, member, 'card')),
    point: String(balanceOf(world, member, 'points')),
    ...cardSums(world, member),
  }
  const wanted = data.fields?.split(',')
  return Object.fromEntries(Object.entries(all).filter(([name]) => !wanted || wanted.includes(name)))
}
