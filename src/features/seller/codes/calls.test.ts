/*
 * Looks one code up twice against a faked back end, showing that the module keeps what it has read
 * of orders between the calls.
 */
import { beforeEach, expect, test } from 'vitest'
import { fakeBackEnd, openSomePage } from '@/common/app/testing'
import { lookUpCode } from './calls'

beforeEach(openSomePage)

test('a code is found once its order can be read, and no other order is read twice', async () => {
  const read: string[] = []
  fakeBackEnd(({ action, fields }) => {
    if (action.endsWith('order_list')) return { code: 200, datas: { order_list: fields.state_type === 'state_pay' ? [{ order_id: '1' }, { order_id: '2' }] : [] } }
    read.push(fields.order_id!)
    // The push comes first, so order 2 goes unanswered as the second read and is answered as the
    // third.
    if (fields.order_id === '2' && read.length < 3) return undefined
    return { code: 200, datas: { code_list: [{ vr_code: `90${fields.order_id}`, vr_code_desc: '已使用' }] } }
  })
  expect(await lookUpCode('902')).toBeUndefined()
  expect(await lookUpCode('902')).toMatchObject({ words: '已使用' })
  expect(read.filter((id) => id === '1')).toHaveLength(1)
})
