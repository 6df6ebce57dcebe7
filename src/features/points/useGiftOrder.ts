import { reactive, shallowRef, watch } from 'vue'
import { mapReply, useMemberPage } from '@/common/app'
import { useDraft } from '@/common/draft'
import { useToastThenBack } from '@/common/leave'
import { useSection } from '@/common/sections'
import { useDeed } from '@/common/useDeed'
import { forgetAdded, takeAdded } from '@/features/addresses/added'
import type { Address } from '@/features/addresses/records'
import { pointOrdersPage } from '@/features/wallet/calls'
import { modal, toast } from '@/platform/dialogs'
import { goBack, pushPage, replacePage, usePage } from '@/platform/pages'
import { confirmGifts, exchangeGifts } from './calls'

const list = '/pages/my/pointorder'

/** Exchanges what is in the exchange cart, once. */
export function useGiftOrder() {
  const page = usePage()
  const leave = useToastThenBack()
  const draft = useDraft('gift-exchange', () => ({ message: '' }))
  const address = shallowRef<Address>()

  const { run, busy, label, state } = useDeed<unknown, { numbers: string[]; total: string }, { message: string }>({
    // A member has one exchange cart.
    name: () => 'exchange of the gift cart',
    what: '兑换',
    draft,
    success: '兑换成功',
    mark: async () => mapReply(await pointOrdersPage(1), (orders) => ({ numbers: orders.map(({ number }) => number), total: summary.data!.total })),
    send: ({ message }) => exchangeGifts(address.value!.id, message),
    async isThere({ numbers, total }) {
      const now = await pointOrdersPage(1)
      return now.ok ? now.datas.some((order) => Number(order.total) === Number(total) && !numbers.includes(order.number)) : undefined
    },
    changes: ['money', 'gift-cart'],
    list,
    done: () => replacePage(list),
  })

  const summary = useSection(async () => {
    const added = await takeAdded()
    const reply = await confirmGifts((added ?? address.value)?.id)
    // An exchange that has just been made has emptied the cart.
    if (busy.value) return reply
    if (reply.ok) {
      address.value = reply.datas.address
      if (!address.value) void askForAddress()
    } else if (reply.outcome === 'refused' && page.shown.value) {
      leave(reply.error)
    }
    return reply
  })
  const load = () => void (busy.value || summary.load())
  useMemberPage(() => {
    draft.open()
    address.value = undefined
    void summary.restart()
  }, load, 'gift-cart')
  watch(state, (now) => void (now === 'idle' && !summary.data && load()))

  async function askForAddress(): Promise<void> {
    if (!page.shown.value) return
    if (await modal({ title: '提示', text: '请先添加收货地址~' })) addAddress()
    else if (page.shown.value) goBack()
  }
  function addAddress(): void {
    forgetAdded()
    pushPage('/pages/my/addressadd')
  }

  function submit(): void {
    if (busy.value) return toast('数据已提交,请耐心等待')
    if (summary.state !== 'ready') return
    if (!address.value) return void askForAddress()
    void run()
  }

  return reactive({ summary, address, words: draft.values, busy, label, addAddress, submit, choose: (chosen: Address) => void (address.value = chosen) })
}
