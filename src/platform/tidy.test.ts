/*
 * Puts text into real inputs and sends the events that a browser would, so that the window's
 * listeners from `tidyWhileTyping` do the work. They are registered once, for the whole run of
 * tests.
 */
import { beforeAll, expect, test } from 'vitest'
import { mobileIn, tidyWhileTyping } from './tidy'

beforeAll(tidyWhileTyping)

/** What the field holds after people have put this into it. */
function typed(text: string, attributes: Record<string, string>): string {
  const field = document.createElement('input')
  for (const [name, value] of Object.entries(attributes)) field.setAttribute(name, value)
  // Events of a field outside the document would not pass the window, where the listeners are.
  document.body.append(field)
  field.value = text
  field.dispatchEvent(new InputEvent('input', { bubbles: true }))
  return field.value
}

// 8613800000099 loses its 86. The last row is no mobile number, so its digits stay as they are.
test.each([
  ['+86 138-0000-0099', '13800000099'],
  ['0086 13800000099', '13800000099'],
  ['１３８ ００００ ００９９', '13800000099'],
  ['(+86)138 0000 0099', '13800000099'],
  ['0571-8888 6666', '057188886666'],
])('a phone field takes "%s" as %s', (text, number) => expect(typed(text, { type: 'tel' })).toBe(number))

// With "6" the seventh digit is cut. An empty `data-code` counts as 0, which becomes `undefined`:
// no limit.
test.each([
  [' 189057 ', '6', '189057'],
  ['１８９ ０５７', '6', '189057'],
  ['1890571', '6', '189057'],
  [' AB12 cd34 ', '', 'AB12cd34'],
])('a code field takes "%s" as its code', (text, longest, code) => expect(typed(text, { 'data-code': longest })).toBe(code))

test('letters that the keyboard is still composing stay as it wrote them, until it has done', () => {
  const field = document.body.appendChild(document.createElement('input'))
  field.dataset.code = ''
  field.value = 'S F'
  field.dispatchEvent(new InputEvent('input', { bubbles: true, isComposing: true }))
  expect(field.value).toBe('S F')
  // The listener answers with an `input` event that isn't composing, and that one takes the blank
  // out.
  field.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }))
  expect(field.value).toBe('SF')
})

test('an account is a phone number only where it is nothing else', () => {
  // The pattern must match from start to end, so digits within a mail address or after letters
  // don't count.
  expect(['+86 138 0000 0099', '13800000099@163.com', 'li13800000099'].map(mobileIn)).toEqual(['13800000099', undefined, undefined])
})
