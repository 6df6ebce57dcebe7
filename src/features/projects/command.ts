import { showMemberError, type Reply } from '@/common/app'
import { modal, notice } from '@/platform/dialogs'
import { showAgain, topPage } from '@/platform/pages'

interface Command {
  /** Asked before anything is sent. */
  question?: string
  /** On the button that agrees. */
  agree?: string
  send: () => Promise<Reply>
  /** What the member reads afterwards. */
  done: string
}

/** Sends what the member agrees to and says how it went. Nothing comes back when it was never sent. */
export async function carryOut({ question, agree, send, done }: Command): Promise<Reply['outcome'] | undefined> {
  if (question && !(await modal({ title: '提示', text: question, confirmText: agree }))) return undefined
  const from = topPage.value
  const reply = await send()
  // Whoever has gone back meanwhile sees there what has come of it.
  if (reply.ok && topPage.value !== from) showAgain()
  if (reply.ok) await notice(done)
  else if (reply.outcome === 'refused') await notice(reply.error)
  else showMemberError(reply)
  return reply.outcome
}
