import { computed, onScopeDispose, ref, type Ref } from 'vue'

/** Counts whole seconds down from a clock, so that it is right again after a time in the background. */
export function useCountDown(ended?: () => void): {
  /** One second less than given at once, then down to 0. */
  left: Readonly<Ref<number>>
  counting: Readonly<Ref<boolean>>
  start: (seconds: number) => void
  stop: () => void
} {
  const left = ref(0)
  const counting = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined
  let startedAt = 0
  let total = 0

  function tick(): void {
    const passed = Math.max(0, Date.now() - startedAt)
    left.value = Math.max(0, total - 1 - Math.floor(passed / 1000))
    counting.value = passed < total * 1000
    if (counting.value) timer = setTimeout(tick, 1000 - (passed % 1000))
    else ended?.()
  }
  function stop(): void {
    clearTimeout(timer)
    counting.value = false
  }
  function start(seconds: number): void {
    stop()
    startedAt = Date.now()
    total = Math.floor(seconds) || 0
    left.value = 0
    if (total > 0) tick()
  }
  onScopeDispose(stop)
  return { left, counting, start, stop }
}

/** The label of a link that sends an SMS code, and the wait until it may send again. */
export function useResend(options: { label?: string; ended?: () => void } = {}): {
  label: Readonly<Ref<string>>
  /** Taps are ignored while this is true. */
  waiting: Readonly<Ref<boolean>>
  /** To be called once the back end has accepted a send. */
  sent: (seconds?: unknown) => void
} {
  const { left, counting, start } = useCountDown(options.ended)
  const hasSent = ref(false)
  const label = computed(() => {
    if (counting.value) return `发送成功(${left.value})`
    return hasSent.value ? '再次获取短信' : (options.label ?? '获取短信验证')
  })
  function sent(seconds?: unknown): void {
    if (counting.value) return
    hasSent.value = true
    start(Number(seconds) >= 1 ? Number(seconds) : 60)
  }
  return { label, waiting: counting, sent }
}
