import { expect, test } from 'vitest'
import { missingIn, type Entry } from './messages'
import { readMessage, readRoom } from './records'
import { messageParts } from './smilies'

test.each([
  [':smile:您好:smile:', ['微笑', '您好', '微笑']],
  ['<b>:smile:&amp;', ['<b>', '微笑', '&amp;']],
  [':sad:smile:', [':sad', '微笑']],
  ['比例:一比二: 见图', ['比例:一比二: 见图']],
])('%s is words and pictures', (text, parts) => {
  expect(messageParts(text).map((part) => (typeof part === 'string' ? part : part.name))).toEqual(parts)
})

const said = (...texts: string[]) => texts.map((text) => ({ text, isOwn: false }) as Entry)

test.each([
  ['what it holds already', ['甲', '乙'], ['乙'], []],
  ['all that came after it', ['甲'], ['乙', '丙'], ['乙', '丙']],
  ['the part that came after it', ['甲', '乙'], ['乙', '丙'], ['丙']],
])('under a history stays nothing but what it lacks: %s', (_, history, arrivals, left) => {
  expect(missingIn(said(...history), said(...arrivals))).toEqual(said(...left))
})

test('messages with ids are known by them: the same words again are another message', () => {
  const numbered = (...ids: number[]) => ids.map((id) => ({ id, text: '好', isOwn: false }) as Entry)
  expect(missingIn(numbered(7, 8, 10), numbered(8, 9, 10, 11))).toEqual(numbered(9, 11))
})

test('a message is words, words with a goods, or a goods', () => {
  const goods = { goods_id: 7, goods_name: '金桂', goods_promotion_price: '580', pic24: 'a.svg' }
  const card = { id: '7', name: '金桂', price: '580.00', picture: 'a.svg' }
  expect(readMessage({ f_id: 3, t_msg: '好', goods_info: [], chat_goods: '' })).toEqual({ fromId: '3', text: '好' })
  expect(readMessage({ t_msg: '看看', goods_info: goods, chat_goods: goods })).toMatchObject({ shown: card, about: card })
  expect(readMessage({ ...goods, goods_info: goods })).toMatchObject({ goods: card, shown: undefined })
})

test.each([[false, false], [0, false], ['', false], [null, false], [undefined, false], ['0', true], [1, true]])('chat switched %j is open: %j', (node_chat, isOpen) => {
  const room = readRoom({ node_chat, member_info: { member_id: 1 }, user_info: { member_name: '王', store_name: '', store_avatar: '' } })
  expect(room).toMatchObject({ isOpen, partner: { title: '王' } })
})
