const mobile = /^(?:86)?(1\d{10})$/
const mobileIn = (text: string) => mobile.exec(text.replace(/\D/g, ''))?.[1]

const phoneField = ({ target }: Event) =>
  target instanceof HTMLInputElement && !target.readOnly && (target.type === 'tel' || target.inputMode === 'tel') ? target : undefined

/** A field for eleven signs has no room for others than digits. */
const digitsIn = ({ value, maxLength }: HTMLInputElement) => (maxLength === 11 ? value.replace(/\D/g, '') : value)

/** People paste phone numbers as their contacts hold them, "+86 138-0000-0099": phone fields take the eleven digits. */
export function tidyPhoneNumbers(): void {
  // Before the page reads the field.
  addEventListener(
    'input',
    (event) => {
      const field = phoneField(event)
      if (!field) return
      const number = mobileIn(field.value) ?? digitsIn(field)
      if (number !== field.value) field.value = number
    },
    { capture: true },
  )
  // Before a field that takes eleven signs cuts the rest away.
  addEventListener('paste', (event) => {
    const field = phoneField(event)
    const number = mobileIn(event.clipboardData?.getData('text') ?? '')
    if (!field || !number) return
    event.preventDefault()
    field.value = number
    field.dispatchEvent(new Event('input', { bubbles: true }))
  })
}
