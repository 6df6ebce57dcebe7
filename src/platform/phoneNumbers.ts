const mobile = /^(?:86)?(1\d{10})$/

/** People paste phone numbers as their contacts hold them, "+86 138-0000-0099": phone fields take the eleven digits. */
export function tidyPhoneNumbers(): void {
  const tidy = ({ target }: Event) => {
    if (!(target instanceof HTMLInputElement) || (target.type !== 'tel' && target.inputMode !== 'tel')) return
    const number = mobile.exec(target.value.replace(/\D/g, ''))?.[1]
    if (number && number !== target.value) target.value = number
  }
  // Before the page reads the field.
  addEventListener('input', tidy, { capture: true })
}
