import type { Reply } from '@/common/app'
import { modal, type ModalOptions } from '@/platform/dialogs'

/** Says why the back end refused. A lost connection has been told already. */
export function tellRefusal(reply: Reply, options: Omit<ModalOptions, 'text'> = { confirmText: '我知道了' }): void {
  if (!reply.ok && !reply.lost) void modal({ ...options, text: reply.error })
}
