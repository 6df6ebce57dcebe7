import { memberAddresses } from './calls'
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
  // The back end's answer to a new address names no id. Of equal addresses the latest is meant.
  const reply = await memberAddresses()
  if (!reply.ok) return undefined
  return reply.datas
    .filter(({ name, phone, area, street }) => name === draft.name && phone === draft.phone && area === draft.area && street === draft.street)
    .sort((a, b) => Number(b.id) - Number(a.id))[0]
}
