import { reactive, ref, useTemplateRef, watch, type Ref } from 'vue'
import { guestRequest, showError, type Reply } from '@/common/app'
import { useResend } from '@/common/countDown'
import { useDraft } from '@/common/draft'
import { fieldsOf } from '@/common/fields'
import { useAction } from '@/common/action'
import type CaptchaField from '@/components/form/CaptchaField.vue'
import { onLoad, usePage } from '@/platform/pages'
import type { SmsLink } from './smsCode'

export interface Proof {
  phone: string
  /** The phone that has the code. */
  sentTo: string
  captcha: string
  codeKey: string
  code: string
}

/** The phone, then its SMS code, then a password. */
type Step = 1 | 2 | 3

/** How the back end is asked to send a code, and whether the one that was typed is right. */
interface Channel {
  send: (proof: Proof) => Promise<Reply>
  check: (proof: Proof) => Promise<Reply>
  /** Says why either was refused. */
  tell: (reply: Reply) => void
}

/** For somebody who has no session. */
export function guestChannel(purpose: 'register' | 'recover'): Channel {
  const type = { register: 1, recover: 3 }[purpose]
  return {
    send: ({ phone, captcha, codeKey }) =>
      guestRequest('connect/get_sms_captcha', { type, phone, sec_val: captcha, sec_key: codeKey }, { method: 'GET', indicator: true }),
    check: ({ phone, code }) => guestRequest('connect/check_sms_captcha', { type, phone, captcha: code }, { method: 'GET', indicator: true }),
    tell: showError,
  }
}

/**
 * Phone, captcha and SMS code as a proof. The page shows the captcha as `ref="captcha"`.
 * `canSend` says what is missing; `accepted` runs when a code is on its way.
 */
export function usePhoneProof(
  channel: Channel,
  options: {
    label?: string
    /** The same captcha serves for the next code, unless it is refused. */
    keepsCaptcha?: boolean
    canSend: () => boolean
    accepted: () => void
  },
) {
  const proof = reactive<Proof>({ phone: '', sentTo: '', captcha: '', codeKey: '', code: '' })
  const field = useTemplateRef<InstanceType<typeof CaptchaField>>('captcha')
  // What was typed belongs to the old picture.
  const newCaptcha = () => void field.value?.refresh()
  const { label, waiting, sent } = useResend({ label: options.label, ended: options.keepsCaptcha ? undefined : newCaptcha })
  /** One step at a time, whichever button began it. */
  const { run, busy } = useAction((step: () => Promise<unknown>) => step())

  function refused(reply: Reply): void {
    channel.tell(reply)
    if (!reply.lost) newCaptcha()
  }

  async function sendCode(): Promise<void> {
    if (waiting.value || !options.canSend()) return
    const { phone } = proof
    const reply = await channel.send(proof)
    if (!reply.ok) return refused(reply)
    proof.sentTo = phone
    sent(fieldsOf(reply.datas).sms_time)
    options.accepted()
  }

  /** True when the back end has found the SMS code right. */
  async function checkCode(): Promise<boolean> {
    const reply = await channel.check(proof)
    if (!reply.ok) refused(reply)
    return reply.ok
  }

  const send = () => run(sendCode)
  const sms: SmsLink = reactive({ label, waiting, sending: busy, send })
  return { proof, sms, step: ref<Step>(1), run, busy, sendCode, checkCode }
}

/**
 * A phone can drop the page while its owner reads the SMS: the page then goes on where it was. Another page begins anew.
 * Returns what to call at the end.
 */
export function useKeptProof(proof: Proof, step: Ref<Step>): () => void {
  const { values: kept, open, forget } = useDraft(`phone proof ${usePage().id}`, () => ({ phone: '', sentTo: '', code: '', step: 1 as Step }))
  onLoad(() => {
    open()
    Object.assign(proof, { phone: kept.phone, sentTo: kept.sentTo, code: kept.code })
    step.value = kept.step
  })
  watch([() => ({ ...proof }), step], ([{ phone, sentTo, code }, now]) => void Object.assign(kept, { phone, sentTo, code, step: now }))
  return forget
}
