import { toast } from './dialogs/notes'

/** Signs of Chinese keyboards' full width as plain ones: "１８" is "18". */
export const plainSigns = (text: string): string =>
  text.replace(/[！-～]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) - 0xfee0)).replaceAll('￥', '¥')

/** Blanks, and what contacts and messages hold unseen between digits. */
export const blanks = /[\s\p{Cf}]/gu

/** The mobile number that a text is, as contacts hold it: "+86 138-0000-0099", "0086 138…". */
export const mobileIn = (text: string): string | undefined =>
  /^\+?(?:(?:00)?86)?(1\d{10})$/.exec(plainSigns(text).replace(blanks, '').replace(/[-–—.()]/g, ''))?.[1]

const digitsIn = (text: string) => plainSigns(text).replace(/\D/g, '')
const phoneIn = (text: string) => mobileIn(digitsIn(text)) ?? digitsIn(text)

const isPhone = ({ inputMode, type }: HTMLInputElement) => (inputMode || type) === 'tel'

/**
 * Phone numbers and codes are typed and pasted as they stand elsewhere: phone fields take the digits, fields with `data-code`
 * the code without its blanks, of at most so many signs as it says. A `maxlength` would cut them before they can be read.
 */
export function tidyWhileTyping(): void {
  // Before the page reads the field.
  addEventListener(
    'input',
    (event) => {
      const field = event.target
      // A keyboard that is still composing would write its letters again: "S F" on their way to "SF".
      if ((event as InputEvent).isComposing || !(field instanceof HTMLInputElement) || field.readOnly) return
      const { code } = field.dataset
      const whole = isPhone(field) ? phoneIn(field.value) : code === undefined ? field.value : plainSigns(field.value).replace(blanks, '')
      const text = whole.slice(0, Number(code) || undefined)
      if (text !== field.value) field.value = text
      if (text !== whole && (event as InputEvent).inputType === 'insertFromPaste') toast(`最多${code}个字，后面的没有粘贴`)
    },
    { capture: true },
  )
  addEventListener('compositionend', ({ target }) => void target?.dispatchEvent(new Event('input', { bubbles: true })), { capture: true })
  // A pasted phone number takes the place of what had been begun.
  addEventListener('paste', (event) => {
    const field = event.target
    const number = mobileIn(digitsIn(event.clipboardData?.getData('text') ?? ''))
    if (!number || !(field instanceof HTMLInputElement) || field.readOnly || !isPhone(field)) return
    event.preventDefault()
    field.value = number
    field.dispatchEvent(new Event('input', { bubbles: true }))
  })
}
