import { computed, nextTick, onBeforeUnmount, reactive, ref, shallowRef, type MaybeRefOrGetter, type Ref } from 'vue'
import { onPullDown, usePage } from '@/platform/pages'
import { sentToLogin, showError, type GoodReply, type Reply } from './app'
import { useScroller, type Scroller } from './scroller'

/** What the list footer shows: more can be loaded, loading, no more, nothing. */
type FooterState = 0 | 1 | 2 | 3

interface PagedListOptions<Row, Data, Filter> {
  /**
   * The rows of a page, out of a good reply that counts, unless the reply is the rows. A place to keep what else it brings.
   */
  rows?: (datas: Data, page: number) => Row[] | null | undefined
  /** The filter of the first run, for a list that starts without one being named. */
  filter?: Filter
  /** What tells rows apart. A row that arrives again, since others were added before it, is then left out. */
  key?: (row: Row) => PropertyKey
  /** For replies that end the list by something else than `hasmore`. */
  more?: (reply: GoodReply<Data>, page: number) => boolean
  /** False while the page's end and pull-down aren't this list's: another tab is open. */
  active?: () => boolean
  /** A new filter leaves the page where it is: what chooses it lies further down and would slip away from the finger. */
  staysInPlace?: boolean
  /** The element in which the list scrolls by itself, for a list that isn't the page's own. */
  pane?: MaybeRefOrGetter<HTMLElement | null | undefined>
}

export interface PagedList<Row, Filter = unknown> {
  readonly items: Row[]
  readonly footer: FooterState
  readonly loading: boolean
  /** The back end has said that there is nothing. */
  readonly empty: boolean
  /** A page is missing; `next` asks for it again. */
  readonly failed: boolean
  /** Why the back end refuses the first page, in its words. */
  readonly refusal?: string
  readonly filter: Filter
  /** Begins anew, with another filter if one is given: the old rows go at once. */
  restart(filter?: Filter): Promise<void>
  /** Begins anew, with another filter if one is given: then at the top. The old rows stay until the new ones are there. */
  refresh(filter?: Filter): Promise<void>
  /** Asks again for all pages that are here and exchanges their rows at once, so that whoever comes back stays at his place. */
  renew(): Promise<void>
  /** The rows, or their absence, still belong to the filter before this one. */
  readonly outdated: boolean
  next(): Promise<void>
  /** Takes a row out that the back end no longer has. */
  remove(row: Row): void
  /** What tells this row apart, for `v-for`. */
  keyOf(row: Row): PropertyKey | undefined
  readonly scroller: Scroller
}

/** So many requests don't crowd out what else the page asks for. */
const pagesAtOnce = 5

/**
 * A list that arrives page by page. Nothing is asked before the first `restart`; from then on the page's end
 * brings more rows and its pull-down new ones.
 */
export function usePagedList<Row, Filter = undefined>(
  ask: (page: number, filter: Filter) => Promise<Reply<Row[]>>,
  options?: PagedListOptions<Row, Row[], Filter> & { rows?: undefined },
): PagedList<Row, Filter>
export function usePagedList<Row, Data, Filter = undefined>(
  ask: (page: number, filter: Filter) => Promise<Reply<Data>>,
  options: PagedListOptions<Row, Data, Filter>,
): PagedList<Row, Filter>
export function usePagedList<Row, Data, Filter>(
  ask: (page: number, filter: Filter) => Promise<Reply<Data>>,
  options: PagedListOptions<Row, Data, Filter> = {},
): PagedList<Row, Filter> {
  const openPage = usePage()
  const scroller = useScroller(options.pane)
  const toTop = (animated: boolean) => options.staysInPlace || scroller.scrollTo(0, animated)
  const isActive = options.active ?? (() => true)

  const items = ref([]) as Ref<Row[]>
  const filter = shallowRef(options.filter as Filter)
  const loading = ref(false)
  const failed = ref(false)
  const refusal = ref<string>()
  const hasMore = ref(false)
  /** The last page that has arrived; 0 before the first. */
  const page = ref(0)
  const reachedEnd = ref(false)
  const outdated = ref(false)

  let run = 0
  let scrolled = false
  let pageSize = 0
  /** Rows taken out since the last page arrived: by so many the back end's later rows have moved up. */
  let removed = 0
  let removals = 0

  const footer = computed<FooterState>(() => {
    if (loading.value) return 1
    if (hasMore.value || (failed.value && page.value === 0)) return 0
    return page.value > 1 || reachedEnd.value ? 2 : 3
  })
  const empty = computed(() => page.value > 0 && !items.value.length && !hasMore.value && !loading.value)

  function place(rows: Row[], wanted: number): void {
    const kept = wanted === 1 ? [] : items.value.slice(0, removed ? (wanted - 1) * pageSize : undefined)
    if (!options.key) {
      items.value = [...kept, ...rows]
      return
    }
    const byKey = new Map(kept.map((row) => [options.key!(row), row]))
    for (const row of rows) if (!byKey.has(options.key(row))) byKey.set(options.key(row), row)
    items.value = [...byKey.values()]
  }

  async function load(first: boolean): Promise<void> {
    const thisRun = run
    loading.value = true
    let reply: Reply<Data> | undefined
    let wanted: number
    let before: number
    do {
      // After removals the next rows have moved into pages that were here already: ask for those again.
      wanted = first ? 1 : Math.max(1, page.value + 1 - Math.ceil(removed / (pageSize || 1)))
      before = removals
      reply = await ask(wanted, filter.value).catch((error: unknown) => void console.error(error))
      if (thisRun !== run) return
    } while (removals !== before && reply?.ok)

    loading.value = false
    const isNew = outdated.value
    if (isNew && !reply?.ok) clear()
    outdated.value = false
    // After a refused refresh the old rows still hold.
    failed.value = !reply?.ok && (!first || page.value === 0)
    if (!reply?.ok) {
      scrolled = false
      refusal.value = page.value === 0 && reply?.outcome === 'refused' ? reply.error : undefined
      // Why there is nothing at all stands in the rows' place.
      if (reply && !sentToLogin(openPage, reply) && page.value) showError(reply)
      return
    }
    take(reply, wanted)
    // At once: rows that are still arriving would stop an animated way to the top.
    if (isNew) void nextTick(() => toTop(false))
    await fillScreen()
  }

  const goesOn = (reply: GoodReply<Data>, wanted: number) => options.more?.(reply, wanted) ?? reply.hasmore

  function take(reply: GoodReply<Data>, wanted: number): void {
    const rows = (options.rows ? options.rows(reply.datas, wanted) : (reply.datas as Row[])) ?? []
    place(rows, wanted)
    if (wanted === 1) pageSize = rows.length
    removed = 0
    page.value = wanted
    // A page without rows is the end, whatever the reply says.
    hasMore.value = rows.length > 0 && goesOn(reply, wanted)
  }

  /** The first pages, asked for a few at a time. The last of the answers is the list's end, or the first that failed. */
  async function askAgain(count: number, isWanted: () => boolean): Promise<(Reply<Data> | undefined)[]> {
    const replies: (Reply<Data> | undefined)[] = []
    let asked = 0
    let last = count
    const askOn = async () => {
      while (asked < last && isWanted()) {
        const number = ++asked
        const reply = await ask(number, filter.value).catch((error: unknown) => void console.error(error))
        replies[number - 1] = reply
        if (!reply?.ok || !goesOn(reply, number)) last = Math.min(last, number)
      }
    }
    await Promise.all(Array.from({ length: pagesAtOnce }, askOn))
    return replies.slice(0, last)
  }

  async function renew(): Promise<void> {
    if (page.value === 0 || outdated.value) return loading.value ? undefined : begin()
    const thisRun = ++run
    const before = removals
    loading.value = true
    const replies = await askAgain(page.value, () => thisRun === run)
    if (thisRun !== run) return
    const last = replies.at(-1)
    if (!last?.ok) {
      loading.value = false
      // The old rows still hold. Nobody has asked for new ones: a refusal would read as that of what has just been done.
      return void (last && sentToLogin(openPage, last))
    }
    if (before !== removals) return renew()
    loading.value = failed.value = false
    replies.forEach((reply, index) => reply?.ok && take(reply, index + 1))
    await fillScreen()
  }

  async function fillScreen(): Promise<void> {
    await nextTick()
    if (hasMore.value && isActive() && scroller.isNearEnd()) void next()
  }

  async function begin(): Promise<void> {
    run++
    scrolled = reachedEnd.value = failed.value = false
    await load(true)
  }

  function clear(): void {
    items.value = []
    page.value = removed = 0
    hasMore.value = outdated.value = false
  }

  function restart(wanted?: Filter): Promise<void> {
    if (wanted !== undefined) filter.value = wanted
    clear()
    return begin()
  }

  function refresh(wanted?: Filter): Promise<void> {
    if (wanted !== undefined) {
      filter.value = wanted
      outdated.value = page.value > 0
      toTop(true)
    }
    return begin()
  }

  async function next(): Promise<void> {
    if (loading.value) return
    if (hasMore.value || failed.value) await load(page.value === 0)
    else if (scrolled) reachedEnd.value = true
  }

  function remove(row: Row): void {
    const { key } = options
    const index = key ? items.value.findIndex((other) => key(other) === key(row)) : items.value.indexOf(row)
    if (index < 0) return
    items.value.splice(index, 1)
    removed++
    removals++
    void fillScreen()
  }

  const keyOf = (row: Row) => options.key?.(row)

  scroller.onEnd(() => {
    // A failed page is asked for again when the user scrolls, not because a height changes.
    if (isActive() && (!failed.value || scrolled)) void next()
  })
  onPullDown(() => (isActive() ? begin() : undefined))
  scroller.onScroll((top) => void (scrolled = top > 0))
  onBeforeUnmount(() => void run++)

  return reactive({ items, footer, loading, empty, failed, refusal, filter, outdated, restart, refresh, renew, next, remove, keyOf, scroller }) as PagedList<Row, Filter>
}
