/*
 * Runs useCheckout on a test page against a back end that answers confirmations and orders.
 * openCheckout waits for the first confirmation and hands out helpers that submit, or confirm
 * again with other data. The tests then look at what the checkout shows and at the order fields
 * that were logged.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeBackEnd } from '@/common/app/testing'
import { noArea } from '@/common/area'
import { goBack, pushPage } from '@/platform/pages'
import { onTestPage, settled } from '@/platform/pages/testPage'
import { writeStorage } from '@/platform/storage'
import { useCheckout } from './useCheckout'

/** What the next confirmations hold beside a store that asks for 100 yuan. */
let record: object

async function openCheckout() {
  const log = fakeBackEnd(({ action, fields }) => {
    if (action === 'member_buy/buy_step2') return { code: 200, datas: { pay_sn: '9', payment_code: fields.pay_name } }
    const address_info = { address_id: fields.address_id || '1', area_info: '杭州' }
    // vat_hash repeats the address id that was asked for, which tells one confirmation from
    // another. record is spread last, so a test can replace any of these fields.
    return { code: 200, datas: { store_cart_list: { 1: {} }, store_final_total_list: { 1: '100' }, address_info, vat_hash: fields.address_id, ...record } }
  })
  const open = { outlets: vi.fn(), payment: vi.fn() }
  const { result: checkout } = onTestPage(() => useCheckout(open), '/pages/test?goodsId=7&buynum=1')
  await vi.waitFor(() => expect(checkout.state).toBe('confirmed'))
  // Gives the fields of the latest order, or undefined when submit stopped before sending one.
  const order = async () => {
    await checkout.submit()
    return log.filter(({ action }) => action === 'member_buy/buy_step2').at(-1)?.fields
  }
  const reload = async (next: object) => {
    record = next
    await checkout.confirm()
  }
  return { checkout, open, order, reload, log }
}

beforeEach(() => {
  writeStorage('key', 'k')
  record = {}
})

test('choices that are no longer offered are neither shown nor sent', async () => {
  record = { rpt_info: { rpacket_t_id: 4, rpacket_price: '10.00' }, order_date_list: ['周一', '周二'], ifshow_offpay: true, address_api: { allow_offpay: 1 } }
  const { checkout, order, reload } = await openCheckout()
  checkout.usesRedPacket = true
  checkout.payWay = 'offline'
  checkout.date = '周二'
  expect(checkout.total).toBe(9000)

  // Another red packet takes the place of the first and stays in use: 10000 - 2000 = 8000 cents.
  await reload({ ...record, rpt_info: { rpacket_t_id: 5, rpacket_price: '20.00' }, order_date_list: ['周二', '周三'] })
  expect(checkout).toMatchObject({ total: 8000, payWay: 'offline', date: '周二' })

  // Without ifshow_offpay the earlier offer still holds, so it is allow_offpay that turns the pay
  // way back to "online". rcb_pay stays 1 because a red packet was offered before, and the date
  // falls back to the first one offered.
  await reload({ rpt_info: [], order_date_list: ['周三'], address_api: { allow_offpay: 0 } })
  expect(checkout.total).toBe(10000)
  expect(await order()).toMatchObject({ rpt: '', rcb_pay: '1', pay_name: 'online', reciver_date_msg: '周三' })
})

test('nothing is ordered while a confirmation is on its way', async () => {
  const { checkout, order, open } = await openCheckout()
  const address = { id: '2', name: '', phone: '', area: noArea(), street: '', isDefault: false }
  // Left unawaited so that submit meets a state other than "confirmed" and returns without
  // sending.
  const confirming = checkout.chooseAddress(address)
  expect(await order()).toBeUndefined()
  await confirming
  expect(await order()).toMatchObject({ address_id: '2', vat_hash: '2' })
  expect(open.payment).toHaveBeenCalledWith('9')
})

test('an order that was placed is not prepared again when the page comes back', async () => {
  const { order, log } = await openCheckout()
  await order()
  // Counted after the order, so that only requests caused by coming back would change it.
  const before = log.length
  pushPage('/pages/other')
  goBack()
  await settled()
  expect(log).toHaveLength(before)
})

// The phone in the second row has ten digits, and a pick-up needs eleven.
test.each([
  ['', '13800000000', 0],
  ['王林', '1380000000', 0],
  ['王林', '13800000000', 1],
])('pick-up by "%s" with phone %s', async (name, phone, orders) => {
  const { checkout, log } = await openCheckout()
  checkout.deliver(true)
  // deliver alone leaves the outlet at 0, which would stop submit before the name and phone are
  // looked at.
  await checkout.pickUpAt(3)
  Object.assign(checkout.receiver, { name, phone })
  await checkout.submit()
  expect(log.filter(({ action }) => action === 'member_buy/buy_step2')).toHaveLength(orders)
})
