import { computed, ref, shallowRef, type Ref } from 'vue'
import { useAction } from '@/common/action'
import { buyerName, buyerSession, showMemberError } from '@/common/app'
import { onChangedRecords } from '@/common/changes'
import { useLatest } from '@/common/latest'
import { toast } from '@/platform/dialogs'
import { onShow, usePage } from '@/platform/pages'
import { setFavourite } from '@/features/favourites/goodsFavourite'
import { goodsBody, goodsDetail } from '@/features/goods/calls'
import type { Goods } from '@/features/goods/records'

/**
 * The goods of a page. `goodsId` is the variant that was chosen; the record follows it, and until it has
 * arrived `isReady` is false: what stands on the page then is not what would be bought. The description comes along
 * while `reads` is true.
 */
export function useGoods(firstId: number, fid = 0, reads: Readonly<Ref<boolean>> = ref(true)) {
  const goodsId = ref(firstId)
  const goods = shallowRef<Goods>()
  /** Undefined while it is on its way, null when it can't be had. */
  const description = ref<string | null>()
  /** Why there is nothing to show. It is final when the back end said so. */
  const trouble = ref<{ text: string; isFinal: boolean }>()
  const isFavourite = ref(false)
  const isReady = computed(() => goods.value?.id === goodsId.value && !trouble.value)
  const member = ref(buyerName())
  const page = usePage()
  /** What is shown is known to be wrong: it was another buyer's, or a sale has ended. */
  let isOutdated = false
  const latest = useLatest()
  const latestText = useLatest()

  async function loadDescription(): Promise<void> {
    const id = goodsId.value
    description.value = undefined
    if (!reads.value) return
    const reply = await latestText(goodsBody(id))
    if (reply && id === goodsId.value) description.value = reply.ok ? reply.datas : null
  }

  async function load(): Promise<void> {
    const id = goodsId.value
    member.value = buyerName()
    const marked = isFavourite.value
    const reply = await latest(goodsDetail(id, fid))
    if (!reply || id !== goodsId.value) return
    // The login page lies over this one now.
    if (reply.outcome === 'signedOut') isOutdated = true
    if (reply.ok) {
      trouble.value = undefined
      isOutdated = false
      goods.value = reply.datas
      // A tap since then knows better.
      if (isFavourite.value === marked) isFavourite.value = reply.datas.isFavourite
      if (typeof description.value !== 'string') void loadDescription()
    } else if (goods.value && goods.value.id !== id) {
      // The purchase sheet says why the variant can't be had.
      choose(goods.value.id)
    } else if (!reply.lost || !goods.value || isOutdated) {
      trouble.value = { text: reply.error, isFinal: reply.outcome === 'refused' }
    }
  }

  /** Another variant; the one that is shown already needs no loading. */
  function choose(id: number): void {
    if (!id || id === goodsId.value) return
    goodsId.value = id
    page.setQuery({ goodsid: String(id) })
    trouble.value = undefined
    description.value = undefined
    if (isReady.value && !isOutdated) void loadDescription()
    else void load()
  }

  const favourite = useAction(async () => {
    if (!buyerSession.key()) return buyerSession.openLogin()
    const id = goodsId.value
    const wanted = !isFavourite.value
    const reply = await setFavourite(id, wanted)
    if (!reply.ok) return showMemberError(reply)
    if (id === goodsId.value) isFavourite.value = wanted
    toast(wanted ? '收藏成功' : '已取消收藏')
  })

  onShow(() => {
    // A member has prices and favourites of their own.
    if (member.value !== buyerName()) isOutdated = true
    if (isOutdated) void load()
  })
  onChangedRecords('goods', () => isOutdated || load())
  // The page's own tap changes its mark alone.
  onChangedRecords('favourite goods', () => favourite.busy.value || isOutdated || load())

  /** A sale has ended, and its price with it. */
  function saleEnded(): void {
    isOutdated = true
    if (page.shown.value) void load()
  }

  return { goodsId, goods, description, trouble, isReady, isFavourite, member, load, loadDescription, choose, saleEnded, toggleFavourite: favourite.run }
}
