import { computed, onScopeDispose, reactive, ref, shallowRef } from 'vue'
import { quiet, sameMember, showMemberError, unheard, type Manner, type Reply } from '@/common/app'
import { useAction } from '@/common/action'
import { recordChanged } from '@/common/changes'
import { useLatest } from '@/common/latest'
import { toCents } from '@/common/money'
import { soon } from '@/common/soon'
import { accountProviders, signIn } from '@/platform/accounts'
import { modal, notice, toast } from '@/platform/dialogs'
import { goOutsidePrivately } from '@/platform/outside'
import { canPay, pay, type PayResult, type PayWay } from '@/platform/payment'
import { checkPayPassword, launchPayment, mayPayOnWeb, webPayment } from './calls'
import type { Launch, Payable } from './kinds'
import { forgetPayment, paymentRecord, type PaymentRecord } from './paymentRecord'
import type { Balance, PayInfo } from './records'

/**
 * How an attempt to pay ended: refused by the back end, failed in the payment app (cancelled, too), or nobody knows yet.
 * What is `over` can't be paid any more, for the reason given.
 */
export type PaymentEnd = 'paid' | 'unknown' | { refused: string } | { failed: string } | { over: string }

/**
 * Pays one thing at a time, of any kind, from its amount to the end that the payment app or the back end tells.
 * What was begun or paid in another tab, or before a reload, is not paid again unasked. `tell` hears of each
 * end, also when it comes after the member has stopped waiting, as long as the page is there.
 */
export function usePayment<Info extends PayInfo = PayInfo, Kind extends Payable<Info> = Payable<Info>>(tell: (end: PaymentEnd) => unknown) {
  const latest = useLatest()
  let isClosed = false
  onScopeDispose(() => void (isClosed = true))
  const payable = shallowRef<Kind>()
  const info = shallowRef<Info>()
  const way = ref<PayWay>()
  const chosen = reactive(new Set<Balance['field']>())
  const password = ref('')
  /** An earlier attempt has not come to an end that is known. */
  const isPending = ref(false)
  /** While the payment app has the word: ends the wait for it. */
  const stopWaiting = shallowRef<(result: 'paid' | 'unknown') => void>()

  /** The balances that pay first. */
  const used = computed(() => info.value?.balances?.filter(({ field }) => chosen.has(field)) ?? [])
  /** What each of them pays, in their order. */
  const shares = computed(() => {
    let due = toCents(info.value?.amount)
    return used.value.map(({ name, cents }) => {
      const share = Math.min(cents, due)
      due -= share
      return { name, cents: share }
    })
  })
  /** What is then left to be paid online. */
  const rest = computed(() => shares.value.reduce((due, { cents }) => due - cents, toCents(info.value?.amount)))

  function take(news: Info): void {
    info.value = news
    way.value = news.ways.find((one) => one === way.value)
  }

  /** Whoever has paid isn't kept waiting for that, and hears it only when it is certain. */
  const isCancelled = () => payable.value!.isCancelled && soon(payable.value!.isCancelled())

  async function ended(end: PaymentEnd): Promise<void> {
    if (end === 'paid' && !info.value!.isPaid) {
      const now = await soon(askHowItStands(quiet))
      if (now?.outcome === 'refused' && (await isCancelled())) end = { over: '订单已取消，付款将退回' }
      info.value = { ...info.value!, isPaid: true }
    }
    if (end !== 'unknown') for (const kind of ['orders', 'money', 'projects']) recordChanged(kind)
    if (!isClosed) await tell(end)
    else if (end === 'paid') toast('支付成功')
  }

  /** Asks what is to be paid. Gives nothing when something else was asked for meanwhile. */
  async function load(wanted: Kind, manner?: Manner): Promise<Reply<Info> | undefined> {
    const reply = await latest(wanted.ask(manner))
    if (reply?.ok) {
      payable.value = wanted
      way.value = undefined
      chosen.clear()
      password.value = ''
      take(reply.datas)
      if (reply.datas.isPaid) forgetPayment(wanted)
      isPending.value = paymentRecord(wanted).state() === 'open'
    }
    return reply
  }

  /** Paid already, though the back end may not have heard of it. */
  const isPaid = () => Boolean(info.value?.isPaid) || (payable.value && paymentRecord(payable.value).state() === 'done')

  async function askHowItStands(manner?: Manner): Promise<Reply<Info>> {
    const asked = payable.value!
    const reply = await asked.ask(manner)
    if (reply.ok && reply.datas.isPaid) {
      forgetPayment(asked)
      // It may come when something else is to be paid.
      if (payable.value === asked) info.value = { ...info.value!, isPaid: true }
    }
    return reply
  }

  /** Whether what the member sees is what there is to pay; else he sees how it stands. */
  async function isAsShown(asked = askHowItStands()): Promise<boolean> {
    const reply = await asked
    if (isClosed) return false
    if (reply.outcome === 'refused') await ended({ over: reply.error })
    else if (!reply.ok) showMemberError(reply)
    else if (reply.datas.isPaid) await ended('paid')
    else {
      const shown = [info.value?.amount, rest.value]
      take(reply.datas)
      // An amount in words is no number.
      if (info.value?.amount === shown[0] && Object.is(rest.value, shown[1])) return true
      toast('应付金额已变化，请核对后再支付')
    }
    return false
  }

  /** What was begun earlier, and never ended, is paid once more only by who wants that. */
  const wantsAgain = () =>
    modal({ title: '提示', text: '上一次支付还没有结果。如果您已经付款，请不要再次支付。', cancelText: '暂不支付', confirmText: '重新支付' })

  /** The way of this attempt; nothing when one is still to be chosen or can't be had. */
  function chosenLaunch({ actions, words, webPage }: Payable): Launch | 'web' | undefined {
    const by = way.value ?? (actions.code && accountProviders().includes('weixin') ? 'code' : undefined)
    if (!by) return void toast(words.missingWay)
    if (webPage && !canPay('alipay') && !canPay('wxpay')) return 'web'
    if (!actions[by]) return void toast('暂不支持该在线支付方式')
    if (used.value.length && !password.value) return void toast('请输入支付密码')
    if (rest.value !== 0 && !canPay(by === 'code' ? 'wxpay' : by)) return void toast('请在 App 内完成在线支付')
    return by
  }

  /** What this way needs before anything is paid. */
  async function prepare(by: Launch | 'web'): Promise<boolean> {
    if (by === 'web') {
      const reply = await mayPayOnWeb()
      if (!reply.ok) showMemberError(reply)
      else if (!reply.datas) toast('请在 App 内完成在线支付')
      return reply.ok && reply.datas
    }
    if (used.value.length) {
      const reply = await checkPayPassword(password.value)
      if (!reply.ok) showMemberError(reply)
      if (!reply.ok) return false
    }
    return true
  }

  const { run: payBy, busy } = useAction(async (wanted: Kind, by: Launch | 'web') => {
    const record = paymentRecord(wanted)
    if (isPaid()) return ended('paid')
    const isAsked = record.state() === 'open'
    if (isAsked && !((await isAsShown()) && (await wantsAgain()))) return
    const asked = askHowItStands()
    if (!(await prepare(by)) || !(await isAsShown(asked))) return
    if (await record.begin(isAsked)) await (by === 'web' ? payOnWeb(wanted, record) : launch(wanted, by, record))
    else if (record.state() === 'done') await ended('paid')
    else toast('该笔支付正在进行，请稍后再试')
  })

  const latestTap = useLatest()
  async function confirm(): Promise<void> {
    const wanted = payable.value
    const by = wanted && !busy.value && chosenLaunch(wanted)
    if (!by) return
    if (by === 'code' && !isPaid()) {
      // WeChat may never answer, or too late: the latest tap counts.
      const account = await latestTap(signIn('weixin'))
      if (typeof account !== 'object' || !('code' in account) || !account.code) return
      wanted.fields.code = account.code
    } else {
      void latestTap(Promise.resolve())
    }
    await payBy(wanted, by)
  }

  /** The member leaves the client; how it went is asked when he comes back. */
  function payOnWeb({ webPage }: Kind, record: PaymentRecord): void {
    if (goOutsidePrivately(webPayment(webPage!))) return
    record.forget()
    toast('请在 App 内完成在线支付')
  }

  /**
   * What is left to be paid online, once the balances were to pay first: only what is due now tells whether they have. Whoever
   * is to pay more than he was shown is asked before the payment app opens.
   */
  async function agreesToRest(): Promise<boolean> {
    const shown = rest.value
    const reply = await askHowItStands(unheard)
    if (isClosed || info.value!.isPaid) return false
    if (reply.ok) take(reply.datas)
    if (reply.ok && toCents(reply.datas.amount) === shown) return true
    const text = reply.ok
      ? `余额没有按预期抵扣，还需在线支付 ${reply.datas.amount} 元。`
      : '暂时无法确认余额是否已经抵扣。请先查看订单，或在支付时核对金额。'
    return modal({ title: '提示', text, cancelText: '暂不支付', confirmText: '继续支付' })
  }

  async function launch(wanted: Kind, by: Launch, record: PaymentRecord): Promise<unknown> {
    const reply = await launchPayment(wanted, by, used.value, password.value)
    if (reply.ok && reply.datas !== undefined) {
      const goesOn = !used.value.length || (await agreesToRest())
      if (info.value!.isPaid) return ended('paid')
      return goesOn && !isClosed ? payOutside(wanted, by, reply.datas, record) : record.forget()
    }
    if (reply.outcome === 'signedOut') {
      record.forget()
      return showMemberError(reply)
    }
    const isCovered = reply.ok && used.value.length > 0 && rest.value === 0
    return isCovered ? endByBalances(record) : endUnbegun(reply, record)
  }

  /** The balances were to pay all, and there is nothing to do for a payment app. A paid number may be refused. */
  async function endByBalances(record: PaymentRecord): Promise<void> {
    const state = await soon(askHowItStands(quiet))
    if (state?.ok && !state.datas.isPaid) {
      record.forget()
      isPending.value = record.state() === 'open'
      return ended({ refused: '支付未完成' })
    }
    if (!state?.ok) {
      record.done()
      info.value = { ...info.value!, isPaid: true }
    }
    return ended('paid')
  }

  /** Nothing was begun in a payment app: `reply` was refused, got lost or had nothing for one. */
  async function endUnbegun(reply: Reply, record: PaymentRecord): Promise<void> {
    const state = await askHowItStands()
    if (state.ok && state.datas.isPaid) return ended('paid')
    // A payment from the balance may still be travelling: without a reply it stays open, and who pays again is asked.
    const mayTravel = reply.outcome === 'unknown' && used.value.length > 0
    if (reply.outcome === 'refused' || (state.ok && !mayTravel)) record.forget()
    isPending.value = record.state() === 'open'
    if (reply.outcome === 'refused') return ended({ refused: reply.error })
    if (reply.ok && state.ok) return ended({ refused: '支付未完成' })
    if (state.outcome === 'refused') return ended({ over: state.error })
    if (!state.ok) return showMemberError(state)
    // What the balances have paid is no longer to be paid.
    take(state.datas)
    toast(isPending.value ? '没有收到回复，可能已经支付，请稍后查看' : reply.error)
  }

  async function payOutside(wanted: Kind, by: Launch, parameters: unknown, record: PaymentRecord): Promise<void> {
    // The sheet may have been opened anew for the same payment.
    const isInFront = () => payable.value?.kind === wanted.kind && payable.value.number === wanted.number
    const check = sameMember()
    const told = pay(by === 'code' ? 'wxpay' : by, parameters).then((result) => {
      if (result === 'paid') record.done()
      else record.forget()
      check()
      if (isInFront()) isPending.value = record.state() === 'open'
      return result
    })
    const result = await Promise.race([told, new Promise<PayResult | 'unknown'>((stop) => (stopWaiting.value = stop))])
    stopWaiting.value = undefined
    if (result === 'unknown') {
      isPending.value = true
      // The word that comes after all still counts, unless the member is at something else.
      void told.then((late) => {
        if (late !== 'paid' || !isInFront()) return
        if (stopWaiting.value) stopWaiting.value('paid')
        else if (!busy.value) void ended('paid')
      })
    }
    // An earlier attempt may have succeeded meanwhile.
    if (result === 'paid' || record.state() === 'done') await ended('paid')
    else if (result === 'unknown') await ended('unknown')
    else await ended({ failed: result === 'cancelled' ? '支付已取消' : result.failed })
  }

  /** For who comes back from the payment app when it has not said how it went. */
  const { run: askResult } = useAction(async () => {
    const reply = await askHowItStands()
    if (reply.outcome === 'refused') {
      // There is nothing left to pay, or nobody can say: the orders show it.
      await notice(reply.error)
      stopWaiting.value?.('unknown')
    } else if (!reply.ok) showMemberError(reply)
    else if (reply.datas.isPaid) stopWaiting.value?.('paid')
    else toast('尚未收到支付结果，请稍后再查')
  })

  function toggle({ field }: Balance): void {
    if (!chosen.delete(field)) chosen.add(field)
  }

  return {
    payable, info, way, used, shares, toggle, password, rest, isPending, busy, load, isPaid, confirm, askResult,
    /** The payment app has the word. */
    isOutside: computed(() => Boolean(stopWaiting.value)),
    stopWaiting: () => stopWaiting.value?.('unknown'),
  }
}
