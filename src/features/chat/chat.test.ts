/*
 * Pins down the chat's pure functions without a server or a screen: splitting text into words and
 * smilies, joining histories with messages that arrived separately, and reading raw records. The
 * joining tests compare sequences of words, because a history entry and a live one are matched by
 * text and speaker, not by id.
 */
import { expect, test } from 'vitest'
import { missingIn, since, type Entry } from './messages'
import { readMessage, readRoom } from './records'
import { messageParts } from './smilies'

// In ':sad:smile:' the unknown name stays text, and its closing colon still opens the smiley after
// it.
test.each([
  [':smile:您好:smile:', ['微笑', '您好', '微笑']],
  ['<b>:smile:&amp;', ['<b>', '微笑', '&amp;']],
  [':sad:smile:', [':sad', '微笑']],
  ['比例:一比二: 见图', ['比例:一比二: 见图']],
])('%s is words and pictures', (text, parts) => {
  expect(messageParts(text).map((part) => (typeof part === 'string' ? part : part.name))).toEqual(parts)
})

/**
 * The cast leaves out the other fields, as matching looks only at `text` and `isOwn`.
 */
const said = (...texts: string[]) => texts.map((text) => ({ text, isOwn: false }) as Entry)

test.each([
  ['what it holds already', ['甲', '乙'], ['乙'], []],
  ['all that came after it', ['甲'], ['乙', '丙'], ['乙', '丙']],
  ['the part that came after it', ['甲', '乙'], ['乙', '丙'], ['丙']],
])('under a history stays nothing but what it lacks: %s', (_, history, arrivals, left) => {
  expect(missingIn(said(...history), said(...arrivals))).toEqual(said(...left))
})

// In 'the same words again', 甲 好 fits best at the third place of the history, so two 好 follow; the
// one in `later` stands for the first of them and isn't added again.
test.each([
  ['what was said on another phone', ['甲', '乙'], [], ['甲', '乙', '丙', '丁'], ['丙', '丁']],
  ['nothing where nothing was said', ['甲', '乙'], [], ['零', '甲', '乙'], []],
  ['what came since, in its place', ['甲', '乙'], ['丁', '己'], ['甲', '乙', '丙', '丁'], ['丙', '丁', '己']],
  ['the same words again', ['甲', '好'], ['好'], ['好', '甲', '好', '好', '好'], ['好', '好']],
  ['all, when the history begins later', ['甲'], ['丙'], ['乙', '丙'], ['乙', '丙']],
])('after a break a conversation goes on with %s', (_, before, later, history, now) => {
  expect(since(said(...before), said(...later), said(...history))).toEqual(said(...now))
})

test('a message is words, words with a goods, or a goods', () => {
  const goods = { goods_id: 7, goods_name: '金桂', goods_promotion_price: '580', pic24: 'a.svg' }
  const card = { id: '7', name: '金桂', price: '580.00', picture: 'a.svg' }
  expect(readMessage({ f_id: 3, t_msg: '好', goods_info: [], chat_goods: '' })).toEqual({ fromId: '3', text: '好' })
  expect(readMessage({ t_msg: '看看', goods_info: goods, chat_goods: goods })).toMatchObject({ shown: card, about: card })
  expect(readMessage({ ...goods, goods_info: goods })).toMatchObject({ goods: card, shown: undefined })
})

// Plain truthiness decides: the number 0 closes the chat, but the string '0' leaves it open.
test.each([[false, false], [0, false], ['', false], [null, false], [undefined, false], ['0', true], [1, true]])('chat switched %j is open: %j', (node_chat, isOpen) => {
  const room = readRoom({ node_chat, member_info: { member_id: 1 }, user_info: { member_name: '王', store_name: '', store_avatar: '' } })
  expect(room).toMatchObject({ isOpen, partner: { title: '王' } })
})

test('chat that is switched off needs no other fields; one that is on names its speakers', () => {
  expect(readRoom({ node_chat: false })).toMatchObject({ isOpen: false })
  expect(() => readRoom({ node_chat: true })).toThrow()
})
