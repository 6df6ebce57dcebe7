import { computed, reactive, ref, shallowRef, toRefs } from 'vue'
import { buyerSession, getCartCount } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { useDraft } from '@/common/draft'
import { useLatest } from '@/common/latest'
import { useToastThenBack } from '@/common/leave'
import { forgetAdded, takeAdded } from '@/features/addresses/added'
import type { Address } from '@/features/addresses/records'
import { modal, notice, toast } from '@/platform/dialogs'
import { goBack, onShow, pushPage, usePage } from '@/platform/pages'
import { checkFCode, confirmPurchase, placeOrder } from './calls'
import { messagesText, readPurchase, redPacketText, totalOf, voucherText } from './order'
import type { Confirmation } from './records'
import type { ChosenInvoice } from './useInvoiceChoice'
import { useOrder } from './useOrder'

const payWays = { online: '在线支付', offline: '货到付款', chain: '门店支付' }
type PayMethod = keyof typeof payWays

/** What changes freight and totals: each change is confirmed anew. */
interface Terms {
  address?: Address
  isPickUp: boolean
  /** 0 while none is chosen. */
  outletId: number
}

const tell = (text: string) => notice(text, { title: '', confirmText: '好的' })

/**
 * The checkout of a purchase. What is sent is what is shown: only the latest confirmation counts, and nothing
 * can be ordered while one is on its way.
 */
export function useCheckout(open: { outlets: () => void; payment: (payNumber: string) => void }) {
  const page = usePage()
  const { query } = page
  const purchase = readPurchase(query)
  const latest = useLatest()
  const leave = useToastThenBack()
  const goods = `${purchase.ifcart ? 'cart lines' : 'goods'} ${purchase.cart_id}`
  const submission = useOrder({ goods, list: '/pages/my/orderlist' })

  const terms = shallowRef<Terms>({ isPickUp: Boolean(query.ifchain), outletId: Number(query.chainId) || 0 })
  const confirmation = shallowRef<Confirmation>()
  const state = ref<'confirming' | 'confirmed' | 'failed'>('confirming')

  /** What the buyer types. */
  const draft = useDraft(`order of ${goods}`, () => ({ receiver: { name: '', phone: '' }, messages: {} as Record<number, string> }))
  const { receiver, messages } = toRefs(draft.values)
  const payWay = ref<PayMethod>('online')
  const date = ref('')
  const usesRedPacket = ref(false)
  /** Sent from the first red packet on. */
  const hadRedPacket = ref(false)
  const offersOffpay = ref(false)
  const offersPickUp = ref(false)
  /** Nothing until the buyer has decided; `id` 0 is no invoice. */
  const invoice = shallowRef<ChosenInvoice>()
  const fcode = ref('')

  const stores = computed(() => confirmation.value?.stores ?? [])
  const redPacket = computed(() => (usesRedPacket.value ? confirmation.value?.redPacket : undefined))
  const total = computed(() => totalOf(stores.value, redPacket.value))
  const offeredPayWays = computed(() => {
    const isOffered = {
      online: true,
      offline: Boolean(confirmation.value?.allowsOffpay) && offersOffpay.value,
      chain: terms.value.isPickUp,
    }
    return (Object.keys(payWays) as PayMethod[]).filter((way) => isOffered[way]).map((key) => ({ key, text: payWays[key] }))
  })
  const codedGoods = computed(() => stores.value[0]?.goods.slice(0, 1).find((goods) => goods.needsFCode))
  /** The goods are sold to those who have a code, and none has been accepted yet. */
  const asksForFCode = computed(() => Boolean(codedGoods.value) && !fcode.value)

  async function confirm(change: Partial<Terms> = {}): Promise<void> {
    terms.value = { ...terms.value, ...change }
    state.value = 'confirming'
    const { isPickUp, outletId, address } = terms.value
    const { ifcart, cart_id, pintuan, jjg } = purchase
    const reply = await latest(
      confirmPurchase(
        { cart_id, ifcart, ifchain: isPickUp ? 1 : 0, chain_id: outletId, address_id: address?.id ?? '', pintuan, jjg },
        Boolean(confirmation.value),
      ),
    )
    if (!reply) return
    // What can't be bought so leaves the page as it is until it closes.
    if (reply.outcome === 'refused' && !buyerSession.sentToLogin(reply) && page.shown.value) return leave(reply.error)
    // Nobody orders for an amount that he isn't told.
    state.value = reply.ok && Number.isFinite(totalOf(reply.datas.stores)) ? 'confirmed' : 'failed'
    if (reply.ok && state.value === 'confirmed') accept(reply.datas)
    else buyerSession.sentToLogin(reply)
  }

  /** Choices stay as long as they are still offered. */
  function accept(record: Confirmation): void {
    confirmation.value = record
    terms.value = { ...terms.value, address: record.address }
    offersOffpay.value = record.offersOffpay ?? offersOffpay.value
    offersPickUp.value ||= record.offersPickUp
    if (!offeredPayWays.value.some(({ key }) => key === payWay.value)) payWay.value = 'online'
    if (!record.dates.includes(date.value)) date.value = record.dates[0] ?? ''
    if (record.redPacket) hadRedPacket.value = true
    else usesRedPacket.value = false

    if (!page.shown.value) return
    if (!terms.value.isPickUp && !record.address) void askForAddress()
    if (terms.value.isPickUp && record.offersPickUp && record.outlet && !receiver.value.name) open.outlets()
  }

  async function askForAddress(): Promise<void> {
    if (await modal({ title: '提示', text: '请先添加收货地址~' })) addAddress()
    else goBack()
  }

  function addAddress(): void {
    forgetAdded()
    pushPage('/pages/my/addressadd')
  }

  /** An address that the buyer has added meanwhile is the one that is wanted. */
  async function comeBack(): Promise<void> {
    state.value = 'confirming'
    const address = await takeAdded()
    await confirm(address && { address })
  }

  function deliver(isPickUp: boolean): void {
    if (isPickUp) {
      terms.value = { ...terms.value, isPickUp }
      return open.outlets()
    }
    payWay.value = 'online'
    void confirm({ isPickUp, outletId: 0 })
  }

  async function enterFCode(text: string): Promise<void> {
    if (!text) return void tell('请填写F码')
    const reply = await checkFCode(codedGoods.value?.id || (query.goodsId ?? ''), text)
    if (reply.ok) {
      toast('验证成功')
      fcode.value = text
    } else if (!reply.lost) {
      void tell(reply.error)
    }
  }

  /** What is still missing before the order can be sent. */
  function missing(): string {
    const { isPickUp, outletId, address } = terms.value
    if (!isPickUp) return address ? '' : '请选择收货地址'
    if (outletId < 1) return '请选择门店'
    return receiver.value.name && receiver.value.phone.length === 11 ? '' : '请完善门店收货人及手机号'
  }

  async function submit(): Promise<void> {
    const record = confirmation.value
    if (submission.isSent.value) return submission.explain()
    if (state.value !== 'confirmed' || !record || record.isUndeliverable || asksForFCode.value) return
    const fault = missing()
    if (fault) return void tell(fault)

    const { isPickUp, outletId, address } = terms.value
    const { ifcart, cart_id, pintuan, log_id, buyer_id, jjg } = purchase
    const reply = await submission.send(() =>
      placeOrder({
        ifcart,
        cart_id,
        address_id: address?.id ?? '',
        'chain[id]': isPickUp ? outletId : '',
        'chain[buyer_name]': receiver.value.name,
        'chain[mob_phone]': receiver.value.phone,
        'chain[tel_phone]': '',
        pintuan,
        log_id,
        buyer_id,
        ...record.tokens,
        pay_name: payWay.value,
        invoice_id: (record.offersInvoice && invoice.value?.id) || 0,
        voucher: voucherText(record.stores),
        pd_pay: 0,
        password: '',
        fcode: fcode.value,
        rcb_pay: hadRedPacket.value ? 1 : 0,
        rpt: redPacketText(redPacket.value),
        pay_message: messagesText(record.stores, messages.value),
        reciver_date_msg: date.value,
        jjg,
      }),
    )
    if (!reply) return
    if (!reply.ok) {
      if (buyerSession.sentToLogin(reply) || !page.shown.value) return
      await modal({ text: reply.error, cancel: false })
      // Prices or stock may have changed since: what is sent next has to be what is shown.
      return page.shown.value ? confirm() : undefined
    }
    draft.forget()
    recordChanged('cards')
    if (reply.datas.isPaidLater) return submission.openList()
    void getCartCount()
    open.payment(reply.datas.payNumber)
  }

  onShow(() => {
    if (submission.isSent.value) return
    if (buyerSession.key()) {
      draft.open()
      return void comeBack()
    }
    void notice('请登入后操作', { confirmText: '好的' }).then(() => goBack())
  })

  return reactive({
    terms, confirmation, state, stores, total, receiver, messages, payWay, offeredPayWays, date, usesRedPacket, invoice,
    /** Who came for an outlet that doesn't have the goods needs the way back to home delivery. */
    offersDelivery: computed(() => offersPickUp.value || terms.value.isPickUp),
    asksForFCode,
    goodsId: query.goodsId ?? '',
    /** Nothing can be changed any more. */
    isSent: submission.isSent,
    isUnanswered: submission.isUnanswered,
    openOrders: submission.openList,
    confirm, addAddress, deliver, enterFCode, submit,
  })
}
