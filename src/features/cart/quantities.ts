import { computed, shallowReactive } from 'vue'
import { showMemberError, type Reply } from '@/common/app'

interface Counted {
  id: string
  /** What the member sees and has chosen last. */
  quantity: number
  /** What the back end has. */
  savedQuantity: number
}

interface Plan<Line, Answer> {
  edit: (id: string, quantity: number) => Promise<Reply<Answer>>
  /** The back end has it, and says what it comes to. */
  saved: (line: Line, answer: Answer) => void
  /** Nobody knows what the back end has. */
  lost: () => void
  /** Most refusals mean that the line has changed elsewhere. */
  refused: () => unknown
}

/**
 * Tells the back end of new quantities, one request at a time for each line. Steps made meanwhile are sent as
 * one, with the last value; a refused one returns to what the back end has.
 */
export function useQuantities<Line extends Counted, Answer extends { quantity: number }>({ edit, saved, lost, refused }: Plan<Line, Answer>) {
  const underway = shallowReactive(new Map<Line, Promise<boolean>>())
  let count = 0

  /** True when the back end has what the buyer sees. */
  async function save(line: Line): Promise<boolean> {
    while (line.quantity !== line.savedQuantity) {
      const wanted = line.quantity
      const reply = await edit(line.id, wanted)
      if (reply.ok) {
        line.savedQuantity = reply.datas.quantity
        saved(line, reply.datas)
      }
      if (line.quantity !== wanted) continue
      line.quantity = line.savedQuantity
      if (reply.ok) continue
      // Nobody knows whether it was done.
      if (reply.outcome === 'unknown') lost()
      else showMemberError(reply)
      if (reply.outcome === 'refused') void refused()
      return false
    }
    return true
  }

  function change(line: Line, quantity: number): void {
    line.quantity = quantity
    count++
    if (!underway.has(line)) underway.set(line, save(line).finally(() => underway.delete(line)))
  }

  /** False when one of them ended otherwise than the buyer wished. */
  const settled = async (): Promise<boolean> => !(await Promise.all(underway.values())).includes(false)

  return { change, settled, changes: () => count, areSaving: computed(() => underway.size > 0) }
}
