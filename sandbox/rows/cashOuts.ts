/*
 * Takes a member's request to cash out and carries it to the platform's decision. Filing moves the
 * amount from the chosen purse to its frozen counterpart; the desk's steps then empty the frozen
 * purse, and a refusal also refills the first one.
 */
import { now } from '../data/random'
import { cashOutEndText, cashOutText, frozenPurses, type CashOut } from '../data/wallet'
import { refuse } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import type { Member, SellerStep } from '../records'
import type { World } from '../world'
import { balanceOf, book } from './ledger'
import { waitingFirst } from './sorting'

/** An amount that a member typed, in cents. */
export function amountOf(text = ''): number {
  // Allows up to seven digits and two decimals, so signs, spaces and exponents are refused, as is
  // zero in any spelling.
  if (!/^\d{1,7}(\.\d{1,2})?$/.test(text) || !Number(text)) refuse('请输入正确的金额')
  // Shifts the decimal point in the text instead of multiplying: "12.34" is read as "12.34e2",
  // which is 1234.
  return Math.round(Number(`${text}e2`))
}

/** Holds the money back until the platform has decided. */
export function fileCashOut(world: World, member: Member, asked: Pick<CashOut, 'from' | 'amount' | 'bank' | 'account' | 'holder'>): void {
  const { from, amount } = asked
  // Must come before the record and the bookings, so that a refusal leaves nothing behind.
  if (amount > balanceOf(world, member, from)) refuse(from === 'deposit' ? '预存款余额不足' : '可提现佣金不足')
  const id = nextId(world.cashOuts)
  const cashOut: CashOut = { ...asked, id, number: `6000${String(id).padStart(8, '0')}`, memberId: member.id, state: 'waiting', at: now() }
  world.cashOuts.push(cashOut)
  book(world, member, from, -amount, cashOutText(cashOut))
  book(world, member, frozenPurses[from], amount, cashOutText(cashOut))
}

/**
 * `filter` makes a new array, so sorting leaves the world's own order alone.
 */
export const cashOutsOf = (world: World, { id }: Member, purse: CashOut['from']): CashOut[] =>
  world.cashOuts.filter(({ memberId, from }) => memberId === id && from === purse).sort(waitingFirst(({ state }) => state === 'waiting'))

export const cashOutStates = { waiting: '待审核', paid: '已支付', refused: '未通过' }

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
        // Both outcomes release the frozen amount. For 500 cents, paying books -500 here and
        // nothing more; refusing also books +500 to the original purse.
        book(world, member, frozenPurses[one.from], -one.amount, cashOutEndText(one))
        if (state === 'refused') book(world, member, one.from, one.amount, cashOutEndText(one))
      },
    })
    return [step('paid', '平台打款'), step('refused', '不通过')]
  })
