import { onBeforeUnmount, ref, watch } from 'vue'
import { notice, toast } from '@/platform/dialogs'
import { showAgain, usePage } from '@/platform/pages'
import { useAction } from './action'
import { showMemberError, type Reply } from './app'
import { moneyRecord } from './moneyRecord'

interface FormSending {
  /** What is sent, in words: "申请". */
  what: string
  /** Sends it, without a word of its own. */
  send: () => Promise<Reply>
  /** Whether the back end has it already; nothing while that can't be told. */
  isThere: () => Promise<boolean | undefined>
  /** What was typed isn't needed any more. */
  forget: () => void
  /** Leads on from the page. */
  leave: () => void
}

/** A member's form about an order, sent once. After a lost reply the back end is asked before anything is sent again. */
export function useFormSending({ what, send, isThere, forget, leave }: FormSending) {
  const page = usePage()
  const record = moneyRecord('form', page.id)
  const isSent = ref(false)
  let isClosed = false
  onBeforeUnmount(() => void (isClosed = true))

  // Another page may lie over this one when the reply comes.
  watch([isSent, page.shown], () => void (isSent.value && page.shown.value && leave()))

  function end(): void {
    record.done()
    forget()
    isSent.value = true
    if (!isClosed) return
    // Who has left sees the page before as it was without the form.
    toast(`${what}已提交`)
    showAgain()
  }

  /** After an end that nobody knows. True when it is certain that nothing has arrived. */
  async function mayTryAgain(): Promise<boolean> {
    const known = await isThere()
    if (known) {
      end()
      toast(`${what}已提交`)
    } else if (known === undefined) {
      const next = isClosed ? '请稍后查看结果。' : '网络恢复后请再点“提交”，我们会先确认，不会重复提交。'
      void notice(`没有收到回复，${what}可能已经提交。${next}`)
    }
    return known === false
  }

  const { run, busy } = useAction(async () => {
    if (isSent.value) return
    if (!(await record.begin()) && !((await mayTryAgain()) && (await record.begin('failed')))) return
    const reply = await send()
    if (reply.ok) return end()
    if (reply.outcome === 'unknown') {
      if (!(await mayTryAgain())) return
      void notice(`${what}没有提交成功，请检查网络后重新提交。`)
    } else {
      showMemberError(reply)
    }
    record.forget()
  })

  return { submit: run, busy }
}
