import { reactive, ref, useTemplateRef } from 'vue'
import { guestRequest, showError } from '@/common/app'
import { useResend } from '@/common/countDown'
import { fieldsOf } from '@/common/fields'
import { useAction } from '@/common/action'
import type CaptchaField from '@/components/CaptchaField.vue'
import type { SmsLink } from './smsCode'

const purposes = { register: 1, recover: 3 } as const

/**
 * Phone, captcha and SMS code of somebody who has no session. The page shows the captcha as `ref="captcha"`.
 * `canSend` says what is missing; `accepted` runs when a code is on its way.
 */
export function usePhoneProof(
  purpose: keyof typeof purposes,
  options: { label?: string; canSend: () => boolean; accepted: () => void },
) {
  const type = purposes[purpose]
  const proof = reactive({ phone: '', captcha: '', codeKey: '', code: '' })
  const field = useTemplateRef<InstanceType<typeof CaptchaField>>('captcha')
  // What was typed belongs to the old picture.
  const newCaptcha = () => void field.value?.refresh(true)
  const { label, waiting, sent } = useResend({ label: options.label, ended: purpose === 'register' ? newCaptcha : undefined })
  /** One step at a time, whichever button began it. */
  const { run, busy } = useAction((step: () => Promise<unknown>) => step())

  async function sendCode(): Promise<void> {
    if (waiting.value || !options.canSend()) return
    const fields = { type, phone: proof.phone, sec_val: proof.captcha, sec_key: proof.codeKey }
    const reply = await guestRequest('connect/get_sms_captcha', fields, { method: 'GET' })
    showError(reply)
    if (reply.ok) {
      sent(purpose === 'recover' ? fieldsOf(reply.datas).sms_time : undefined)
      options.accepted()
    } else if (!reply.lost) newCaptcha()
  }

  /** True when the back end has found the SMS code right. */
  async function checkCode(): Promise<boolean> {
    const reply = await guestRequest('connect/check_sms_captcha', { type, phone: proof.phone, captcha: proof.code }, { method: 'GET' })
    showError(reply)
    if (!reply.ok && !reply.lost) newCaptcha()
    return reply.ok
  }

  const send = () => run(sendCode)
  const sms: SmsLink = reactive({ label, waiting, sending: busy, send })
  return { proof, sms, step: ref<1 | 2 | 3>(1), run, busy, sendCode, checkCode }
}
