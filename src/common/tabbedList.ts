import { computed, type WritableComputedRef } from 'vue'
import { usePage } from '@/platform/pages'
import type { Reply } from './app'
import { usePagedList, type PagedList } from './pagedList'

export interface ListTab {
  value: string
  text: string
  /** What the page is called while the tab is open. */
  title?: string
}

/**
 * A paged list behind tabs: `tab` is its filter, and what `TabStrip` shows and changes. It stands in the page's address
 * by the name `at`, so that a link or a reload opens it.
 */
export function useTabbedList<Row>(
  tabs: readonly ListTab[],
  ask: (page: number, tab: string) => Promise<Reply<Row[]>>,
  { key, at = 'state', first = tabs[0]?.value ?? '' }: { key: (row: Row) => PropertyKey; at?: string; first?: string },
): { list: PagedList<Row, string>; tab: WritableComputedRef<string> } {
  const page = usePage()
  const list = usePagedList(ask, { key, filter: page.query[at] ?? first })
  const tab = computed({
    get: () => list.filter,
    set(value) {
      page.window.title = tabs.find((one) => one.value === value)?.title ?? page.window.title
      page.setQuery({ [at]: value })
      void list.refresh(value)
    },
  })
  return { list, tab }
}
