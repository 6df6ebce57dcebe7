import { buyerSession, quiet, showMemberError } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { useDeed } from '@/common/useDeed'
import { redPacketsPage, storeVouchersPage } from '@/features/vouchers/calls'
import { newCard } from '@/features/vouchers/newCard'
import { showInFront, toast } from '@/platform/dialogs'
import { offerNow, takeOffer } from './calls'
import ExchangeQuestion from './ExchangeQuestion.vue'
import { questionOf, refusalOf, type MemberPoints, type Offer } from './records'

const witness = (offer: Offer) =>
  newCard((page) => (offer.kind === 'voucher' ? storeVouchersPage(page, '1', 100, quiet) : redPacketsPage(page, 'unused', 100, quiet)), offer)

/**
 * Gets a member vouchers and red packets for points, once for each confirmed question. `claims` is for the page that gives
 * red packets away.
 */
export function useExchange(member: () => MemberPoints | undefined = () => undefined, claims = false) {
  const what = claims ? '领取' : '兑换'
  const { run, busy } = useDeed<string, string[], Offer>({
    perTap: true,
    name: ({ kind, id }) => `exchange for ${kind} ${id}`,
    what,
    success: `${what}成功`,
    async objection(offer) {
      const now = await offerNow(offer)
      // What has gone is refused by the back end, in words of its own.
      const isAsShown = !now || (['points', 'value', 'from'] as const).every((term) => Number(now[term]) === Number(offer[term]))
      return isAsShown ? undefined : `${what}条件已变化，请核对后再${what}`
    },
    mark: (offer) => witness(offer).mark(),
    send: takeOffer,
    isThere: (before, offer) => witness(offer).isThere(before),
    changes: ['cards', 'money', 'offers'],
    done: (text) => toast(text || `${what}成功`),
    failed(reply) {
      showMemberError(reply)
      for (const kind of ['offers', 'money']) recordChanged(kind)
    },
    stays: true,
    repeats: true,
  })

  async function exchange(offer: Offer): Promise<void> {
    if (busy.value) return
    if (!buyerSession.key()) return buyerSession.openLogin()
    const refusal = refusalOf(offer, member())
    if (refusal) return toast(refusal)
    const question = questionOf(offer, claims)
    if (await showInFront<boolean>(ExchangeQuestion, { label: question.title, role: 'alertdialog', props: question })) await run(offer)
  }

  return { exchange, busy }
}
