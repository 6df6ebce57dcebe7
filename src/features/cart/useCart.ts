/*
 * Holds the state of the cart page: it loads a guest's or a member's cart, takes the buyer's
 * changes and hands what is chosen to the checkout. A successful load replaces `cart`, from which
 * the stores, lines, total and `canSettle` are computed. A member's new quantities go out through
 * `useQuantities`, and loading waits for them, so that an older reply doesn't overwrite them. A
 * member's ticks and picks are remembered apart from the cart and put back by `keepChoice` after a
 * load. An empty `cart.sum` means that the total is counted here.
 */
import { computed, reactive, ref } from 'vue'
import { useAction } from '@/common/action'
import { buyerName, getCartCount, showMemberError } from '@/common/app'
import { onChangedRecords } from '@/common/changes'
import { useLatest } from '@/common/latest'
import { formatCents } from '@/common/money'
import { modal, toast } from '@/platform/dialogs'
import { onShow, pushPage, route, usePage } from '@/platform/pages'
import { deleteLine, editQuantity, loadGuestCart, memberCart } from './calls'
import { rememberChoice, rememberedChoice } from '@/features/guest-cart/cartChoice'
import { retryCookieCart, whenCartMerged } from '@/features/guest-cart/cartMerge'
import { areAllChosen, checkoutQuery, choiceIn, exchangeOffer, isChosen, isShort, keepChoice, keepOffered, linesOf, totalOf } from './choice'
import { changeGuestLine, removeGuestLine } from '@/features/guest-cart/guestCart'
import { useQuantities } from './quantities'
import type { Cart, CartLine, CartStore, ExchangeGoods } from './records'

export type CartModel = ReturnType<typeof useCart>

/** The buyer's cart, or what a guest has put aside. It is loaded anew each time its page shows. `asks` is whether a deletion is to be confirmed. */
export function useCart(asks: () => boolean) {
  const page = usePage()
  const latest = useLatest()
  const cart = ref<Cart>()
  const isLoading = ref(false)
  const hasFailed = ref(false)
  /** Why the back end refuses the first cart. */
  const refusal = ref<string>()
  const isGuest = ref(false)
  const quantities = useQuantities<CartLine, { quantity: number; total: number }>({
    edit: editQuantity,
    saved(line, { quantity, total }) {
      // For 3 pieces at 900 cents the price becomes that of 300 cents; at 1000 it doesn't divide
      // evenly, and the old price stays. A quantity of 0 gives NaN and leaves the price alone too.
      line.total = total
      // Many together can cost less each.
      if (total % quantity === 0) line.price = formatCents(total / quantity)
      if (!cart.value) return
      cart.value.sum = ''
      // The new amount may reach another exchange level or none, so picks that are no longer
      // offered must go.
      for (const store of stores.value) keepOffered(store, cart.value.exchangeRules)
    },
    // The save that calls this must not wait for it: loading waits in `quantities.settled()` for
    // that same save, and neither would end.
    lost: () => void lookAgain(),
    refused: () => load(),
  })

  const stores = computed(() => cart.value?.stores ?? [])
  const lines = computed(() => linesOf(stores.value))
  const sum = computed(() => cart.value?.sum || (cart.value ? formatCents(totalOf(cart.value)) : ''))
  const canSettle = computed(() => !isLoading.value && lines.value.some(isChosen) && !lines.value.some(({ isLeaving }) => isLeaving))

  async function loadMemberCart(): Promise<Cart | undefined> {
    await whenCartMerged()
    await quantities.settled()
    // Counted only after the pending edits have ended, so a difference after the reply means a
    // change made during the request, and the whole wait starts over.
    const before = quantities.changes()
    const reply = await memberCart()
    // The reply may be older than a change made meanwhile.
    if (before !== quantities.changes()) return loadMemberCart()
    // Set only while there is no cart to show; any later reply that doesn't meet this clears it.
    refusal.value = reply.outcome === 'refused' && !cart.value ? reply.error : undefined
    // Those words stand in the cart's place.
    if (!reply.ok) return void (refusal.value || showMemberError(reply))
    const loaded = reply.datas
    // The back end's total counts what can't be had as well.
    if (linesOf(loaded.stores).some(isShort)) loaded.sum = ''
    return loaded
  }

  async function load(): Promise<void> {
    isLoading.value = true
    // The result is wrapped so that a load that found nothing, `{ found: undefined }`, differs
    // from no result at all, which leaves the flags and the cart as they are.
    const loaded = await latest(
      (isGuest.value ? loadGuestCart() : loadMemberCart()).then((found) => ({ found })),
    )
    if (!loaded) return
    isLoading.value = false
    hasFailed.value = !loaded.found
    // A failed load keeps the cart that was shown before.
    if (!loaded.found) return
    cart.value = loaded.found
    if (isGuest.value) return
    // Works on `cart.value`, the reactive object, not on the raw reply. The outcome is stored
    // again because picks that are no longer offered have been dropped.
    rememberChoice(choiceIn(keepChoice(cart.value, rememberedChoice())))
    if (await retryCookieCart(isMissing)) await load()
  }

  async function isMissing(kinds: number): Promise<boolean | undefined> {
    // Nobody is there to answer, which is kept apart from the buyer's no, `false`.
    if (!page.shown.value) return undefined
    return modal({
      title: '提示',
      text: `您登入前选的${kinds}种商品没有收到回复，可能已在购物车中。是否再加入一次？`,
      cancelText: '不再加入',
      confirmText: '再次加入',
    })
  }

  /** After a change whose reply got lost: the cart that comes shows whether it was made. */
  async function lookAgain(): Promise<void> {
    await load()
    if (!hasFailed.value) toast('没有收到回复，购物车已刷新')
    void getCartCount()
  }

  let shownFor: string | undefined
  onShow(() => {
    const buyer = buyerName()
    isGuest.value = buyer === undefined
    // Another buyer must not see the former one's cart while the new one loads; the same buyer
    // goes on seeing it.
    if (buyer !== shownFor) cart.value = undefined
    else if (cart.value && !isGuest.value) keepChoice(cart.value, rememberedChoice())
    shownFor = buyer
    void load().then(getCartCount)
  })
  onChangedRecords('cart', load, { onReturn: false })

  /** Any change of lines takes back what was added at a lower price. */
  function changed(): void {
    if (!cart.value) return
    cart.value.sum = ''
    for (const store of stores.value) store.picked = []
    if (!isGuest.value) rememberChoice(choiceIn(cart.value))
  }

  function tick(some: CartLine[]): void {
    // Decided once, before the loop changes what it depends on. With two of three available lines
    // ticked all become ticked; with three, none. Short lines are ticked too, but `isChosen`
    // leaves them out.
    const isTicked = !areAllChosen(some)
    for (const line of some) line.isTicked = isTicked
    changed()
  }

  function changeQuantity(line: CartLine, quantity: number): void {
    // Without this, an unchanged quantity would still take back the picks through `changed`.
    if (quantity === line.quantity) return
    if (isGuest.value) {
      changeGuestLine(line.goodsId, quantity)
      line.quantity = quantity
    } else {
      quantities.change(line, quantity)
      changed()
    }
  }

  function takeOut(line: CartLine): void {
    for (const store of stores.value) store.lines = store.lines.filter((one) => one !== line)
    if (cart.value) cart.value.stores = stores.value.filter((store) => store.lines.length)
    changed()
  }

  async function remove(line: CartLine): Promise<void> {
    // `isLeaving` is looked at again after the question, since another call may have begun the
    // deletion while it was open.
    if (line.isLeaving || (asks() && !(await modal({ title: '提示', text: '确定要删除该商品吗？' }))) || line.isLeaving) return
    if (isGuest.value) {
      removeGuestLine(line.goodsId)
      return takeOut(line)
    }
    // Set before the first wait, so that `canSettle` is false and a second removal is turned away
    // meanwhile.
    line.isLeaving = true
    // A quantity still being sent must not reach the back end after the deletion.
    await quantities.settled()
    const reply = await deleteLine(line.id)
    line.isLeaving = false
    // Nobody knows whether it is still there.
    if (reply.outcome === 'unknown') return lookAgain()
    if (!reply.ok) showMemberError(reply)
    // After a refusal the cart is loaded anew; after any other failure the line simply stays.
    if (reply.outcome === 'refused') return load()
    if (!reply.ok) return
    takeOut(line)
    void getCartCount()
    await load()
  }

  const offerOf = (store: CartStore) => exchangeOffer(store.lines, cart.value!.exchangeRules)

  function pick(store: CartStore, { id, stock }: ExchangeGoods): void {
    const most = offerOf(store)?.most ?? 0
    // Unticking comes before the checks, so goods can be taken back even when out of stock or when
    // the limit is reached.
    if (store.picked.includes(id)) {
      store.picked = store.picked.filter((one) => one !== id)
    } else {
      if (stock < 1) return toast('库存不足')
      // With `most` at 2, a third pick is turned down; 0 sets no limit.
      if (most > 0 && store.picked.length >= most) return toast(`您只能选择${most}件换购商品`)
      store.picked.push(id)
    }
    cart.value!.sum = ''
    rememberChoice(choiceIn(cart.value!))
  }

  /** What the buyer sees goes to the checkout, once the back end has the same. */
  const settle = useAction(async () => {
    if (!canSettle.value || !(await quantities.settled())) return
    // Asked again because the wait may have brought a reload, a line too short in stock or a
    // deletion, or the buyer may have left the page. The query is built only now, from the
    // quantities as saved.
    if (canSettle.value && page.shown.value) pushPage(route('/pages/main/buy/buystep', { ifcart: 1, ...checkoutQuery(cart.value!) }))
  })

  // `reactive` unwraps the refs, so they are read without `.value`; destructuring the model would
  // cut that link.
  return reactive({
    stores, lines, sum, isGuest, isLoading, hasFailed, refusal, canSettle, load, tick, changeQuantity, remove, offerOf, pick, settle: settle.run,
    isLoaded: computed(() => Boolean(cart.value)),
    isCounting: quantities.areSaving,
  })
}
