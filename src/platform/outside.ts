/** Ways out of the app: other sites, the telephone, the clipboard. */
import { actionSheet, toast } from './dialogs'

/** Undefined when the text is no address. */
export function readUrl(text: string, base?: string): URL | undefined {
  try {
    return new URL(text, base)
  } catch {
    return undefined
  }
}

/** An address from outside as it may be opened: http or https, else undefined. */
export function safeUrl(text: string): string | undefined {
  const address = text.trim()
  const url = readUrl(address.startsWith('//') ? `https:${address}` : address)
  return url && /^https?:$/.test(url.protocol) ? url.href : undefined
}

/** False when the address is none that may be opened. */
export function openOutside(address: string): boolean {
  const url = safeUrl(address)
  if (url) window.open(url, '_blank', 'noopener')
  return Boolean(url)
}

/**
 * Leaves the client for an address that holds a secret: over https only, with no trace in the browser's history and no
 * word of where the user came from. False when the address may not be opened so.
 */
export function goOutsidePrivately(address: string): boolean {
  if (!address.startsWith('https:') && !__SANDBOX__) return false
  const quiet = document.createElement('meta')
  quiet.name = 'referrer'
  quiet.content = 'no-referrer'
  document.head.append(quiet)
  location.replace(address)
  return true
}

/** A mobile, a service number, or a landline with its area and extension. */
const phoneNumber =
  /(?:\+?86[- ]?)?1[3-9]\d(?:[- ]?\d){8}|[48]00(?:[- ]?\d){7}|(?:\(?0\d{2,3}\)?\s*-?\s*)?[2-9]\d{2,3}[- ]?\d{4}(?:\s*(?:转|-)\s*\d{1,5}(?!\d))?/g
/** Such as a bank's. */
const shortNumber = /\d{5,}/g

/** The numbers in one field, where people write several, or words beside them. */
export function phonesIn(words: string): string[] {
  // Chinese keyboards have brackets, dashes and digits of their own. After the country's code an area has lost its zero.
  const text = words
    .normalize('NFKC')
    .replace(/[-‐-―−]+|(\d)\.(?=\d)/g, '$1-')
    .replace(/(?:\+|00)86[- ]?(?=[2-9]\d{1,2}[- ]|10[- ])/g, '0')
  const found = text.match(phoneNumber) ?? text.match(shortNumber) ?? []
  const isOneNumber = found.length < 2 && /^[\d\s+()*#,转-]*$/.test(text)
  return found.length && !isOneNumber ? found : [text]
}

/** Where there are several numbers, the user says which. */
export async function callPhone(text: string): Promise<void> {
  const numbers = phonesIn(text)
  const number = numbers[numbers.length > 1 ? await actionSheet({ title: '拨打电话', items: numbers }) : 0]
  if (number === undefined) return
  const digits = number.replace(/转|(\d{7})-(?=\d{1,5}$)/g, '$1,').replace(/[^\d+*#,]/g, '')
  if (digits) location.href = `tel:${digits}`
  else toast('暂无联系电话')
}

/** The old way, which also works where the page did not come over https. */
function copySelection(text: string): boolean {
  const before = document.activeElement
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  field.style.cssText = 'position:fixed;top:0;opacity:0;font-size:16px'
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  if (before instanceof HTMLElement) before.focus({ preventScroll: true })
  return copied
}

/** Says whether the text is on the clipboard. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copySelection(text)
  }
}
