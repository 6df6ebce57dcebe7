import { computed, shallowReactive } from 'vue'
import { showMemberError } from '@/common/app'
import { formatCents } from '@/common/money'
import { editQuantity } from './calls'
import type { CartLine } from './records'

/**
 * Tells the back end of new quantities, one request at a time for each line. Steps made meanwhile are sent as
 * one, with the last value; a refused one returns to what the back end has.
 */
export function useQuantities(saved: () => void, lost: () => void) {
  const underway = shallowReactive(new Map<CartLine, Promise<boolean>>())
  let count = 0

  /** True when the back end has what the buyer sees. */
  async function save(line: CartLine): Promise<boolean> {
    while (line.quantity !== line.savedQuantity) {
      const wanted = line.quantity
      const reply = await editQuantity(line.id, wanted)
      if (reply.ok) {
        const { quantity, total } = reply.datas
        line.savedQuantity = quantity
        line.total = total
        // Many together can cost less each.
        if (total % quantity === 0) line.price = formatCents(total / quantity)
        saved()
      }
      if (line.quantity !== wanted) continue
      line.quantity = line.savedQuantity
      if (reply.ok) continue
      // Nobody knows whether it was done.
      if (reply.outcome === 'unknown') lost()
      else showMemberError(reply)
      return false
    }
    return true
  }

  function change(line: CartLine, quantity: number): void {
    line.quantity = quantity
    count++
    if (!underway.has(line)) underway.set(line, save(line).finally(() => underway.delete(line)))
  }

  /** False when one of them ended otherwise than the buyer wished. */
  const settled = async (): Promise<boolean> => !(await Promise.all(underway.values())).includes(false)

  return { change, settled, changes: () => count, areSaving: computed(() => underway.size > 0) }
}
