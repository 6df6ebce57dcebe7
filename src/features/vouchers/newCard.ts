import { mapReply, type Reply } from '@/common/app'
import { numberOf } from '@/common/fields'
import { priceText } from '@/common/money'
import type { Card } from './cards'

/** How a deed tells that the member has got a card of this value for such orders: one that wasn't among those `held` before. */
export const newCard = (held: () => Promise<Reply<Card[]>>, { value, from }: { value: string; from: string }) => ({
  mark: async () => mapReply(await held(), (cards) => cards.map(({ id }) => id)),
  async isThere(before: string[]): Promise<boolean | undefined> {
    const now = await held()
    return now.ok ? now.datas.some((card) => card.value === priceText(value) && card.from === numberOf(from) && !before.includes(card.id)) : undefined
  },
})
