import { reactive, toRefs } from 'vue'
import { buyerSession, guestRequest } from '@/common/app'
import { useAction } from '@/common/action'
import { useResend } from '@/common/countDown'
import { useDraft } from '@/common/draft'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { tellRefusal } from './refusal'

export function isPhoneLong(phone: string): boolean {
  if (phone.length >= 11) return true
  toast('请输入11位手机号码')
  return false
}

/** Phone and code are there; says what is missing. */
export function isCodeGiven(phone: string, code: string): boolean {
  if (!isPhoneLong(phone)) return false
  if (!code) toast('请输入验证码')
  return Boolean(code)
}

export interface SmsLink {
  readonly label: string
  /** A code went out a moment ago. */
  readonly waiting: boolean
  readonly sending: boolean
  send: () => Promise<unknown>
}

/**
 * A phone and its SMS code, with the link that sends one without asking for a captcha. The phone can drop the page while its
 * owner reads the SMS: the number is there again.
 */
export function useSmsCode(purpose: 'sign-in' | 'binding') {
  const { values: kept, open, forget } = useDraft(`${purpose} by SMS ${usePage().id}`, () => ({ phone: '' }))
  // The code signs in whoever has it: it is kept nowhere.
  const proof = reactive({ ...toRefs(kept), code: '' })
  open()
  const { label, waiting, sent } = useResend()
  const { run: send, busy: sending } = useAction(async () => {
    if (!isPhoneLong(proof.phone) || waiting.value) return
    const reply = await (purpose === 'sign-in'
      ? guestRequest('connect/get_sms_phone', { key: buyerSession.key(), phone: proof.phone }, { indicator: true })
      : guestRequest('connect/get_otherlogin_sms_phone', { phone: proof.phone }, { indicator: true }))
    if (reply.ok) sent()
    else tellRefusal(reply, { title: '提示', cancel: false })
  })
  const sms: SmsLink = reactive({ label, waiting, sending, send })
  return { proof, sms, forget }
}
