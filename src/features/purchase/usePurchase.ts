import { computed, nextTick, ref, shallowRef } from 'vue'
import { useAction } from '@/common/action'
import { buyerSession, getCartCount, memberRequest, showError, showMemberError, unheard, type Reply } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { useCountDown } from '@/common/countDown'
import { fieldsOf, isGiven } from '@/common/fields'
import { useLatest } from '@/common/latest'
import { tickAdded } from '@/features/guest-cart/cartChoice'
import { addGuestLine } from '@/features/guest-cart/guestCart'
import { goodsDetail } from '@/features/goods/calls'
import { currentIds, valueNames, variantWith, type Goods } from '@/features/goods/records'
import { modal, notice, toast } from '@/platform/dialogs'
import { pushPage, route, usePage } from '@/platform/pages'

interface PurchaseWish {
  goods: number
  /** Distribution id of a micro-shop's goods. */
  fid: number
  /** The group to join and who began it; 0 begins a new one. */
  logId: number
  buyerId: number
  /** What the page shows: the sheet opens with it, and renews it before anything can be bought. */
  shown?: Goods
}

/**
 * Choosing a variant and a quantity, and what can be done with them. `goods` is the variant on show and the
 * only one that is ever bought; while another one is on its way nothing can be bought.
 */
export function usePurchase(wish: Readonly<PurchaseWish>, changed: (goodsId: number) => void, addedToCart: () => void) {
  const page = usePage()
  const latest = useLatest()

  const isOpen = ref(false)
  const goods = shallowRef<Goods>()
  /** Ids of the values that are marked, one of each specification. */
  const chosen = shallowRef<number[]>([])
  const quantity = ref<number | string>(1)
  const isLoading = ref(false)
  /** The back end says that this sale is over. */
  const isOver = ref(false)

  const most = computed(() => (goods.value?.needsFCode ? Math.min(1, goods.value.stock) : (goods.value?.stock ?? 0)))
  const canBuy = computed(() => isOpen.value && !isLoading.value && !isOver.value && most.value > 0)

  /** What the sheet shows is what is bought: a price that ends gives way to the next one. */
  const sale = useCountDown(async () => {
    if (!isOpen.value || isLoading.value || !goods.value) return
    isOver.value = true
    if ((await load(goods.value.id))?.ok) toast('活动已结束，请核对价格')
  })

  let goodsId = wish.goods
  function goTo(id: number): void {
    if (id === goodsId) return
    goodsId = id
    changed(id)
  }

  /** The goods on show came from here, not from the page. */
  let isFresh = false
  function put(variant: Goods): void {
    goods.value = variant
    chosen.value = currentIds(variant)
  }

  /** Nothing when another variant has been asked for since. */
  async function load(id: number): Promise<Reply<Goods> | undefined> {
    isLoading.value = true
    const reply = await latest(goodsDetail(id, wish.fid, !isOpen.value))
    if (!reply) return undefined
    isLoading.value = false
    if (reply.ok) {
      put(reply.datas)
      isFresh = true
      isOver.value = false
      const secondsLeft = reply.datas.groupBuy?.secondsLeft || reply.datas.promotion?.secondsLeft
      sale.start(secondsLeft ? secondsLeft + 1 : 0)
    } else {
      showError(reply)
    }
    return reply
  }

  /** A sheet whose goods can't be had closes, or never opens. */
  async function loadFirst(id: number): Promise<void> {
    const wasOpen = isOpen.value
    const reply = await load(id)
    if (!reply) return
    isOpen.value = reply.ok && (wasOpen ? isOpen.value : page.shown.value)
    if (reply.outcome === 'refused') recordChanged('goods')
  }

  /** What a guest wanted when he went to sign in. */
  let wantedAsGuest: { id: number; quantity: number | string } | undefined

  async function show(): Promise<void> {
    // The page may have named the goods in this very step.
    await nextTick()
    goTo(wish.goods)
    const known = [wish.shown, goods.value].find((one) => one?.id === wish.goods)
    if (known) put(known)
    quantity.value = wantedAsGuest?.id === wish.goods ? wantedAsGuest.quantity : 1
    wantedAsGuest = undefined
    isFresh = false
    isOpen.value = Boolean(known)
    await loadFirst(wish.goods)
  }

  /** Not every combination is for sale: the nearest one with the wanted value is chosen, and the buyer is told. */
  async function choose(valueId: number): Promise<void> {
    const shown = goods.value
    if (!shown || chosen.value.includes(valueId)) return
    const variant = variantWith(shown, valueId, chosen.value)
    if (!variant) return toast('该规格暂无商品')
    const { id, valueIds } = variant
    if (chosen.value.filter((one) => !valueIds.includes(one)).length > 1) toast(`该组合暂无商品，已换成${valueNames(shown, valueIds)}`)
    chosen.value = valueIds
    goTo(id)
    const counted = quantity.value
    quantity.value = 1
    const reply = await load(id)
    if (!reply || reply.ok) return
    quantity.value = counted
    chosen.value = currentIds(shown)
    goTo(shown.id)
    if (!isFresh) await loadFirst(shown.id)
  }

  /** What is to be bought, unless the number is wrong, which the buyer is told. */
  function order(): { item: Goods; count: number } | undefined {
    const item = goods.value
    const count = Number(quantity.value)
    if (!item || !canBuy.value) return undefined
    const limit = item.redeem?.limit || Infinity
    const fault = !(count >= 1) ? '参数错误' : count > most.value ? `最多可购买${most.value}件` : count > limit ? '超过限购数量！' : ''
    if (!fault) return { item, count }
    toast(fault)
    return undefined
  }

  async function addToMemberCart(item: Goods, count: number): Promise<void> {
    tickAdded(item.id)
    const reply = await memberRequest('member_cart/cart_add', { goods_id: item.id, quantity: count }, unheard)
    // Who was quicker than the reply has the cart in sight already.
    recordChanged('cart')
    if (reply.outcome === 'unknown') {
      void getCartCount().then(addedToCart)
      return void notice('没有收到回复，商品可能已经加入采购清单，请先到购物车查看')
    }
    if (!reply.ok) {
      if (item === goods.value) isOver.value = isGiven(fieldsOf(reply.body).spike)
      return showMemberError(reply)
    }
    toast('加入采购清单成功')
    await getCartCount()
    addedToCart()
  }

  function addToGuestCart({ id, stock }: Goods, count: number): void {
    const added = addGuestLine(id, count, stock)
    toast(added < count ? `库存仅${stock}件，已全部在采购清单中` : '加入采购清单成功')
    addedToCart()
  }

  function addToCart(): void {
    const wanted = order()
    if (!wanted) return
    isOpen.value = false
    if (buyerSession.key()) void addToMemberCart(wanted.item, wanted.count)
    else addToGuestCart(wanted.item, wanted.count)
  }

  async function askToSignIn(): Promise<void> {
    const confirmed = await modal({ title: '提示', text: '请先登入后操作' })
    isOpen.value = false
    if (!confirmed) return
    wantedAsGuest = { id: goodsId, quantity: quantity.value }
    buyerSession.openLogin()
  }

  /** Redeem codes are checked before their checkout opens. */
  const redeemCheckout = useAction(async (id: number, count: number) => {
    const reply = await memberRequest('member_vr_buy/buy_step1', { cart_id: id, quantity: count }, { indicator: true })
    if (!reply.ok) return showMemberError(reply)
    if (page.shown.value) pushPage(route('/pages/main/buy/vrbuystep', { goodsId: id, quantity: count }))
  })

  function buy(inGroup = false): void {
    if (!canBuy.value) return
    if (!buyerSession.key()) return void askToSignIn()
    const wanted = order()
    if (!wanted) return
    const { item, count } = wanted
    isOpen.value = false
    if (item.redeem) return void redeemCheckout.run(item.id, count)
    const group = inGroup && { pintuan: 1, logId: wish.logId, buyerId: wish.buyerId }
    pushPage(route('/pages/main/buy/buystep', { goodsId: item.id, buynum: count, ...group }))
  }

  return { isOpen, goods, chosen, quantity, most, isLoading, canBuy, show, choose, addToCart, buy }
}
