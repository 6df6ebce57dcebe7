import { effectScope, markRaw, reactive, watch } from 'vue'
import { tabStorage } from '@/platform/storage'

export interface Letter {
  key: number
  text: string
  goodsId: string
  /** It has been sent; whether it is there isn't known yet. */
  isOut?: boolean
  /** How many of the member's last messages before it were the same words; missing where nobody could tell. */
  before?: number
}

/** What a member has said in one conversation and isn't known to have arrived, in its order. All screens of the conversation share it. */
export interface Outbox {
  letters: Letter[]
  /** Its words stand in the field again, though it may have arrived after all. */
  doubt?: Letter
  /** Somebody is at it, perhaps a screen that has been closed since. */
  isBusy: boolean
  /** What the open screens do with a message that has arrived, and those that arrived while there were none. */
  screens: Set<(record: unknown) => void>
  unseen: unknown[]
}

const boxes = new Map<string, Outbox>()
let count = 0

export const newLetter = (text: string, goodsId: string): Letter => ({ key: ++count, text, goodsId })

/** It outlives a reload, and goes with its member's drafts when he signs out. */
export function outboxOf(member: string, conversation: string): Outbox {
  const place = `draft ${member} outbox ${conversation}`
  let box = boxes.get(place)
  if (!box) {
    const opened = (box = reactive<Outbox>({ letters: [], isBusy: false, screens: markRaw(new Set()), unseen: markRaw([]) }))
    boxes.set(place, opened)
    const keep = (text: string) => (opened.letters.length || opened.doubt ? tabStorage.write(place, text) : tabStorage.remove(place))
    effectScope(true).run(() => watch(() => JSON.stringify({ letters: opened.letters, doubt: opened.doubt }), keep, { flush: 'sync' }))
  }
  if (!box.isBusy) {
    const { letters = [], doubt } = JSON.parse(tabStorage.read(place) ?? '{}') as Partial<Outbox>
    Object.assign(box, { letters: letters.map((letter) => ({ ...letter, key: ++count })), doubt })
  }
  return box
}
