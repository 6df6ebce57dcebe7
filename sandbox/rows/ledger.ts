import { now } from '../data/random'
import type { Entry, Purse } from '../data/wallet'
import { refuse } from '../frame/controller'
import { nextId } from '../frame/lookup'
import type { Member } from '../records'
import type { World } from '../world'

/** What a member did in a purse, the latest first. */
export const entriesOf = (world: World, member: Member, purse: Purse): Entry[] =>
  world.ledger.filter((entry) => entry.memberId === member.id && entry.purse === purse).reverse()

export const balanceOf = (world: World, member: Member, purse: Purse): number =>
  entriesOf(world, member, purse).reduce((sum, { amount }) => sum + amount, 0)

/**
 * The only way to change a balance: `book(world, member, 'deposit', -1280, '下单，支付预存款 …')`. Amounts are cents, or
 * points. Points name the `sort` of change too: "签到", "积分兑换".
 */
export function book(world: World, member: Member, purse: Purse, amount: number, text: string, more: Partial<Pick<Entry, 'sort' | 'payNumber'>> = {}): void {
  if (!amount) return
  if (balanceOf(world, member, purse) + amount < 0) refuse(purse === 'points' ? '积分不足' : '余额不足')
  world.ledger.push({ id: nextId(world.ledger), memberId: member.id, purse, amount, text, sort: '', at: now(), ...more })
}

/** What balances, or one of them, have paid for the orders of a payment number. */
export const paidFromBalances = (world: World, payNumber: string, purse?: Purse): number =>
  -world.ledger.filter((entry) => entry.payNumber === payNumber && (!purse || entry.purse === purse)).reduce((sum, { amount }) => sum + amount, 0)
