import { beforeEach, expect, test, vi } from 'vitest'
import { memberRequest } from '@/common/app'
import { fakeBackEnd } from '@/common/app/testing'
import { onTestPage } from '@/platform/pages/testPage'
import type { PayResult } from '@/platform/payment'
import type { Payable } from './kinds'
import { usePayment } from './usePayment'

const instalment = (): Payable => ({
  kind: 'project',
  number: '7',
  fields: { id: 7 },
  actions: { alipay: 'project/alipay', wxpay: '', code: 'project/code' },
  words: { missingWay: '请选择支付方式' },
  ask: () => memberRequest('project/info', {}, { indicator: true, read: () => ({ amount: '80.00', isPaid: false, ways: ['alipay', 'wxpay'] }) }),
})

async function openPayment(wxpay: (parameters: unknown) => Promise<PayResult>) {
  const log = fakeBackEnd(({ action }) => ({ code: 200, datas: action === 'project/code' ? { paySign: 's', package: 'p', more: 1 } : {} }))
  window.arbenaNative = { payments: { wxpay, alipay: wxpay }, accounts: { weixin: async () => ({ openid: 'o', code: 'c7' }) } }
  const ends = vi.fn()
  const { app, result: payment } = onTestPage(() => usePayment(ends))
  await payment.load(instalment())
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
  expect(wxpay).toHaveBeenCalledWith({ paySign: 's', package: 'p' })
  expect(ends.mock.calls).toEqual([['paid']])
})

test('a page that was left opens no payment app and hears of no end', async () => {
  const wxpay = vi.fn(async () => 'paid' as const)
  const { app, payment, ends } = await openPayment(wxpay)
  const confirming = payment.confirm()
  await vi.waitFor(() => expect(payment.busy.value).toBe(true))
  app.unmount()
  await confirming
  expect(wxpay).not.toHaveBeenCalled()
  expect(ends).not.toHaveBeenCalled()
})
