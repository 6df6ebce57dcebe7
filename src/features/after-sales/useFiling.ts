import { onBeforeUnmount, ref, watch } from 'vue'
import { useAction } from '@/common/action'
import { showMemberError, type Reply } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { moneyRecord } from '@/common/moneyRecord'
import { notice, toast } from '@/platform/dialogs'
import { replacePage, usePage } from '@/platform/pages'

interface Filing {
  /** Asks for money back, without a word of its own. */
  send: () => Promise<Reply>
  /** Whether the back end has the request already; nothing while that can't be told. */
  isFiled: () => Promise<boolean | undefined>
  /** The page that takes this one's place. */
  next: string
  /** What was typed isn't needed any more. */
  forget: () => void
}

/** Files a request for money back once. After a lost reply the back end is asked before anything is sent again. */
export function useFiling({ send, isFiled, next, forget }: Filing) {
  const page = usePage()
  const record = moneyRecord('refund', page.id)
  const filed = ref(false)
  let isClosed = false
  onBeforeUnmount(() => void (isClosed = true))

  // Another page may lie over this one when the reply comes.
  watch([filed, page.shown], () => void (filed.value && page.shown.value && replacePage(next)))

  function end(): void {
    record.done()
    forget()
    recordChanged('orders')
    filed.value = true
  }

  /** After an end that nobody knows. True when it is certain that nothing has been filed. */
  async function mayTryAgain(): Promise<boolean> {
    const known = await isFiled()
    if (known) {
      end()
      toast('申请已提交')
    } else if (known === undefined && !isClosed) {
      void notice('没有收到回复，申请可能已经提交。网络恢复后请再点“提交”，我们会先确认，不会重复提交。')
    }
    return known === false
  }

  const { run, busy } = useAction(async () => {
    if (!(await record.begin()) && !((await mayTryAgain()) && (await record.begin(true)))) return
    const reply = await send()
    if (reply.ok) return end()
    if (reply.outcome === 'unknown') {
      if (!(await mayTryAgain())) return
      if (!isClosed) void notice('申请没有提交成功，请检查网络后重新提交。')
    } else {
      showMemberError(reply)
    }
    record.forget()
  })

  return { file: run, busy }
}
