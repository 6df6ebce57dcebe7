import { ref } from 'vue'
import { toast } from '@/platform/dialogs'
import { useAction } from './action'
import { buyerSession, showMemberError, type Reply } from './app'

/** A member's "I agree". `added` counts what has been given here since the back end told the sum. */
export function useAgreement(send: () => Promise<Reply>) {
  const added = ref(0)
  const { run: agree, busy } = useAction(async () => {
    if (!buyerSession.key()) return buyerSession.openLogin()
    const reply = await send()
    if (!reply.ok) return showMemberError(reply)
    added.value++
    toast('点赞成功')
  })
  return { added, agree, busy }
}
