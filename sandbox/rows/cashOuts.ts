import { now } from '../data/random'
import { cashOutEndText } from '../data/wallet'
import { rowOf } from '../frame/lookup'
import type { SellerStep } from '../records'
import type { World } from '../world'
import { book } from './ledger'

/** What the platform decides about cash-outs, for the tester's desk. */
export const cashOutSteps = (world: World): SellerStep[] =>
  world.cashOuts.flatMap((one) => {
    if (one.state !== 'waiting') return []
    const step = (state: 'paid' | 'refused', text: string): SellerStep => ({
      id: `cash-out-${one.id}-${state}`,
      about: `提现 ${one.number}`,
      text,
      take() {
        const member = rowOf(world.members, one.memberId)
        one.state = state
        if (state === 'paid') one.paidAt = now()
        book(world, member, 'frozen', -one.amount, cashOutEndText(one))
        if (state === 'refused') book(world, member, 'deposit', one.amount, cashOutEndText(one))
      },
    })
    return [step('paid', '平台打款'), step('refused', '不通过')]
  })
