import { computed, nextTick, onBeforeUnmount, ref, watch } from 'vue'
import { useAction } from '@/common/action'
import { buyerName, buyerSession, sameMember, showMemberError, useOtherBuyer } from '@/common/app'
import { attempt } from '@/common/deed'
import { useDraft } from '@/common/draft'
import { useSection } from '@/common/sections'
import { modal, notice, toast } from '@/platform/dialogs'
import { onShow, usePage } from '@/platform/pages'
import { drawPrize, lotteryInfo, type Outcome } from './lottery'

const turning = 6000
/** From the pointer's rest to the word of the prize. */
const pause = 600

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/** A lottery's wheel: each tap on its button is one draw, and the pointer rests on what the back end drew. */
export function useWheel(id: string) {
  const page = usePage()
  const lottery = useSection(() => lotteryInfo(id))
  const winners = ref<{ id: number; name: string; prize: string }[]>([])
  const left = ref<number>()
  /** In degrees; 0 is at rest. */
  const angle = ref(0)
  /** What was drawn and not told yet, over a reload too. */
  const drawn = useDraft(`drawn in lottery ${id}`, () => ({ outcome: undefined as Outcome | undefined }))
  /** A draw without a reply may have been spent: the member has been told. */
  let isWarned = false
  let isClosed = false
  onBeforeUnmount(() => void (isClosed = true))

  let rows = 0
  const winner = (name: string, prize: string) => ({ id: ++rows, name, prize })

  async function load(): Promise<void> {
    if (!busy.value) drawn.open()
    await lottery.load()
    if (lottery.state !== 'ready' || !lottery.data) return
    winners.value = lottery.data.winners.map(({ name, prize }) => winner(name, prize))
    left.value = lottery.data.left
  }
  const isOther = useOtherBuyer()
  isOther()
  onShow(() => void (id && isOther() && load()))

  async function ask() {
    const plan = { name: `draw of lottery ${id}`, send: () => drawPrize(id), changes: 'money' }
    const end = await attempt(plan, { isAsked: isWarned })
    if (end.isNew) return end.reply
    // Since before a reload, or in another tab.
    const text = '上一次抽奖没有收到回复，可能已经用掉一次机会。还要再抽一次吗？'
    const isWanted = end.reply.ok || (await modal({ title: '提示', text, cancelText: '暂不抽奖', confirmText: '再抽一次' }))
    return isWanted ? (await attempt(plan, { isAsked: true })).reply : undefined
  }

  async function spin(sector: number): Promise<void> {
    // At rest first: the turn begins there.
    await nextTick()
    angle.value = 3600 - (360 / lottery.data!.sectors) * sector
    const check = sameMember()
    await wait((matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : turning) + pause)
    check()
  }

  const { run: draw, busy } = useAction(async () => {
    if (!buyerSession.key()) return buyerSession.openLogin()
    angle.value = 0
    const reply = await ask()
    if (!reply) return
    isWarned = reply.outcome === 'unknown'
    if (isWarned) {
      await load()
      return void notice('没有收到回复，这次抽奖的机会可能已经用掉。请先看看获奖名单和您的积分，再决定是否继续。')
    }
    if (!reply.ok || !reply.datas) return showMemberError(reply)
    if (reply.datas.sector === -1) return toast(reply.datas.text)
    drawn.values.outcome = reply.datas
    await spin(reply.datas.sector)
    if (!isClosed) return
    drawn.forget()
    toast(reply.datas.isPrize ? `抽奖结果：${reply.datas.text}` : reply.datas.text)
  })

  function tell({ isPrize, text, level }: Outcome): void {
    if (left.value !== undefined && --left.value === 0) toast('您的抽奖机会已用完啦~~~')
    if (!isPrize) return toast(text)
    winners.value.push(winner(buyerName() ?? '', text))
    void notice(`恭喜您获得：${level}【${text}】`, { confirmText: '确定' })
  }
  // Who has gone to another page meanwhile learns it when he comes back.
  watch([() => drawn.values.outcome, page.shown, busy], ([news, isShown, isTurning]) => {
    if (!news || !isShown || isTurning) return
    drawn.values.outcome = undefined
    tell(news)
  })

  const turn = computed(() => ({ transform: `rotate(${angle.value}deg)`, transition: angle.value ? `transform ${turning}ms cubic-bezier(0.25, 0.1, 0.01, 1)` : 'none' }))
  return { lottery, winners, turn, load, draw, busy }
}
