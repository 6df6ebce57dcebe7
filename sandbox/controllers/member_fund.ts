/*
 * Serves a member's wallet: the logs of the deposit and card balances, recharges, cash-outs and
 * recharge cards. A recharge starts in pd_add as an unpaid record, whose number the client sends
 * back as pay_sn to one of the payment handlers. Lists go through answerPage, and records are
 * looked up among the member's own, so a foreign number or id is refused like one that doesn't
 * exist.
 */
import { now } from '../data/random'
import { cardText, type CashOut, type Entry, type Recharge } from '../data/wallet'
import { list, page, refuse, type Call, type Controller } from '../frame/controller'
import { nextId } from '../frame/lookup'
import { checkCaptcha } from '../frame/proofs'
import { yuan } from '../rows/amounts'
import { amountOf, cashOutsOf, cashOutStates, fileCashOut } from '../rows/cashOuts'
import { timeText } from '../rows/dates'
import { book, entriesOf } from '../rows/ledger'
import { latestFirst, waitingFirst } from '../rows/sorting'
import { checkPayPassword, forAlipay, forWeChat, paymentList } from '../rows/orders/payments'

/**
 * Cuts out the wanted page before turning rows into the client's fields, so only rows on that page
 * are formatted. The name is a parameter because clients expect the list under different keys,
 * such as "list" and "log_list".
 */
function answerPage<Row>(name: string, rows: Row[], { data }: Call, row: (one: Row) => object) {
  const { rows: wanted, more } = page(rows, data)
  return list({ [name]: wanted.map(row) }, more)
}

/**
 * The sort works in place, which is harmless to world.recharges because filter has already made a
 * new array.
 */
const ownRecharges = ({ world, member }: Call): Recharge[] =>
  latestFirst(world, world.recharges.filter(({ memberId }) => memberId === member.id).sort(waitingFirst(({ isPaid }) => !isPaid)))

function rechargeOf({ world, member, data }: Call): Recharge {
  return world.recharges.find(({ number, memberId }) => number === data.pay_sn && memberId === member.id) ?? refuse('充值单不存在')
}

/**
 * The common gate of the three ways to pay: it finds the member's recharge and refuses a paid one,
 * so that none of them starts a second payment for it.
 */
const dueOf = (call: Call) => {
  const { number, amount, isPaid } = rechargeOf(call)
  if (isPaid) refuse('充值单已支付')
  return { payNumber: number, due: amount }
}

const cashOutRow = (one: CashOut) => ({
  pdc_id: String(one.id),
  pdc_sn: one.number,
  pdc_amount: yuan(one.amount),
  pdc_bank_name: one.bank,
  pdc_bank_no: one.account,
  pdc_bank_user: one.holder,
  pdc_add_time_text: timeText(one.at),
  pdc_payment_state_text: cashOutStates[one.state],
  pdc_payment_time_text: timeText(one.paidAt),
})

export default {
  predepositlog: (call) =>
    answerPage('list', entriesOf(call.world, call.member, 'deposit'), call, (entry: Entry) => ({
      lg_desc: entry.text,
      lg_av_amount: yuan(entry.amount),
      lg_add_time_text: timeText(entry.at),
    })),

  rcblog: (call) =>
    answerPage('log_list', entriesOf(call.world, call.member, 'card'), call, (entry: Entry) => ({
      description: entry.text,
      available_amount: yuan(entry.amount),
      add_time_text: timeText(entry.at),
    })),

  pd_add({ world, member, data }) {
    const amount = amountOf(data.amount)
    const id = nextId(world.recharges)
    // The id is padded to eight digits, so id 42 gives 700000000042. A longer id isn't cut, it
    // only makes the number longer.
    const number = `7000${String(id).padStart(8, '0')}`
    world.recharges.push({ id, number, memberId: member.id, amount, isPaid: false, at: now() })
    return { pay_sn: number }
  },

  pdrechargelist: (call) =>
    answerPage('list', ownRecharges(call), call, ({ number, amount, isPaid, at }) => ({
      pdr_sn: number,
      pdr_amount: yuan(amount),
      pdr_payment_state: String(Number(isPaid)),
      pdr_payment_state_text: isPaid ? '已支付' : '未支付',
      pdr_add_time_text: timeText(at),
    })),

  pd_pay: (call) => ({ pay_info: { pay_amount: yuan(dueOf(call).due), payment_list: paymentList } }),
  wx_app_pd_pay: (call) => forWeChat(dueOf(call)),
  alipay_native_pd_pay: (call) => forAlipay(dueOf(call)),

  pd_out({ world, member, data }) {
    const amount = amountOf(data.amount)
    if (!data.bankname || !data.bankno) refuse('请填写收款账号')
    // The password is checked after the amount and the account and before anything is filed, so a
    // refusal at any of these steps leaves no cash-out behind.
    checkPayPassword(member, data.password)
    fileCashOut(world, member, { from: 'deposit', amount, bank: data.bankname, account: data.bankno, holder: data.bankuser ?? '' })
  },

  pdcashlist: (call) => answerPage('list', latestFirst(call.world, cashOutsOf(call.world, call.member, 'deposit')), call, cashOutRow),

  pdcashinfo({ world, member, data }) {
    // A missing or non-numeric pdc_id becomes NaN, which equals no id and so ends in the refusal
    // below.
    const cashOut = cashOutsOf(world, member, 'deposit').find(({ id }) => id === Number(data.pdc_id))
    return { info: cashOutRow(cashOut ?? refuse('提现单不存在')) }
  },

  rechargecard_add({ world, member, data }) {
    checkCaptcha(world, data.codekey, data.captcha)
    const card = world.rechargeCards.find(({ number }) => number === data.rc_sn)
    if (!card) refuse('充值卡不存在')
    if (card.usedBy) refuse('充值卡已被使用')
    // The card is marked only after the captcha and both card checks have passed. The mark is what
    // makes a second use fail, so it must stay together with the booking of the amount.
    card.usedBy = member.id
    book(world, member, 'card', card.amount, cardText(card))
  },
} satisfies Controller
