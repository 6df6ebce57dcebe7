import type { Locator } from '@playwright/test'

/** Types letters that the phone's keyboard goes on composing, as it does with most words until the next one begins. */
export async function compose(field: Locator, text: string): Promise<void> {
  await field.focus()
  const devtools = await field.page().context().newCDPSession(field.page())
  await devtools.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
  await devtools.detach()
}
