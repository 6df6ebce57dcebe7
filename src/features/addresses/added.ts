import { findAddress } from './calls'
import type { Address, AddressDraft } from './records'

/** What the form has saved as a new address, and the page that had sent its buyer there. */
let added: { draft: AddressDraft; opener?: string } | undefined

export const keepAdded = (draft: AddressDraft, opener?: string): void => void (added = { draft: { ...draft }, opener })

/** The new address, once: the checkout at this path delivers to it. */
export async function takeAdded(path: string): Promise<Address | undefined> {
  const draft = added?.opener === path ? added.draft : undefined
  added = undefined
  return draft && findAddress(draft)
}
