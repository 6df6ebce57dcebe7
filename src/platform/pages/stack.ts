import { computed, reactive, ref, shallowReactive, type Component } from 'vue'
import { toast } from '../dialogs/notes'
import { configureFiles, fetchView, isListed, viewOf, type PageFiles } from './files'
import { parseRoute, route } from './route'
import type { Page, PageHooks, PageWindow, Query } from './types'

/**
 * The open pages. At the bottom stands one tab page (or none, after a deep link or a relaunch);
 * the others lie on it. What the browser's history shows follows this stack, see `history.ts`.
 */

export interface OpenPage extends Page {
  /** Index of the tab, or -1. */
  readonly tab: number
  readonly component: { value: Component | null; failed: boolean }
  readonly scrollTop: number
  keepScrollTop(top: number): void
  attach(scroller: HTMLElement | null): void
  load(): Promise<void>
  listen<Name extends keyof PageHooks>(name: Name, handler: PageHooks[Name]): () => void
  tell<Name extends keyof PageHooks>(name: Name, ...values: Parameters<PageHooks[Name]>): unknown[]
  /** Drawn: its show functions may run. */
  ready: boolean
}

interface TabItem {
  path: string
  text: string
  icon: string
  selectedIcon: string
}

interface PageSettings {
  tabs: TabItem[]
  /** Query keys, by page path, that are kept in memory and never stand in the address bar or the history; true hides all. */
  privateQuery: Record<string, string[] | true>
}

const settings = shallowReactive<PageSettings>({ tabs: [], privateQuery: {} })
const stack = shallowReactive<OpenPage[]>([])
const tabPages = shallowReactive(new Map<number, OpenPage>())
const root = ref(-1)
const badges = reactive<Record<number, string>>({})

let lastId = 0
const runId = Math.random().toString(36).slice(2, 8)

export const openStack = stack
export const openTabs = tabPages
export const tabItems = computed(() => settings.tabs)
export const tabBadges = badges
export const rootTab = root

export const topPage = computed<OpenPage | undefined>(() => stack.at(-1) ?? tabPages.get(root.value))

const tabIndex = (path: string): number => settings.tabs.findIndex((tab) => tab.path === path)

function createPage(path: string, query: Query, id = `${runId}-${++lastId}`): OpenPage {
  const window = reactive<PageWindow>({})
  const component = shallowReactive<OpenPage['component']>({ value: null, failed: false })
  const hooks = new Map<keyof PageHooks, Set<(...values: never[]) => unknown>>()
  let scrollTop = 0
  let scroller: HTMLElement | null = null
  const page: OpenPage = {
    id,
    path,
    query,
    tab: tabIndex(path),
    window,
    component,
    shown: computed(() => topPage.value === page),
    get scrollTop() {
      return scrollTop
    },
    keepScrollTop: (top) => void (scrollTop = top),
    attach: (element) => void (scroller = element),
    ready: false,
    setQuery(values) {
      Object.assign(query, values)
      watchers.forEach((watcher) => watcher())
    },
    async load() {
      if (component.value) return
      component.failed = false
      try {
        // Nothing is awaited where the file is here already: the page is drawn at once, with its own bars.
        const view = viewOf(path) ?? (await fetchView(path))
        // A copy: this page may change its title or a button's dot.
        Object.assign(window, JSON.parse(JSON.stringify((view as { window?: PageWindow }).window ?? {})))
        component.value = view
      } catch (error) {
        if (!isListed(path)) return takeOut(page)
        component.failed = true
        drawn()
        console.error(error)
      }
    },
    listen(name, handler) {
      const handlers = hooks.get(name) ?? new Set()
      hooks.set(name, handlers.add(handler))
      return () => handlers.delete(handler)
    },
    tell(name, ...values) {
      return [...(hooks.get(name) ?? [])].map((handler) => (handler as (...all: unknown[]) => unknown)(...values))
    },
    scrollTo(top, animated = false) {
      scroller?.scrollTo({ top, behavior: animated ? 'smooth' : 'instant' })
    },
    isNearEnd() {
      if (!scroller?.clientHeight) return false
      return scroller.scrollHeight - scroller.scrollTop - scroller.clientHeight <= (window.reachBottom ?? 50)
    },
  }
  return page
}

let front: OpenPage | undefined
let before: string | undefined
/** Path of the page that was in front before the present one, also if the latter is only now being drawn. */
export const pageBefore = (): string | undefined => before
const watchers = new Set<() => void>()

/** Called after every change of the stack. */
export const onStackChange = (watcher: () => void): void => void watchers.add(watcher)

function settle(): void {
  const next = topPage.value
  if (next !== front) {
    if (front?.ready) front.tell('hide')
    before = front?.path
    front = next
    if (next?.ready) next.tell('show')
  }
  watchers.forEach((watcher) => watcher())
}

let drawn: () => void
/** Ends when the first page of this run, or word of its failure, can be seen. */
export const firstPageDrawn = new Promise<void>((resolve) => (drawn = resolve))

/** Tells the page in front that it shows, since what it stands on has changed outside this window. */
export const showAgain = (): void => void (front?.ready && front.tell('show'))

/** The frame reports that the page's component has been drawn. */
export function pageIsReady(page: OpenPage): void {
  page.ready = true
  drawn()
  if (page === front) page.tell('show')
}

function showTab(index: number, query: Query = {}): void {
  if (!tabPages.has(index)) tabPages.set(index, createPage(settings.tabs[index]!.path, query))
  root.value = index
}

/** Closes a page that isn't one, wherever it lies. */
function takeOut(page: OpenPage): void {
  const index = stack.indexOf(page)
  if (index < 0) return
  unlisted(page.path)
  stack.splice(index, 1)
  if (!topPage.value) showTab(0)
  settle()
}

/** Opens a page on top of the present one. A tab page is switched to. What isn't there yet says so and changes nothing. */
export function pushPage(to: string): boolean {
  const { path, query } = parseRoute(to)
  if (tabIndex(path) >= 0) return switchTab(to)
  if (!isListed(path)) return unlisted(path)
  stack.push(createPage(path, query))
  settle()
  return true
}

/** Opens a page in place of the present one. */
export function replacePage(to: string): boolean {
  const { path, query } = parseRoute(to)
  if (tabIndex(path) >= 0) return switchTab(to)
  if (!isListed(path)) return unlisted(path)
  if (!stack.length) root.value = -1
  stack.splice(-1, 1, createPage(path, query))
  settle()
  return true
}

/** Goes up whenever the pages go over to another person. */
export const turn = ref(0)

/**
 * For what goes on over a wait: the returned check throws once the pages have gone over to another person, so that nothing
 * more is sent, asked or said for the one before.
 */
export function sameTurn(): () => void {
  const mine = turn.value
  return () => {
    if (mine !== turn.value) throw new Error('Somebody else has signed in: what was under way ends here.')
  }
}

/** Begins the open pages of one kind anew, for another person: nothing that they held, showed or had begun is left. */
export function renewPages(areMeant: (path: string) => boolean): void {
  if (![...tabPages.values(), ...stack].some(({ path }) => areMeant(path))) return
  turn.value++
  const renewed = (page: OpenPage) => (areMeant(page.path) ? createPage(page.path, { ...page.query }) : page)
  for (const [index, page] of tabPages) tabPages.set(index, renewed(page))
  stack.splice(0, stack.length, ...stack.map(renewed))
  settle()
}

/** Path of the page on which this one lies. */
export const pageBeneath = ({ id }: Page): string | undefined => stack[stack.findIndex((page) => page.id === id) - 1]?.path

/** Shows a tab page and closes the pages that lie on the tabs. */
export function switchTab(to: string): boolean {
  const index = tabIndex(parseRoute(to).path)
  if (index < 0) return unlisted(to)
  stack.splice(0)
  showTab(index)
  settle()
  return true
}

/** Number of open pages: those that "back" can close, and the one beneath them. */
export const pageCount = (): number => stack.length + (root.value >= 0 ? 1 : 0)

/** Closes the topmost pages, down to the first one. In place of the only one the home tab comes. */
export function goBack(steps = 1): void {
  const beneath = pageCount() - 1
  if (!beneath) {
    if (stack.length) switchTab(settings.tabs[0]!.path)
    return
  }
  stack.splice(-Math.min(steps, beneath))
  settle()
}

export function setTabBadge(index: number, text: string): void {
  if (text) badges[index] = text
  else delete badges[index]
}

function unlisted(path: string): false {
  toast('该功能暂未开放')
  if (import.meta.env.DEV) console.warn(`No page stands at "${path}".`)
  return false
}

/** What the browser's history keeps of the stack, to bring it back after a reload. */
export interface Snapshot {
  root: number
  pages: { id: string; route: string }[]
}

/** Only pages of ours give such a page what it shows: no link does. */
export const isClosedToLinks = (to: string): boolean => settings.privateQuery[parseRoute(to).path] === true

/** The page's address as others may see it. */
export function visibleRoute(page: OpenPage): string {
  if (page.tab >= 0) return `/${page.path}`
  const hidden = settings.privateQuery[page.path] ?? []
  if (hidden === true) return `/${page.path}`
  return route(`/${page.path}`, Object.fromEntries(Object.entries(page.query).filter(([name]) => !hidden.includes(name))))
}

export const takeSnapshot = (): Snapshot => ({
  root: root.value,
  pages: stack.map((page) => ({ id: page.id, route: visibleRoute(page) })),
})

/** Makes the stack what the snapshot says; pages that are still open keep their state. */
export function restoreSnapshot(snapshot: Snapshot): void {
  const open = new Map(stack.map((page) => [page.id, page]))
  const pages = snapshot.pages.flatMap(({ id, route: to }) => {
    const { path, query } = parseRoute(to)
    return isListed(path) ? [open.get(id) ?? createPage(path, query, id)] : []
  })
  stack.splice(0, stack.length, ...pages)
  root.value = -1
  if (snapshot.root >= 0 || !pages.length) showTab(Math.max(0, snapshot.root))
  settle()
}

export function configurePages({ tabs, privateQuery, ...files }: PageSettings & PageFiles): void {
  Object.assign(settings, { tabs, privateQuery })
  configureFiles(files)
}

/** Opens the page that the address names, or the home tab. */
export function openFirstPage(to: string): void {
  const { path, query } = parseRoute(to)
  const tab = tabIndex(path)
  if (tab >= 0) showTab(tab, query)
  else if (path && isListed(path)) stack.push(createPage(path, query))
  else showTab(0)
  settle()
}
