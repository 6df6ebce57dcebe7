import type { Ask } from '@/common/allRows'
import { numberOf } from '@/common/fields'
import { priceText } from '@/common/money'
import { newRow } from '@/common/newRow'
import type { Card } from './cards'

/** How a deed tells that the member has got a card of this value for such orders, among those that are `held`. */
export const newCard = (held: Ask<Card>, { value, from }: { value: string; from: string }) =>
  newRow(held, (card) => card.value === priceText(value) && card.from === numberOf(from))
