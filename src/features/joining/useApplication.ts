import { ref, shallowRef } from 'vue'
import { showMemberError } from '@/common/app'
import { useLatest } from '@/common/latest'
import { forgetPayment, reopenPayment } from '@/features/payment/paymentRecord'
import { modal, notice, toast } from '@/platform/dialogs'
import { goBack, replacePage, usePage } from '@/platform/pages'
import { joiningOptions, joiningPayment, joiningState } from './calls'
import type { JoiningOptions, JoiningState } from './records'

const mayApply = 1
const isApproved = 20
/** What there is to say of an application on which its member can do nothing here. */
const words = new Map([
  [10, '入驻申请已经提交，请等待管理员审核'],
  [11, '付款成功，请等待管理员核对后为您开通店铺'],
  [isApproved, '审核成功'],
  [30, '审核失败'],
  [31, '付款审核失败'],
])

/** How the member's application stands: leads on to where it goes on, or brings the choices of the form. */
export function useApplication(role: string) {
  const page = usePage()
  const latest = useLatest()
  /** Only there for who may apply. */
  const options = shallowRef<JoiningOptions>()
  const state = ref<'loading' | 'failed' | 'ready'>('loading')

  const leave = (to?: string) => void (page.shown.value && (to ? replacePage(to) : goBack()))
  const ask = async (text: string, to?: string) => void ((await modal({ title: '提示', text })) && leave(to))
  async function tell(text: string, to?: string): Promise<void> {
    await notice(text)
    leave(to)
  }

  function tellState({ state: now = -1, isFree }: JoiningState): unknown {
    if (isFree === undefined) return undefined
    if (now === 0) return ask('请完善资料再入驻')
    if (now === 40) return ask('入驻成功,请登录', '/pages/seller/login?another=1')
    if (now === isApproved && !isFree) return tell('审核成功，请支付', '/pages/my/enter')
    return words.has(now) ? tell(words.get(now)!) : undefined
  }

  /**
   * `id`: a class of stores, which may have services of its own. Whether they are there; nothing when others were asked for meanwhile.
   * `isKept`: it was chosen before a reload, and without its services the form can't go on.
   */
  async function loadOptions(id = role, isKept = false): Promise<boolean | undefined> {
    state.value = 'loading'
    const reply = await latest(joiningOptions(id))
    if (!reply) return undefined
    if (isKept && reply.outcome === 'unknown') options.value = undefined
    state.value = reply.ok || reply.outcome === 'refused' || options.value ? 'ready' : 'failed'
    if (reply.ok) options.value = reply.datas
    else if (reply.outcome === 'refused') void tell(reply.error)
    else showMemberError(reply)
    return options.value && reply.ok
  }

  /** `isAsked`: somebody waits for an answer, whatever it is. */
  async function open(isAsked = false): Promise<unknown> {
    state.value = 'loading'
    options.value = undefined
    const reply = await latest(joiningState())
    if (!reply) return
    const now = reply.ok ? reply.datas.state : undefined
    // Whatever is paid once the platform has judged the last one is another payment. That may have happened unseen.
    if (now === isApproved) reopenPayment(joiningPayment())
    else if (now !== undefined) forgetPayment(joiningPayment())
    if (now === mayApply) return loadOptions()
    state.value = reply.ok || reply.outcome === 'refused' ? 'ready' : 'failed'
    if (!page.shown.value) return
    if (reply.ok) return tellState(reply.datas) ?? (isAsked && toast('暂时不能申请入驻，请稍后再试'))
    return reply.outcome === 'refused' ? ask(reply.error) : showMemberError(reply)
  }

  return { options, state, open, loadOptions }
}
