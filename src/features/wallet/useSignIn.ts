import { ref, shallowRef } from 'vue'
import { memberRequest, showMemberError, unheard } from '@/common/app'
import { useAction } from '@/common/action'
import { deed } from '@/common/deed'
import { fieldsOf, textOf } from '@/common/fields'
import { useLatest } from '@/common/latest'
import { looseEqual } from '@/common/looseEqual'
import { toast } from '@/platform/dialogs'
import { goBack, usePage } from '@/platform/pages'

/** The daily sign-in. `done` gets the points that the member has now, if the back end has told them. */
export function useSignIn(done: (points: string) => void) {
  const page = usePage()
  const latest = useLatest()
  const isTaken = ref(false)
  /** What signing in gives today; blank until it is known. */
  const offer = shallowRef('')

  async function check(): Promise<void> {
    const reply = await latest(memberRequest('member_signin/checksignin', {}, { method: 'GET' }))
    if (!reply) return
    const { code, state } = fieldsOf(reply.body)
    if (reply.ok) {
      offer.value = textOf(fieldsOf(reply.datas).points_signin)
      isTaken.value = false
    } else if (reply.outcome === 'signedOut' || code === undefined || looseEqual(code, 200)) {
      showMemberError(reply)
    } else if (state !== 'isclose') {
      // Any other code says that today's is taken.
      isTaken.value = true
    } else if (page.shown.value) {
      toast('签到活动暂未开放')
      goBack()
    }
  }

  const { run: signIn, busy } = useAction(async () => {
    const reply = await deed({
      send: () => memberRequest('member_signin/signin_add', {}, { method: 'GET', ...unheard }),
      async isThere() {
        await check()
        return isTaken.value
      },
      changes: 'money',
    })
    if (reply.ok) {
      // A check that is still under way knows nothing of this.
      void latest(Promise.resolve())
      isTaken.value = true
      return done(textOf(fieldsOf(reply.datas).point))
    }
    showMemberError(reply)
    if (reply.outcome === 'refused') await check()
  })

  return { isTaken, offer, check, signIn, busy }
}
