/** What stands in front of every page: short notes, questions, the loading indicator, choices. */

export interface ToastOptions {
  icon?: 'success' | 'error' | 'none'
  /** Milliseconds; 1500 when not said. */
  duration?: number
}

export interface ModalOptions {
  title?: string
  text: string
  confirmText?: string
  cancelText?: string
  /** False leaves the cancel button out. */
  cancel?: boolean
}

export function toast(_text: string, _options: ToastOptions = {}): void {}

/** True when confirmed. */
export const modal = (_options: ModalOptions): Promise<boolean> => Promise.resolve(true)

/** Shows the loading indicator until the returned function has been called; several callers share the one indicator. */
export const showLoading = (_text: string): (() => void) => () => {}

/** Index of the chosen item, or -1. */
export const actionSheet = (_options: { title?: string; items: string[] }): Promise<number> => Promise.resolve(-1)
