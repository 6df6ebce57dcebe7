/*
 * Runs whole payments through `usePayment` on a test page, with a faked back end and faked payment
 * apps in `window.arbenaNative`. `openPayment` loads something to pay, and `ends` collects what
 * the page is told. From there `confirm` picks the way, signs in if that is needed, asks again
 * what is due, records the attempt and opens the payment app; the tests check how far it got.
 * Attempts are kept in localStorage, which is emptied each time: a payment still recorded as done
 * would end the next one at once.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { foundDone, mapReply, memberRequest } from '@/common/app'
import { fakeBackEnd } from '@/common/app/testing'
import { onTestPage } from '@/platform/pages/testPage'
import type { SignInResult } from '@/platform/accounts'
import type { PayResult } from '@/platform/payment'
import { sheetPayable, type Payable } from './kinds'
import { usePayment } from './usePayment'

/**
 * The empty action of `wxpay` counts as none, though the back end offers that way; `code` has one
 * and is taken when no way is chosen.
 */
const instalment = (): Payable => ({
  kind: 'project',
  number: '7',
  fields: { id: 7 },
  actions: { alipay: 'project/alipay', wxpay: '', code: 'project/code' },
  words: { missingWay: '请选择支付方式' },
  ask: () => memberRequest('project/info', {}, { indicator: true, read: () => ({ amount: '80.00', isPaid: false, ways: ['alipay', 'wxpay'] }) }),
})

async function openPayment(wxpay: (parameters: unknown) => Promise<PayResult>) {
  const answers: Record<string, unknown> = { 'project/code': { paySign: 's', package: 'p', more: 1 }, 'member_payment/checkpayjump': 1 }
  const log = fakeBackEnd(({ action }) => ({ code: 200, datas: answers[action] ?? {} }))
  window.arbenaNative = { payments: { wxpay, alipay: wxpay }, accounts: { weixin: async () => ({ openid: 'o', code: 'c7' }) } }
  const ends = vi.fn()
  const { app, result: payment } = onTestPage(() => usePayment(ends))
  await payment.load(instalment())
  // Each attempt asks anew what is due, so these questions are left out to show just what was sent
  // to begin or prepare a payment.
  return { app, payment, ends, launches: () => log.filter(({ action }) => action !== 'project/info') }
}

beforeEach(() => localStorage.clear())

test('who has chosen nothing pays through WeChat with a sign-in code; a way without an action starts nothing', async () => {
  const wxpay = vi.fn(async () => 'paid' as const)
  const { payment, ends, launches } = await openPayment(wxpay)
  payment.way.value = 'wxpay'
  await payment.confirm()
  expect(launches()).toEqual([])

  payment.way.value = undefined
  await payment.confirm()
  expect(launches()).toMatchObject([{ action: 'project/code', fields: { id: '7', code: 'c7' } }])
  // Of the answer only the fields meant for the payment app arrive there: `more` is dropped.
  expect(wxpay).toHaveBeenCalledWith({ paySign: 's', package: 'p' })
  expect(ends.mock.calls).toEqual([['paid']])
})

test('a sign-in at WeChat that never answers leaves the button to the next tap', async () => {
  const { payment, ends } = await openPayment(async () => 'paid')
  const signIn = window.arbenaNative!.accounts!.weixin!
  window.arbenaNative!.accounts!.weixin = () => new Promise(() => {})
  // This tap hangs in the sign-in, before `payBy` has made the payment busy, and so the next tap
  // isn't turned away.
  void payment.confirm()
  window.arbenaNative!.accounts!.weixin = signIn
  await payment.confirm()
  expect(ends.mock.calls).toEqual([['paid']])
})

test('a sign-in at WeChat that answers after another way was taken begins no payment', async () => {
  const { payment, launches } = await openPayment(async () => 'cancelled')
  let answer = (_: SignInResult) => {}
  // Keeps the sign-in open until the test calls `answer`.
  window.arbenaNative!.accounts!.weixin = () => new Promise((resolve) => (answer = resolve))
  const first = payment.confirm()
  // A tap that needs no sign-in still counts as the latest one, which makes the code that arrives
  // afterwards worthless.
  payment.way.value = 'alipay'
  await payment.confirm()
  answer({ openid: 'o', code: 'late' })
  await first
  expect(launches().map(({ action }) => action)).toEqual(['project/alipay'])
})

test.each(['alipay', 'code', 'web'])('an amount that has changed is shown before it is paid by %s', async (by) => {
  const start = vi.fn(async () => 'paid' as const)
  const { payment, ends, launches } = await openPayment(start)
  // Without payment apps the `webPage` is taken. Whether paying there is allowed is asked beside
  // the amount, hence the one request that is expected for it.
  if (by === 'web') window.arbenaNative = {}
  // 80.00 was shown and 90.00 is due now: `isAsShown` takes over the new amount and gives false,
  // so the attempt stops before it is recorded.
  const ask = async () => mapReply(foundDone, () => ({ amount: '90.00', isPaid: false, ways: ['alipay' as const] }))
  payment.payable.value = { ...instalment(), webPage: { action: 'project/web' }, ask }
  payment.way.value = by === 'code' ? undefined : 'alipay'
  await payment.confirm()
  expect(payment.info.value?.amount).toBe('90.00')
  expect(launches().map(({ action }) => action)).toEqual(by === 'web' ? ['member_payment/checkpayjump'] : [])
  expect(ends).not.toHaveBeenCalled()
})

test('a page that was left opens no payment app and hears of no end', async () => {
  const wxpay = vi.fn(async () => 'paid' as const)
  const { app, payment, ends } = await openPayment(wxpay)
  payment.way.value = 'alipay'
  const confirming = payment.confirm()
  // Makes sure that the attempt is under way before the page goes; `isClosed` then stops it at its
  // next check.
  await vi.waitFor(() => expect(payment.busy.value).toBe(true))
  app.unmount()
  await confirming
  expect(wxpay).not.toHaveBeenCalled()
  expect(ends).not.toHaveBeenCalled()
})

const orders = (...states: string[]) => ({ order_group_list: [{ pay_sn: '9', order_list: states.map((state_desc) => ({ state_desc })) }] })

// Once paid, the number is refused, and the list of orders has to tell why. Payment 9 counts as
// cancelled only if its group is in the list and each order in it is cancelled: one order still to
// be sent, a group numbered 8 or a failed list all leave it at 'paid'.
test.each([
  ['all its orders are', orders('已取消', '已取消'), { over: '订单已取消，付款将退回' }],
  ['one of them is', orders('已取消', '待发货'), 'paid'],
  ['another payment is', { order_group_list: [{ ...orders('已取消').order_group_list[0], pay_sn: '8' }] }, 'paid'],
  ['nobody can say', { error: '暂无记录' }, 'paid'],
])('a paid number may be refused; it is called cancelled only when that is certain: %s', async (_, list, end) => {
  // Turns true when the payment app is called, so that the same question is answered before the
  // payment and refused after it.
  let isPaid = false
  fakeBackEnd(({ action }) => {
    if (action === 'member_order/order_list') return { datas: list }
    if (action !== 'member_buy/pay') return { datas: { signStr: 's' } }
    return { datas: isPaid ? { error: '参数错误' } : { pay_info: { pay_amount: '80.00', payment_list: [{ payment_code: 'alipay' }] } } }
  })
  window.arbenaNative = { payments: { alipay: async () => ((isPaid = true), 'paid') } }
  const ends = vi.fn()
  const { result: payment } = onTestPage(() => usePayment(ends))
  await payment.load(sheetPayable({ app: 'member_buy', zeb: 'pay', paySn: '9' }))
  payment.way.value = 'alipay'
  await payment.confirm()
  expect(ends.mock.calls).toEqual([[end]])
})
