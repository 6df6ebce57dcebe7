/*
 * Checks how a message whose reply got lost is judged: it counts as written only if the board
 * shows the same words by the signed-in buyer.
 */
import { expect, test, vi } from 'vitest'
import { buyerSession } from '@/common/app'
import { fakeBackEnd } from '@/common/app/testing'
import { deed } from '@/common/deed'
import { messageDeed } from './calls'

vi.mock('@/platform/dialogs', () => ({ toast: vi.fn(), modal: vi.fn(), showLoading: () => () => {} }))

test.each([
  ['Wang', false],
  ['Li', true],
])('after a lost reply the same words by %s prove that the message of Li is there: %s', async (author, isProof) => {
  vi.useFakeTimers()
  buyerSession.start({ key: 'his', username: 'Li' })
  const board: object[] = []
  fakeBackEnd(({ action }) => {
    if (action === 'publish_message/demand_lists') return { code: 200, datas: { comment_list: [...board] } }
    board.push({ message_id: '9', member_name: author, message_content: '请联系我' })
    // The row is on the board by now, but no reply is given.
    return undefined
  })
  const written = deed(messageDeed(author, '请联系我'))
  // Awaiting the deed before the fake clock moves could hang.
  await vi.advanceTimersByTimeAsync(30_000)
  expect((await written).ok).toBe(isProof)
  vi.useRealTimers()
})
