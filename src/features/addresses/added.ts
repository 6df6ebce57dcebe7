import { findAddress } from './calls'
import type { Address, AddressDraft } from './records'

/** What the form has saved as a new address since a checkout sent its buyer there. */
let added: AddressDraft | undefined

export const forgetAdded = (): void => void (added = undefined)
export const keepAdded = (draft: AddressDraft): void => void (added = { ...draft })

/** The new address, once: the checkout delivers to it. */
export async function takeAdded(): Promise<Address | undefined> {
  const draft = added
  if (!draft) return undefined
  forgetAdded()
  return findAddress(draft)
}
