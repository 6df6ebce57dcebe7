/*
 * Carries the orders that share a payment number from unpaid to paid, repriced or cancelled. What
 * is due is not stored but worked out from the open orders and from what the ledger's purses have
 * paid under that number. Starting a payment books from the chosen purses and settles at once if
 * they cover it; otherwise the rest waits for the payment company's notice, which settles the same
 * number. Cancelling and repricing first change the order, then give surplus back to the purses,
 * then settle what the balances already cover, so that order of calls matters.
 */
import { rechargeText } from '../../data/wallet'
import { refuse, type Call } from '../../frame/controller'
import { rowOf } from '../../frame/lookup'
import type { Member, Order, Payment } from '../../records'
import type { World } from '../../world'
import { centsOf, yuan } from '../amounts'
import { payJoining } from '../joining'
import { balanceOf, book, paidFromBalances } from '../ledger'
import { closeOrder, payOrder } from './orders'
import { payInstalment } from '../projects/projects'

export const paymentList = [{ payment_code: 'predeposit' }, { payment_code: 'alipay' }, { payment_code: 'wxpay_jsapi' }]

/** What is still to pay for the orders of a payment number. */
export function dueFor(world: World, payNumber: string): number {
  // Paid and cancelled orders drop out here. Orders of 3000 and 2000 with 1500 paid from balances
  // leave 3500 due.
  const open = world.orders.filter((order) => order.payNumber === payNumber && order.payWay === 'online' && order.state === 'new')
  const total = open.reduce((sum, order) => sum + order.total, 0)
  return Math.max(0, total - paidFromBalances(world, payNumber))
}

export function settle(world: World, payNumber: string): void {
  // The state test lets a number be settled again without paying an order twice, as payOrder moves
  // it out of 'new'.
  for (const order of world.orders) if (order.payNumber === payNumber && order.state === 'new') payOrder(world, order)
}

function ownNumber({ world, member, data }: Call): string {
  const orders = world.orders.filter((order) => order.payNumber === data.pay_sn && order.memberId === member.id)
  if (!orders.length) refuse('订单不存在')
  // One order left alive is enough to go on. The check for an empty list comes first because
  // `every` is true for no orders.
  if (orders.every(({ state }) => state === 'cancelled')) refuse('订单已取消')
  return orders[0]!.payNumber
}

export function payInfo(call: Call) {
  const { world, member } = call
  const payNumber = ownNumber(call)
  const due = dueFor(world, payNumber)
  if (!due) refuse('订单已支付')
  return {
    pay_info: {
      pay_amount: yuan(due),
      member_paypwd: member.payPassword ? 'checked' : null,
      payed_amount: yuan(paidFromBalances(world, payNumber)),
      member_available_rcb: yuan(balanceOf(world, member, 'card')),
      member_available_pd: yuan(balanceOf(world, member, 'deposit')),
      payment_list: paymentList,
    },
  }
}

export function checkPayPassword(member: Member, password: string | undefined): void {
  // The first test keeps out members who have set no password; otherwise an undefined one would
  // match a request that sends none.
  if (!member.payPassword || member.payPassword !== password) refuse('支付密码错误')
}

/** What the payment company is to collect; 0 for nothing, when balances have paid all. */
interface Due {
  payNumber: string
  due: number
}

/**
 * total_fee is the plain integer due, while forAlipay sends yuan; receivePayment reads either.
 * With nothing due the result is an empty array instead of an object.
 */
export const forWeChat = ({ payNumber, due }: Due) =>
  due ? { appid: 'sandbox', prepayid: `sandbox-${payNumber}`, out_trade_no: payNumber, total_fee: String(due) } : []

export const forAlipay = ({ payNumber, due }: Due) => ({
  signStr: due ? new URLSearchParams({ out_trade_no: payNumber, total_amount: yuan(due), sign: 'sandbox' }).toString() : '',
})

/** Lets the chosen balances pay first. */
export function beginPayment(call: Call): Due {
  const { world, member, data } = call
  const payNumber = ownNumber(call)
  // A running amount: each purse lowers it, so the second pays only what the first left. With 5000
  // due, 3000 on the card and 4000 on deposit, the card gives 3000 and the deposit 2000.
  let due = dueFor(world, payNumber)
  if (!due) refuse('订单已支付')
  if (data.rcb_pay === '1' || data.pd_pay === '1') {
    checkPayPassword(member, data.password)
    const take = (purse: 'card' | 'deposit', name: string) => {
      const part = Math.min(balanceOf(world, member, purse), due)
      due -= part
      book(world, member, purse, -part, `下单，支付${name}，支付单号: ${payNumber}`, { payNumber })
    }
    if (data.rcb_pay === '1') take('card', '充值卡余额')
    if (data.pd_pay === '1') take('deposit', '预存款')
  }
  // Nothing is left to collect, so the orders are settled here without waiting for a notice.
  if (!due) settle(world, payNumber)
  return { payNumber, due }
}

/** The company's notice names the payment number in the parameters that the client was given. */
export function receivePayment(world: World, payment: Payment): void {
  world.payments.push(payment)
  const { parameters } = payment
  // Both forms become one query string, so the fields below are read the same way.
  const signed = typeof parameters === 'string' ? parameters : new URLSearchParams(parameters as Record<string, string>).toString()
  const fields = new URLSearchParams(signed)
  const payNumber = fields.get('out_trade_no') ?? fields.get('package')?.replace('prepay_id=', '')
  if (!payNumber) return
  settle(world, payNumber)
  const orders = world.orders.filter((order) => order.payNumber === payNumber)
  // The test of orders[0] matters because `every` is also true for an empty list, as when the
  // number belongs to a recharge, an instalment or an application.
  if (orders[0] && orders.every(({ state }) => state === 'cancelled')) {
    // Too late: the money goes to the member's balance.
    const paid = Number(fields.get('total_fee')) || centsOf(fields.get('total_amount') ?? '')
    book(world, rowOf(world.members, orders[0].memberId), 'deposit', paid, `订单已取消，退回付款，订单号: ${orders[0].number}`)
  }
  for (const one of world.instalments) if (one.payNumber === payNumber) payInstalment(one)
  for (const one of world.applications) if (one.payNumber === payNumber) payJoining(one)
  // Looking only for unpaid recharges keeps a repeated notice from crediting the same one again.
  const recharge = world.recharges.find(({ number, isPaid }) => number === payNumber && !isPaid)
  if (!recharge) return
  recharge.isPaid = true
  book(world, rowOf(world.members, recharge.memberId), 'deposit', recharge.amount, rechargeText(recharge))
}

/** Of an unpaid order. Balances may have paid enough for those that remain of its payment. */
export function cancelOrder(world: World, order: Order): void {
  // Closing comes first: returnCards and returnSurplus both leave out cancelled orders. If
  // balances paid 3500 for orders of 3000 and 2000, cancelling the first returns 1500 and leaves
  // the second fully paid.
  closeOrder(world, order)
  returnCards(world, order)
  returnSurplus(world, order)
  // Offline orders also make dueFor 0, so the second test is needed to avoid settling them when no
  // balance has paid.
  if (!dueFor(world, order.payNumber) && paidFromBalances(world, order.payNumber)) settle(world, order.payNumber)
}

/** The store takes something off the lines of an unpaid order, by their ids, and sets the freight. */
export function changePrice(world: World, order: Order, freight: number, cuts: Map<number, number>): void {
  if (order.state !== 'new') refuse('订单状态已变化，不能修改价格')
  const cut = order.lines.reduce((sum, { id }) => sum + (cuts.get(id) ?? 0), 0)
  // A cut of 0 is fine, but a real one must leave the line above 0: at 500 for each of 2 with 100
  // already off, at most 899.
  const isSound = ([id, amount]: [number, number]) => {
    const { price, quantity, off = 0 } = rowOf(order.lines, id)
    return Number.isInteger(amount) && amount >= 0 && (!amount || amount < price * quantity - off)
  }
  // Everything is checked before the first change, so a refusal leaves the order as it was. The
  // cuts together may not exceed the total without freight, which vouchers can make lower than the
  // sum of the lines.
  if (!Number.isInteger(freight) || freight < 0 || ![...cuts].every(isSound) || cut > order.total - order.freight) refuse('修改的金额不正确')
  for (const line of order.lines) line.off = (line.off ?? 0) + (cuts.get(line.id) ?? 0)
  // Needs the old freight, so order.freight is set afterwards. A total of 5800 with freight 800,
  // new freight 500 and a cut of 1000 becomes 4500.
  order.total += freight - order.freight - cut
  order.freight = freight
  returnSurplus(world, order, '订单改价')
  if (!dueFor(world, order.payNumber)) settle(world, order.payNumber)
}

/** What was used for a cancelled order can be used again. */
function returnCards(world: World, { voucherId, redPacketId }: Order): void {
  const voucher = world.vouchers.find(({ id }) => id === voucherId)
  if (voucher) delete voucher.usedAt
  const packet = world.redPackets.find(({ id }) => id === redPacketId)
  // A red packet can serve several orders, so it is freed only once none of them is still alive.
  if (packet && !world.orders.some((order) => order.redPacketId === packet.id && order.state !== 'cancelled')) delete packet.usedAt
}

/** For after an unpaid order has been cancelled or made cheaper: balances get back what they have paid beyond what remains. */
export function returnSurplus(world: World, { payNumber, memberId, number }: Order, reason = '取消订单'): void {
  const member = rowOf(world.members, memberId)
  // Paid orders stay in the sum, since the balances may have paid for them too.
  const rest = world.orders.filter((order) => order.payNumber === payNumber && order.state !== 'cancelled')
  let surplus = paidFromBalances(world, payNumber) - rest.reduce((sum, { total }) => sum + total, 0)
  for (const purse of ['deposit', 'card'] as const) {
    // The deposit is refilled before the card, neither beyond what it paid. With a surplus of
    // 1500, of which the deposit paid 500, it gets 500 and the card 1000. A negative surplus
    // returns nothing.
    const part = Math.min(Math.max(0, surplus), paidFromBalances(world, payNumber, purse))
    surplus -= part
    book(world, member, purse, part, `${reason}，退回余额，订单号: ${number}`, { payNumber })
  }
}
