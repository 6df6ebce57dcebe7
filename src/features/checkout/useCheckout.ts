import { computed, reactive, ref, toRefs } from 'vue'
import { asFailure, buyerSession, getCartCount } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { useDraft } from '@/common/draft'
import { modal, notice, toast } from '@/platform/dialogs'
import { goBack, onShow, usePage } from '@/platform/pages'
import { checkFCode, confirmPurchase, placeOrder } from './calls'
import { messagesText, readPurchase, redPacketText, totalOf, voucherText } from './order'
import type { Confirmation } from './records'
import { useConfirmation } from './useConfirmation'
import type { ChosenInvoice } from './useInvoiceChoice'
import { useOrder } from './useOrder'

const payWays = { online: '在线支付', offline: '货到付款', chain: '门店支付' }
type PayMethod = keyof typeof payWays

const tell = (text: string) => notice(text, { title: '', confirmText: '好的' })

/**
 * The checkout of a purchase. What is sent is what is shown: only the latest confirmation counts, and nothing
 * can be ordered while one is on its way.
 */
export function useCheckout(open: { outlets: () => void; payment: (payNumber: string) => void }) {
  const page = usePage()
  const { query } = page
  const purchase = readPurchase(query)
  const goods = `${purchase.ifcart ? 'cart lines' : 'goods'} ${purchase.cart_id}`
  const submission = useOrder({ goods, list: '/pages/my/orderlist' })

  /** What the buyer types and chooses. It decides nothing for a checkout that is opened anew. */
  const draft = useDraft(`checkout ${page.id}`, () => ({
    receiver: { name: '', phone: '' },
    messages: {} as Record<number, string>,
    addressId: '',
    isPickUp: Boolean(query.ifchain),
    /** 0 while none is chosen. */
    outletId: Number(query.chainId) || 0,
    payWay: 'online' as PayMethod,
    /** Empty for the first one that is offered. */
    date: '',
    usesRedPacket: false,
    /** Nothing until the buyer has decided; `id` 0 is no invoice. */
    invoice: undefined as ChosenInvoice | undefined,
    fcode: '',
  }))
  const { receiver, messages, isPickUp, outletId, payWay, usesRedPacket, invoice, fcode } = toRefs(draft.values)
  const { record: confirmation, address, state, confirm, ...delivery } = useConfirmation({
    ask: confirmTerms,
    kept: draft.values,
    accepted: accept,
    needsAddress: () => !isPickUp.value,
    isSent: () => submission.isSent.value,
  })
  const date = computed({
    get: () => draft.values.date || (confirmation.value?.dates[0] ?? ''),
    set: (chosen) => void (draft.values.date = chosen),
  })
  /** Sent from the first red packet on. */
  const hadRedPacket = ref(false)
  const offersOffpay = ref(false)
  const offersPickUp = ref(false)

  const stores = computed(() => confirmation.value?.stores ?? [])
  const redPacket = computed(() => (usesRedPacket.value ? confirmation.value?.redPacket : undefined))
  const total = computed(() => totalOf(stores.value, redPacket.value))
  const offeredPayWays = computed(() => {
    const isOffered = {
      online: true,
      offline: Boolean(confirmation.value?.allowsOffpay) && offersOffpay.value,
      chain: isPickUp.value,
    }
    return (Object.keys(payWays) as PayMethod[]).filter((way) => isOffered[way]).map((key) => ({ key, text: payWays[key] }))
  })
  const codedGoods = computed(() => stores.value[0]?.goods.slice(0, 1).find((goods) => goods.needsFCode))
  /** The goods are sold to those who have a code, and none has been accepted yet. */
  const asksForFCode = computed(() => Boolean(codedGoods.value) && !fcode.value)

  async function confirmTerms(address_id: string) {
    const { ifcart, cart_id, pintuan, jjg } = purchase
    const reply = await confirmPurchase(
      { cart_id, ifcart, ifchain: isPickUp.value ? 1 : 0, chain_id: outletId.value, address_id, pintuan, jjg },
      Boolean(confirmation.value),
    )
    if (reply.outcome === 'refused') recordChanged('goods')
    // Nobody orders for an amount that he isn't told.
    return reply.ok && !Number.isFinite(totalOf(reply.datas.stores)) ? asFailure(reply, 'unknown', '') : reply
  }

  /** Choices stay as long as they are still offered. */
  function accept(record: Confirmation): void {
    offersOffpay.value = record.offersOffpay ?? offersOffpay.value
    offersPickUp.value ||= record.offersPickUp
    if (!offeredPayWays.value.some(({ key }) => key === payWay.value)) payWay.value = 'online'
    if (!record.dates.includes(date.value)) date.value = ''
    if (record.redPacket) hadRedPacket.value = true
    else usesRedPacket.value = false
    const isNameless = isPickUp.value && !receiver.value.name
    if (isPickUp.value) proposeReceiver()
    if (page.shown.value && isNameless && record.offersPickUp && record.outlet) open.outlets()
  }

  /** Most people pick up their own things. */
  function proposeReceiver(): void {
    const { name, phone } = address.value ?? {}
    if (name && phone && !receiver.value.name && !receiver.value.phone) receiver.value = { name, phone }
  }

  function deliver(toOutlet: boolean): void {
    isPickUp.value = toOutlet
    if (toOutlet) {
      proposeReceiver()
      return open.outlets()
    }
    payWay.value = 'online'
    void pickUpAt(0)
  }

  function pickUpAt(outlet: number): Promise<void> {
    outletId.value = outlet
    return confirm()
  }

  const fcodeGoods = () => codedGoods.value?.id || (query.goodsId ?? '')

  async function enterFCode(text: string): Promise<void> {
    if (!text) return void tell('请填写F码')
    const reply = await checkFCode(fcodeGoods(), text)
    if (reply.ok) {
      toast('验证成功')
      fcode.value = text
    } else if (!reply.lost) {
      void tell(reply.error)
    }
  }

  /** What is still missing before the order can be sent. */
  function missing(): string {
    if (!isPickUp.value) return address.value ? '' : '请选择收货地址'
    if (outletId.value < 1) return '请选择门店'
    return receiver.value.name && receiver.value.phone.length === 11 ? '' : '请完善门店收货人及手机号'
  }

  /** Another phone may have changed the address, or the store its prices. */
  async function isAsShown(): Promise<boolean> {
    if (delivery.isFresh()) return true
    const terms = () => JSON.stringify([total.value, payWay.value, address.value, date.value, confirmation.value?.isUndeliverable])
    const shown = terms()
    await confirm()
    if (state.value !== 'confirmed') return false
    if (terms() !== shown) toast('订单信息已变化，请核对后再提交')
    return terms() === shown
  }

  async function submit(): Promise<void> {
    if (submission.isSent.value) return submission.explain()
    if (state.value !== 'confirmed' || confirmation.value?.isUndeliverable || asksForFCode.value) return
    const fault = missing()
    if (fault) return void tell(fault)
    if (!(await isAsShown())) return
    const record = confirmation.value!

    const { ifcart, cart_id, pintuan, log_id, buyer_id, jjg } = purchase
    const reply = await submission.send(() =>
      placeOrder({
        ifcart,
        cart_id,
        address_id: address.value?.id ?? '',
        'chain[id]': isPickUp.value ? outletId.value : '',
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
    // It takes him once.
    if (Number(log_id)) recordChanged(`group ${log_id}`)
    if (!reply.ok) {
      if (buyerSession.sentToLogin(reply) || !page.shown.value) return
      await modal({ text: reply.error, cancel: false })
      if (!page.shown.value) return
      // Somebody else may have used the code meanwhile: then another is asked for.
      if (fcode.value && (await checkFCode(fcodeGoods(), fcode.value)).outcome === 'refused') fcode.value = ''
      // Prices or stock may have changed since: what is sent next has to be what is shown.
      return confirm()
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
      // What was chosen here lasts even where the browser keeps nothing.
      if (!confirmation.value) draft.open()
      return void delivery.comeBack()
    }
    void notice('请登入后操作', { confirmText: '好的' }).then(() => goBack())
  })

  return reactive({
    address, isPickUp, outletId, confirmation, state, stores, total, receiver, messages, payWay, offeredPayWays, date, usesRedPacket, invoice,
    /** Who came for an outlet that doesn't have the goods needs the way back to home delivery. */
    offersDelivery: computed(() => offersPickUp.value || isPickUp.value),
    asksForFCode,
    goodsId: query.goodsId ?? '',
    /** Nothing can be changed any more. */
    isSent: submission.isSent,
    isUnanswered: submission.isUnanswered,
    openOrders: submission.openList,
    confirm, chooseAddress: delivery.choose, addAddress: delivery.addAddress, deliver, pickUpAt, enterFCode, submit,
  })
}
