/*
 * Confirms a purchase of codes, takes a phone and a message from the buyer, and places the order
 * through `useOrder`. Goods and quantity come from the page's query. `load` sets `purchase` and
 * `state`, and `submit` sends only while `state` is 'confirmed'. Once the order is sent, neither
 * the member page callback nor `submit` starts anything new.
 */
import { computed, reactive, ref, shallowRef, toRefs } from 'vue'
import { buyerSession, showError, showMemberError, useMemberPage } from '@/common/app'
import { useDraft } from '@/common/draft'
import { toast } from '@/platform/dialogs'
import { switchTab, usePage } from '@/platform/pages'
import { confirmRedeemPurchase, placeRedeemOrder, type RedeemPurchase } from './calls'
import { useOrder } from './useOrder'

const isMobile = (phone: string) => /^1[3-9]\d{9}$/.test(phone)

/** The checkout of goods that are sold as codes, which go to a phone. */
export function useRedeemCheckout(openPayment: (payNumber: string) => void) {
  const page = usePage()
  const { goodsId = '', quantity = '' } = page.query
  const submission = useOrder({ goods: `codes ${goodsId}, ${quantity}`, list: '/pages/my/vrorderlist' })
  const purchase = shallowRef<RedeemPurchase>()
  const state = ref<'confirming' | 'confirmed' | 'failed'>('confirming')
  const draft = useDraft(`checkout ${page.id}`, () => ({ typedPhone: undefined as string | undefined, message: '' }))
  const { typedPhone, message } = toRefs(draft.values)
  /** The member's own until another is typed. */
  const phone = computed({
    // Only undefined falls through: a field that the buyer has emptied is '' and stays empty.
    get: () => typedPhone.value ?? purchase.value?.phone ?? '',
    set: (text: string) => void (typedPhone.value = text),
  })

  async function load(): Promise<void> {
    state.value = 'confirming'
    const reply = await confirmRedeemPurchase(goodsId, quantity, Boolean(purchase.value))
    // Nobody orders for an amount that he isn't told.
    state.value = reply.ok && reply.datas.total ? 'confirmed' : 'failed'
    // A failed reload keeps the earlier purchase in sight, while `state` bars ordering.
    if (reply.ok) purchase.value = reply.datas
    else if (!buyerSession.sentToLogin(reply) && reply.outcome === 'refused' && page.shown.value) {
      showError(reply)
      switchTab('/pages/index')
    }
  }
  useMemberPage(() => {
    if (submission.isSent.value) return
    draft.open()
    void load()
  })

  async function submit(): Promise<void> {
    // This has to come first: `isSent` is true for an unanswered order as well.
    if (submission.isUnanswered.value) return submission.explain()
    if (submission.isSent.value) return toast('数据处理中,请勿重复点击')
    if (state.value !== 'confirmed') return
    if (!isMobile(phone.value)) return toast('请填写正确的手机号码')
    const reply = await submission.send(() =>
      placeRedeemOrder({ goods_id: goodsId, quantity, buyer_phone: phone.value, buyer_msg: message.value }),
    )
    // Stands before the check of the page, so that an order placed while another page covers this
    // one clears the draft too.
    if (reply?.ok) draft.forget()
    if (!reply || !page.shown.value) return
    if (reply.ok) return openPayment(reply.datas.number)
    showMemberError(reply)
    // The price may have changed since: what is sent next has to be what is shown.
    if (reply.outcome === 'refused') await load()
  }

  // Unwraps the refs; destructuring the result would cut the plain values off from them.
  return reactive({
    purchase, state, phone, message, load, submit,
    isSent: submission.isSent,
    isUnanswered: submission.isUnanswered,
    openOrders: submission.openList,
  })
}
