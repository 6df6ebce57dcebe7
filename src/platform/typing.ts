import { toast } from './dialogs'

/**
 * Phones' keyboards compose most words, Latin ones too, and fields with `v-model` hold back what is still being
 * composed: whoever taps "send" would send a part. Here every field tells at each letter what it shows.
 */
export function readWhileTyping(): void {
  let field: HTMLElement | undefined
  addEventListener(
    'compositionstart',
    (event) => {
      field = event.target as HTMLElement
      // Nothing that waits for the word's end learns of its beginning.
      event.stopPropagation()
    },
    { capture: true },
  )
  addEventListener('compositionend', () => void (field = undefined), { capture: true })
  // A button that keeps the keyboard open doesn't end the word; the keyboard would write it again into an emptied field.
  addEventListener(
    'click',
    ({ target }) => {
      const typed = field
      if (!typed || typed.contains(target as Node)) return
      typed.blur()
      typed.focus({ preventScroll: true })
    },
    { capture: true },
  )
}

/** Browsers cut what is pasted into a field with a limit, and don't say so. */
export function tellWhatIsCut(): void {
  addEventListener('paste', ({ target: field, clipboardData, defaultPrevented }) => {
    if (defaultPrevented || !(field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement) || field.maxLength < 0) return
    const kept = field.value.length - ((field.selectionEnd ?? 0) - (field.selectionStart ?? 0))
    const pasted = clipboardData?.getData('text').length ?? 0
    if (kept + pasted > field.maxLength) toast(`最多${field.maxLength}个字，后面的没有粘贴`)
  })
}

/**
 * On a phone's keyboard "enter" ends a word or a field: a form of several is sent by its button only. Where a password
 * signs in, everybody expects it to.
 */
export function keepEnterFromSending(): void {
  addEventListener('keydown', (event) => {
    const field = event.target
    if (event.key !== 'Enter' || !(field instanceof HTMLInputElement) || !field.form) return
    const fields = [...field.form.elements].filter((one) => one.matches('input, textarea'))
    if (fields.length > 1 && !fields.some((one) => one.matches('[autocomplete=current-password]'))) event.preventDefault()
  })
}

/** Brings a field, or whatever else is tapped to fill a line, in sight and lets people go on there. */
export function leadTo(field: HTMLElement): void {
  field.scrollIntoView({ block: 'center' })
  field.focus({ preventScroll: true })
}

/** A field says in `data-fault` why it can't be sent: no form goes out with one, and people are led there. */
export function keepFaultsFromSending(): void {
  addEventListener(
    'submit',
    (event) => {
      const field = (event.target as HTMLFormElement).querySelector<HTMLInputElement>('[data-fault]:enabled:not([readonly])')
      if (!field) return
      event.preventDefault()
      event.stopPropagation()
      toast(field.dataset.fault!)
      leadTo(field)
    },
    { capture: true },
  )
}

/** For the focus of a field whose text gives way to what is typed. */
export function selectWhole({ target }: Event): void {
  const field = target as HTMLInputElement
  field.setSelectionRange(0, field.value.length)
  // The end of the tap would set the cursor, and take the selection away.
  field.addEventListener('mouseup', (event) => event.preventDefault(), { once: true })
}
