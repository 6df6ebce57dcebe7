import { mapReply, type Reply } from '@/common/app'
import { priceText } from '@/common/money'
import type { Card } from './cards'

/** How a deed tells that the member has got a card of this value: one that wasn't among those `held` before. */
export const newCard = (held: () => Promise<Reply<Card[]>>, value: string) => ({
  mark: async () => mapReply(await held(), (cards) => cards.map(({ id }) => id)),
  async isThere(before: string[]): Promise<boolean | undefined> {
    const now = await held()
    return now.ok ? now.datas.some((card) => card.value === priceText(value) && !before.includes(card.id)) : undefined
  },
})
