/*
 * Turns a tap on an offer into a confirmed exchange. `exchange` checks the login, looks up a
 * missing price, applies the refusal rules and asks the member; only a yes reaches `run`. The
 * deed's callbacks then compare the terms with the current ones and look for the new card among
 * those the member holds.
 */
import { computed } from 'vue'
import { useAction } from '@/common/action'
import { buyerSession, quietList, showMemberError } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { toCents } from '@/common/money'
import { soon } from '@/common/soon'
import { useDeed } from '@/common/useDeed'
import { redPacketsPage, storeVouchersPage } from '@/features/vouchers/calls'
import { newCard } from '@/features/vouchers/newCard'
import { showInFront, toast } from '@/platform/dialogs'
import { offerNow, takeOffer } from './calls'
import ExchangeQuestion from './ExchangeQuestion.vue'
import { questionOf, refusalOf, type MemberPoints, type Offer } from './records'

/**
 * `mark` and `isThere` each build their own witness, so what was there before travels only through
 * `before`.
 */
const witness = (offer: Offer) =>
  newCard((page) => (offer.kind === 'voucher' ? storeVouchersPage(page, '1', quietList) : redPacketsPage(page, 'unused', quietList)), offer)

/**
 * A change in other fields, such as `until` or `each`, raises no objection.
 */
const terms = ['points', 'value', 'from'] as const
/** "200" and "200.00" are the same. */
const haveSameTerms = (one: Offer, other: Offer) => terms.every((term) => one[term] === other[term] || toCents(one[term]) === toCents(other[term]))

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
      // If 100 points were shown and 120 are asked now, the member is told to check again.
      const now = await offerNow(offer)
      // What has gone is refused by the back end, in words of its own.
      return !now || haveSameTerms(now, offer) ? undefined : `${what}条件已变化，请核对后再${what}`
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

  // The lookup runs before the deed does, so it needs a busy flag of its own to stop a second tap.
  const { run: lookAt, busy: isLooking } = useAction((offer: Offer) => soon(offerNow(offer)))

  async function exchange(offer: Offer): Promise<void> {
    if (busy.value || isLooking.value) return
    if (!buyerSession.key()) return buyerSession.openLogin()
    // The page of a red packet isn't told what it costs.
    const shown = offer.points ? offer : { ...offer, points: (await lookAt(offer))?.points ?? '' }
    // A price that is still unknown is '', which parses to NaN; the comparison is then false and
    // points refuse nobody.
    const refusal = refusalOf(shown, member())
    if (refusal) return toast(refusal)
    const question = questionOf(shown, claims)
    // `shown` goes on, not `offer`: the objection has to compare the current terms with those the
    // member agreed to, including a price looked up here.
    if (await showInFront<boolean>(ExchangeQuestion, { label: question.title, role: 'alertdialog', props: question })) await run(shown)
  }

  return { exchange, busy: computed(() => busy.value || isLooking.value) }
}
