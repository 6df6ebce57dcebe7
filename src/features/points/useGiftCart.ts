import { reactive } from 'vue'
import { useAction } from '@/common/action'
import { mapReply, showMemberError, useMemberPage, type Reply } from '@/common/app'
import { recordChanged } from '@/common/changes'
import { deed } from '@/common/deed'
import { useSection } from '@/common/sections'
import { useQuantities } from '@/features/cart/quantities'
import { toast } from '@/platform/dialogs'
import { pushPage, usePage } from '@/platform/pages'
import { changeGiftQuantity, dropGift, giftCart, isGiftInCart, type GiftLine } from './calls'

interface Cart {
  lines: GiftLine[]
  /** The back end's sum, until something changes. */
  total: number
}

/** The gifts that a member has put aside to exchange points for. It is loaded anew each time its page shows. */
export function useGiftCart() {
  const page = usePage()
  const quantities = useQuantities<GiftLine, { quantity: number; sum: number }>({
    edit: changeGiftQuantity,
    saved(line, { sum }) {
      line.sum = sum
      count()
    },
    lost: () => void cart.load().then(() => cart.state === 'ready' && toast('没有收到回复，兑换车已刷新')),
    refused: () => cart.load(),
  })
  const cart = useSection(ask)

  async function ask(): Promise<Reply<Cart>> {
    await quantities.settled()
    const before = quantities.changes()
    const reply = await giftCart()
    // The reply may be older than a change made meanwhile.
    return before === quantities.changes() ? mapReply(reply, (found) => reactive(found)) : ask()
  }
  useMemberPage(cart.restart, cart.load, 'gift-cart')

  function count(): void {
    if (cart.data) cart.data.total = cart.data.lines.reduce((sum, line) => sum + line.sum, 0)
    recordChanged('gift-cart')
  }

  function change(line: GiftLine, quantity: number): void {
    if (quantity !== line.quantity) quantities.change(line, quantity)
  }

  const { run: remove, busy } = useAction(async ({ id }: GiftLine) => {
    await quantities.settled()
    const reply = await deed({
      send: () => dropGift(id),
      async isThere() {
        const isLeft = await isGiftInCart((line) => line.id === id)
        return isLeft === undefined ? undefined : !isLeft
      },
    })
    if (!reply.ok) return showMemberError(reply)
    if (cart.data) cart.data.lines = cart.data.lines.filter((line) => line.id !== id)
    count()
  })

  /** What the member sees goes on to the confirmation, once the back end has the same. */
  const { run: settle } = useAction(async () => {
    if ((await quantities.settled()) && cart.data?.lines.length && page.shown.value) pushPage('/pages/web/pcartstep')
  })

  return { cart, change, remove, isRemoving: busy, isCounting: quantities.areSaving, settle }
}
