/*
 * Pays orders by their shared payment number, from a member's balances, through a payment company,
 * or both. Balances are plain fields on the member, and a map in the world remembers how much of
 * them went to each number; the amount due is the open orders' total less that. beginPayment takes
 * from the balances and settles if nothing remains; otherwise receivePayment settles when the
 * notice arrives.
 */
import { refuse, type Call } from '../frame/controller'
import type { Member } from '../records'
import type { World } from '../world'
import { yuan } from './amounts'

/** What a payment company reports: the way, and the parameters with which the client paid. */
export interface Payment {
  way: 'alipay' | 'wxpay'
  /**
   * Either a ready query string or an object of fields; receivePayment takes both.
   */
  parameters: unknown
}

export const paymentList = [{ payment_code: 'alipay' }, { payment_code: 'wxpay_jsapi' }]

/** What is still to pay for the orders of a payment number. */
export function dueFor(world: World, payNumber: string): number {
  const open = world.orders.filter((order) => order.payNumber === payNumber && order.payWay === 'online' && order.state === 'new')
  const total = open.reduce((sum, order) => sum + order.total, 0)
  // Never below 0, even if the balances have paid more than the open orders now cost.
  return Math.max(0, total - (world.paidFromBalance.get(payNumber) ?? 0))
}

export function settle(world: World, payNumber: string): void {
  // Only new orders change, so settling a number twice does no more than once.
  for (const order of world.orders) if (order.payNumber === payNumber && order.state === 'new') order.state = 'paid'
}

function ownNumber({ world, member, data }: Call): string {
  const orders = world.orders.filter((order) => order.payNumber === data.pay_sn && order.memberId === member.id)
  if (!orders.length) refuse('订单不存在')
  if (orders.every(({ state }) => state === 'cancelled')) refuse('订单已取消')
  return orders[0]!.payNumber
}

export function payInfo(call: Call) {
  const { world, member } = call
  const payNumber = ownNumber(call)
  return {
    pay_info: {
      pay_amount: yuan(dueFor(world, payNumber)),
      member_paypwd: Boolean(member.payPassword),
      payed_amount: yuan(world.paidFromBalance.get(payNumber) ?? 0),
      member_available_rcb: yuan(member.rechargeCardBalance),
      member_available_pd: yuan(member.balance),
      payment_list: paymentList,
    },
  }
}

export function checkPayPassword(member: Member, password: string | undefined): void {
  // Without a password of his own, a member can't pay from balances at all.
  if (!member.payPassword || member.payPassword !== password) refuse('支付密码错误')
}

/** Lets the chosen balances pay first. The result is what the payment company is to collect, 0 for nothing. */
export function beginPayment(call: Call): { payNumber: string; due: number } {
  const { world, member, data } = call
  const payNumber = ownNumber(call)
  const before = dueFor(world, payNumber)
  if (!before) refuse('订单已支付')
  // The starting amount is kept apart so that the difference can be recorded after both balances
  // have given their part.
  let due = before
  if (data.rcb_pay === '1' || data.pd_pay === '1') {
    checkPayPassword(member, data.password)
    // Lowers due and returns the part, which the caller takes off the balance. With 800 due, a
    // card of 500 gives 500 and the other balance at most 300.
    const take = (balance: number) => {
      const part = Math.min(balance, due)
      due -= part
      return part
    }
    if (data.rcb_pay === '1') member.rechargeCardBalance -= take(member.rechargeCardBalance)
    if (data.pd_pay === '1') member.balance -= take(member.balance)
    // Adds to what earlier attempts paid; replacing it would make the next dueFor ask for that
    // money again.
    world.paidFromBalance.set(payNumber, (world.paidFromBalance.get(payNumber) ?? 0) + before - due)
  }
  if (!due) settle(world, payNumber)
  return { payNumber, due }
}

/** The company's notice names the payment number in the parameters that the client was given. */
export function receivePayment(world: World, payment: Payment): void {
  // Recorded before it is read, so a notice without a usable number is kept too.
  world.payments.push(payment)
  const { parameters } = payment
  const signed = typeof parameters === 'string' ? parameters : new URLSearchParams(parameters as Record<string, string>).toString()
  const payNumber = new URLSearchParams(signed).get('out_trade_no')
  if (payNumber) settle(world, payNumber)
}
