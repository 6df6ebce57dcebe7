import { computed, reactive, ref, shallowRef } from 'vue'
import { showError, showMemberError } from '@/common/app'
import { useAction } from '@/common/action'
import { fieldsOf } from '@/common/fields'
import { useLatest } from '@/common/latest'
import { toCents } from '@/common/money'
import { notice, toast } from '@/platform/dialogs'
import { canPay, pay, type PayResult, type PayWay } from '@/platform/payment'
import { readStorage, writeStorage } from '@/platform/storage'
import { checkPayPassword, launchPayment, payInfoOf, type Payable } from './calls'
import type { Balance, PayInfo } from './records'

interface PaymentEvents {
  /** A payment has been tried: the host asks the back end how its orders stand. */
  tried: () => void
  /** The buyer left without trying. */
  left: () => void
  /** There is nothing to pay with, or nothing to pay. */
  unavailable: () => void
}

/**
 * When payment numbers were paid at the provider, whose notice may reach the back end later than the buyer looks at
 * his orders again, even in a client that has been started anew.
 */
const paidOrders = 'paid_orders'
const noticeComesWithin = 3_600_000

const justPaid = () =>
  Object.entries(readStorage<Record<string, number>>(paidOrders) ?? {}).filter(([, at]) => Date.now() - at < noticeComesWithin)
const isJustPaid = (paySn: string): boolean => justPaid().some(([number]) => number === paySn)
const keepPaid = (paySn: string): void => writeStorage(paidOrders, Object.fromEntries([...justPaid(), [paySn, Date.now()]]))

/** One order's payment at a time: from its amount to the end that the provider or the back end tells. */
export function usePayment(on: PaymentEvents) {
  const latest = useLatest()
  const isOpen = ref(false)
  const order = shallowRef<Payable>({ app: '', zeb: '', paySn: '' })
  const info = shallowRef<PayInfo>()
  const way = ref<PayWay>()
  const used = reactive(new Set<Balance>())
  const password = ref('')
  /** While the payment app has the word: ends the wait for it. */
  const stopWaiting = shallowRef<(result: PayResult | 'unknown') => void>()
  let hasTried = false
  /** An answer got lost: what is shown may be paid already. */
  let isUnsure = false

  const rest = computed(() => {
    const balance = [...used].reduce((sum, { cents }) => sum + cents, 0)
    return Math.max(0, toCents(info.value?.amount) - balance)
  })

  function take(news: PayInfo): void {
    info.value = news
    way.value = news.ways[0]
    used.clear()
    password.value = ''
    isUnsure = false
  }

  async function show(wanted: Payable): Promise<void> {
    if (isOpen.value || !(wanted.app || wanted.zeb || wanted.paySn)) return
    const reply = await latest(payInfoOf(wanted))
    if (!reply) return
    if (!reply.ok) {
      showMemberError(reply)
      return on.unavailable()
    }
    if (reply.datas.isPaid || isJustPaid(wanted.paySn)) {
      await notice(reply.datas.isPaid ? '订单已支付' : '订单已支付，正在等待支付平台确认，请稍后查看')
      return on.unavailable()
    }
    order.value = wanted
    hasTried = false
    take(reply.datas)
    isOpen.value = true
  }

  function close(): void {
    isOpen.value = false
    password.value = ''
  }

  async function finish(text: string): Promise<void> {
    await notice(text)
    close()
    on.tried()
  }

  /** For when the client can't know; undefined when the back end doesn't say. The sheet then shows what is left to pay. */
  async function askIfPaid(): Promise<boolean | undefined> {
    isUnsure = true
    const reply = await payInfoOf(order.value)
    if (!reply.ok) return void showError(reply)
    if (!reply.datas.isPaid) take(reply.datas)
    return reply.datas.isPaid
  }

  async function launch(chosen: PayWay): Promise<void> {
    hasTried = true
    const reply = await launchPayment(order.value, chosen, [...used], password.value)
    if (reply.ok && reply.datas !== undefined) return payOutside(chosen, reply.datas)

    const isPaid = await askIfPaid()
    if (isPaid) return finish('订单支付成功')
    const isRefused = Boolean(fieldsOf(reply.datas).error)
    if (isRefused || (reply.ok && isPaid === false)) return finish('支付失败，请稍后重新支付')
  }

  async function payOutside(chosen: PayWay, parameters: unknown): Promise<void> {
    const { paySn } = order.value
    const end = pay(chosen, parameters).then((result) => {
      if (result === 'paid') keepPaid(paySn)
      return result
    })
    const result = await Promise.race([end, new Promise<PayResult | 'unknown'>((resolve) => (stopWaiting.value = resolve))])
    stopWaiting.value = undefined
    if (result === 'paid') return finish('订单支付成功')
    if (result !== 'unknown') return finish(`支付失败，原因是:${result === 'cancelled' ? '支付已取消' : result.failed}`)
    close()
    on.tried()
  }

  const { run: confirm, busy } = useAction(async () => {
    if (isUnsure) {
      const isPaid = await askIfPaid()
      if (isPaid) await finish('订单支付成功')
      else if (isPaid === false) toast('请核对金额后再支付')
      return
    }
    const chosen = way.value
    if (!chosen) return toast('请选择在线支付方式')
    if (used.size && !password.value) return toast('请输入支付密码')
    if (rest.value && !canPay(chosen)) return toast('请在 App 内完成在线支付')
    if (used.size) {
      const reply = await checkPayPassword(password.value)
      if (!reply.ok) return showError(reply)
    }
    await launch(chosen)
  })

  /** For who comes back from the payment app when it has not said how it went. */
  const { run: askResult } = useAction(async () => {
    const reply = await payInfoOf(order.value)
    if (!reply.ok) showError(reply)
    else if (reply.datas.isPaid) stopWaiting.value?.('paid')
    else toast('尚未收到支付结果，请稍后再查')
  })

  /** Nobody leaves while the back end is at work on the payment. */
  function leave(): void {
    if (stopWaiting.value) return stopWaiting.value('unknown')
    if (busy.value) return
    close()
    if (hasTried) on.tried()
    else on.left()
  }

  function toggle(balance: Balance): void {
    if (!used.delete(balance)) used.add(balance)
  }

  const isOutside = computed(() => Boolean(stopWaiting.value))
  return { isOpen, order, info, way, used, toggle, password, rest, busy, isOutside, show, confirm, askResult, leave }
}
