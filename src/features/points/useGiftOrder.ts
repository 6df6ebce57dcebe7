import { reactive, watch } from 'vue'
import { mapReply, quiet, quietList, useMemberPage } from '@/common/app'
import { allRows, hasRow } from '@/common/allRows'
import { useDraft } from '@/common/draft'
import { useDeed } from '@/common/useDeed'
import { useConfirmation } from '@/features/checkout/useConfirmation'
import { pointOrdersPage } from '@/features/wallet/calls'
import { toast } from '@/platform/dialogs'
import { replacePage, usePage } from '@/platform/pages'
import { confirmGifts, exchangeGifts, type GiftConfirmation } from './calls'

const list = '/pages/my/pointorder'

/** Every reply may have the gifts in another order, and other addresses of their pictures. */
const termsOf = ({ address, gifts, total }: GiftConfirmation) =>
  JSON.stringify([address, total, gifts.map(({ name, points, quantity }) => [name, points, quantity].join()).sort()])

/** Exchanges what is in the exchange cart, once. */
export function useGiftOrder() {
  const draft = useDraft(`gift exchange ${usePage().id}`, () => ({ message: '', addressId: '' }))

  const { run, busy, label } = useDeed<unknown, { numbers: string[]; total: string }, { message: string }>({
    // A member has one exchange cart.
    name: () => 'exchange of the gift cart',
    what: '兑换',
    draft,
    success: '兑换成功',
    // Any phone of his may have changed the cart since it was shown here.
    async objection() {
      const now = await confirmGifts(address.value!.id, quiet)
      return now.ok && termsOf(now.datas) !== termsOf(summary.value!) ? '兑换信息已变化，请核对后再兑换' : undefined
    },
    async mark() {
      const { total } = summary.value!
      return mapReply(await allRows((page) => pointOrdersPage(page, quietList)), (orders) => ({ numbers: orders.map(({ number }) => number), total }))
    },
    send: ({ message }) => exchangeGifts(address.value!.id, message),
    isThere: ({ numbers, total }) =>
      hasRow((page) => pointOrdersPage(page, quietList), (order) => Number(order.total) === Number(total) && !numbers.includes(order.number)),
    changes: ['money', 'gift-cart'],
    list,
    done: () => replacePage(list),
  })

  const { record: summary, address, state, confirm, choose, addAddress, comeBack } = useConfirmation({
    ask: (addressId) => confirmGifts(addressId),
    kept: draft.values,
    isSent: (): boolean => busy.value,
  })
  useMemberPage(() => {
    draft.open()
    void comeBack()
  }, comeBack, 'gift-cart')
  // What was refused has to be what is shown, before it is sent again.
  watch(busy, (now) => void (now || confirm()))

  function submit(): void {
    if (busy.value) return toast('数据已提交,请耐心等待')
    if (state.value === 'confirmed') void (address.value ? run() : confirm())
  }

  return reactive({ summary, address, state, words: draft.values, busy, label, confirm, addAddress, submit, choose })
}
