/*
 * Scans a code and acts on what `meaningOf` finds in it: a sign-in code starts a confirmation,
 * plain text is shown, and a link opens its page. Signing in takes two `goLogin` requests with the
 * same code, and the member's consent stands between them.
 */
import { buyerSession, memberRequest, showError } from '@/common/app'
import { keepInviter } from '@/features/sign-in/inviter'
import { modal, notice, toast } from '@/platform/dialogs'
import { pushPage } from '@/platform/pages'
import { scanCode } from '@/platform/scanner'
import { meaningOf } from './code'

const goLogin = (type: 1 | 2, smUrl: string) => memberRequest('member_index/goLogin', { type, smUrl }, { indicator: true })

/** Lets the member sign in on the device that shows the code. */
async function signInElsewhere(code: string): Promise<void> {
  if (!buyerSession.key()) {
    await notice('请登入后重试')
    buyerSession.openLogin()
    return
  }
  const scanned = await goLogin(1, code)
  // A reply marked `lost` ends the attempt without this toast.
  if (!scanned.ok) return void (scanned.lost || toast('扫码失败'))
  const allowed = await modal({
    title: '扫码登入',
    text: '您正在使用扫码登入，请点击确认授权',
    confirmText: '确认授权',
    cancelText: '取消',
  })
  if (!allowed) return
  const confirmed = await goLogin(2, code)
  if (confirmed.ok) toast('登入成功', { icon: 'success' })
  else showError(confirmed)
}

/** Scans a code and does what it asks for. */
export async function scanAndOpen(): Promise<void> {
  const text = await scanCode()
  if (!text) return
  const code = meaningOf(text)
  // The whole scanned text is handed on, because the kind `login` carries no data of its own.
  if (code.kind === 'login') return signInElsewhere(text)
  if (code.kind === 'text') return void notice(`扫码结果:${text}`)
  keepInviter(code.invite)
  pushPage(code.to)
}
