import { onBeforeUnmount, ref, watch } from 'vue'
import { toast } from '@/platform/dialogs'
import { goBack, onLoad, pageCount, pushPage, replacePage, showAgain, topPage, useLater, usePage } from '@/platform/pages'

/** Says why, and leaves the page a second later, once. */
export function useToastThenBack(): (text: string) => void {
  const later = useLater()
  let leaving = false
  return (text) => {
    toast(text)
    if (leaving) return
    leaving = true
    later(1000, goBack)
  }
}

/**
 * From a form that has been saved to the page before. Who has left early is there already, and sees it change now; where
 * another page lies over the form, such as the login page, it closes as soon as it is seen.
 */
export function useReturn(): () => void {
  const page = usePage()
  const isSaved = ref(false)
  let isClosed = false
  onBeforeUnmount(() => void (isClosed = true))
  watch([isSaved, page.shown], () => void (isSaved.value && page.shown.value && goBack()))
  return () => (isClosed ? showAgain() : void (isSaved.value = true))
}

/** A query value without which the page has nothing to show: `ready` runs with it, or the page says so and leaves. */
export function useRequiredQuery(name: string, ready: (value: string) => void, text = '参数错误'): string {
  const leave = useToastThenBack()
  const value = usePage().query[name] ?? ''
  onLoad(() => (value ? ready(value) : leave(text)))
  return value
}

/** The same for a record's number; 0 where the query has none. */
export function useRequiredId(name: string, text: string): number {
  const leave = useToastThenBack()
  const value = Number(usePage().query[name])
  const id = Number.isSafeInteger(value) && value > 0 ? value : 0
  onLoad(() => void (id || leave(text)))
  return id
}

/** Back, and where nothing lies beneath the page, to the one that it belongs to. */
export function backOr(to: string): void {
  if (pageCount() > 1) goBack()
  else replacePage(to)
}

/** Opens a list that has something new to show. One that is open already shows how things were before, and gives way. */
export function openAnew(list: string): void {
  if (`/${topPage.value?.path}` === list) replacePage(list)
  else pushPage(list)
}

/** For a form that was opened without what it is about. */
export function leaveAtOnce(text = '数据错误,请返回'): void {
  toast(text)
  // The stack is still changing while a page is told that it shows.
  queueMicrotask(() => goBack())
}
