import { reactive, type Ref } from 'vue'
import { buyerSession, guestRequest } from '@/common/app'
import { useAction } from '@/common/action'
import { useResend } from '@/common/countDown'
import { toast } from '@/platform/dialogs'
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

/** The link that sends a code to a phone without asking for a captcha. */
export function useSmsCode(purpose: 'sign-in' | 'binding', phone: Readonly<Ref<string>>): SmsLink {
  const { label, waiting, sent } = useResend()
  const { run: send, busy: sending } = useAction(async () => {
    if (!isPhoneLong(phone.value) || waiting.value) return
    const reply = await (purpose === 'sign-in'
      ? guestRequest('connect/get_sms_phone', { key: buyerSession.key(), phone: phone.value }, { indicator: true })
      : guestRequest('connect/get_otherlogin_sms_phone', { phone: phone.value }, { indicator: true }))
    if (reply.ok) sent()
    else tellRefusal(reply, { title: '提示', cancel: false })
  })
  return reactive({ label, waiting, sending, send })
}
