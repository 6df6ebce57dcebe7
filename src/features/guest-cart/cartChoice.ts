import { buyerName } from '@/common/app'
import { readStorage, writeStorage } from '@/platform/storage'

/** What a cart that is loaded again doesn't know. */
export interface Choice {
  /** Goods, by their ids. */
  unticked: number[]
  /** Exchange goods, each store's by its first chosen line: they were picked for what was bought with that. */
  picked: Record<string, number[]>
}

/** It holds in whatever cart its member opens next. */
const place = () => `cart_choice ${buyerName()}`

export const rememberedChoice = (): Choice => readStorage<Choice>(place()) ?? { unticked: [], picked: {} }
export const rememberChoice = (choice: Choice): void => writeStorage(place(), choice)

/**
 * Whoever asks for goods again wants to buy them, though they were unticked in the cart. To be called before they are sent:
 * they may arrive without a reply.
 */
export function tickAdded(...goodsIds: number[]): void {
  const { unticked, picked } = rememberedChoice()
  rememberChoice({ unticked: unticked.filter((id) => !goodsIds.includes(id)), picked })
}
