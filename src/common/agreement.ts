import { ref, watch } from 'vue'
import { toast } from '@/platform/dialogs'
import { useAction } from './action'
import { asFailure, buyerSession, showMemberError, type Reply } from './app'

/** A member's "I agree", sent `unheard`. `added` counts what has been given here since the back end told the sum, in the record `told`. */
export function useAgreement(told: () => unknown, send: () => Promise<Reply>) {
  const added = ref(0)
  watch(told, () => void (added.value = 0))
  const { run: agree, busy } = useAction(async () => {
    if (!buyerSession.key()) return buyerSession.openLogin()
    let reply = await send()
    // It counts once for a member: the second answer tells what has become of the first.
    if (reply.outcome === 'unknown') reply = await send()
    if (!reply.ok) return showMemberError(asFailure(reply, reply.outcome, reply.error))
    added.value++
    toast('点赞成功')
  })
  return { added, agree, busy }
}
