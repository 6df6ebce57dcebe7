/** What stands in front of every page: short notes, questions, the loading indicator, choices. */
import { sameTurn } from '../pages/stack'
import ActionSheet from './ActionSheet.vue'
import { showInFront } from './front'
import ModalPanel from './ModalPanel.vue'

export { default as DialogLayer } from './DialogLayer.vue'
export { loadLater, showInFront, showInFrontLater } from './front'
export { showLoading, toast } from './notes'

export interface ModalOptions {
  title?: string
  text: string
  confirmText?: string
  cancelText?: string
  /** False leaves the cancel button out. */
  cancel?: boolean
  /** True for longer texts, such as lists of notes. */
  alignLeft?: boolean
}

let lastModal: Promise<unknown> = Promise.resolve()
const notices = new Map<string, Promise<boolean | undefined>>()

/**
 * True or false by the button that was tapped, nothing for who went back. Modals wait for each other; a notice that already
 * waits to be read is not shown twice. With the end of `until` the question is settled, and goes away.
 */
export function answerTo(options: ModalOptions, until?: Promise<unknown>): Promise<boolean | undefined> {
  const notice = options.cancel === false ? JSON.stringify([options.title, options.text]) : ''
  const same = notices.get(notice)
  if (same) return same
  const check = sameTurn()
  const answer = lastModal.then(async () => {
    check()
    const label = options.title || options.text
    return showInFront<boolean>(ModalPanel, { label, role: 'alertdialog', props: options, until })
  }).finally(() => notices.delete(notice))
  if (notice) notices.set(notice, answer)
  lastModal = answer.catch(() => {})
  return answer
}

/** True when confirmed. */
export const modal = async (options: ModalOptions, until?: Promise<unknown>): Promise<boolean> => (await answerTo(options, until)) === true

/** What the user only has to read. */
export const notice = (text: string, { title = '提示', confirmText }: { title?: string; confirmText?: string } = {}): Promise<unknown> =>
  modal({ title, text, confirmText, cancel: false })

/** Index of the chosen item, or -1. */
export async function actionSheet(options: { title?: string; items: string[] }): Promise<number> {
  return (await showInFront<number>(ActionSheet, { label: options.title || '请选择', props: options })) ?? -1
}
