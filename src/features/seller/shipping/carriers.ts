import { learn, quiet, sellerRequest, unheard } from '@/common/app'
import { listOf, textOf } from '@/common/fields'

export type Carrier = ReturnType<typeof read>[number]

const read = listOf('express_array', (row) => ({
  id: textOf(row.id),
  name: textOf(row.e_name),
  letter: textOf(row.e_letter),
  /** The store works with it. */
  isChosen: Boolean(row.checked),
}))

export const allCarriers = () => sellerRequest('seller_express/get_slist', {}, { method: 'GET', ...quiet, read })

export const saveCarriers = (ids: string[]) => sellerRequest('seller_express/savedefault', { 'cexpress[]': ids }, unheard)

/** Whether the store works with these and no others. */
export const areChosen = (ids: string[]) => learn(allCarriers(), (now) => now.every(({ id, isChosen }) => isChosen === ids.includes(id)))

/** By their letters, as a telephone book has them. */
export function byLetter(carriers: Carrier[]): { letter: string; carriers: Carrier[] }[] {
  const groups = new Map<string, Carrier[]>()
  for (const carrier of carriers) groups.set(carrier.letter, [...(groups.get(carrier.letter) ?? []), carrier])
  return [...groups].map(([letter, own]) => ({ letter, carriers: own })).sort((one, other) => one.letter.localeCompare(other.letter))
}
