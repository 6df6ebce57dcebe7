import { modal } from '@/platform/dialogs'
import { replacePage } from '@/platform/pages'
import { buyerSession, checkLogin } from './app'

/**
 * For a button that only members may use: false for a guest, who is asked whether he wants to sign in.
 * The login page takes the place of this one, or with `over` lies on it, so that he comes back here.
 */
export async function isMember({ over = false, text = '请登入后操作' } = {}): Promise<boolean> {
  if (buyerSession.key()) return true
  if (await modal({ title: '提示', text, confirmText: '登入' })) {
    if (over) checkLogin(0)
    else replacePage('/pages/web/login')
  }
  return false
}
