import { computed, shallowReactive, shallowRef } from 'vue'

export const shownToast = shallowRef<{ text: string; icon?: 'success' }>()
let toastTimer: ReturnType<typeof setTimeout> | undefined

export function toast(text: string, { icon }: { icon?: 'success' } = {}): void {
  clearTimeout(toastTimer)
  shownToast.value = text ? { text, icon } : undefined
  toastTimer = setTimeout(() => (shownToast.value = undefined), 1500)
}

/** Quick replies show no indicator, and one that is shown stays over the short gap between two requests. */
const patience = 250
const gap = 100

const waiting = shallowReactive<{ text: string }[]>([])
const loadingText = shallowRef('')
const loadingShown = shallowRef(false)
let loadingTimer: ReturnType<typeof setTimeout> | undefined

export const shownLoading = computed(() => (loadingShown.value ? { text: waiting.at(-1)?.text ?? loadingText.value } : undefined))

function settle(): void {
  const wanted = waiting.length > 0
  if (wanted === loadingShown.value) {
    clearTimeout(loadingTimer)
    loadingTimer = undefined
  } else {
    loadingTimer ??= setTimeout(() => {
      loadingTimer = undefined
      loadingShown.value = wanted
    }, wanted ? patience : gap)
  }
}

/** Shows the loading indicator until the returned function has been called; several callers share the one indicator. */
export function showLoading(text: string): () => void {
  const one = { text }
  waiting.push(one)
  settle()
  return () => {
    const index = waiting.indexOf(one)
    if (index < 0) return
    waiting.splice(index, 1)
    loadingText.value = text
    settle()
  }
}
