import { nextTick, ref, watch } from 'vue'
import { overlays } from './overlays'
import {
  onStackChange, openFirstPage, openStack, restoreSnapshot, rootTab, tabItems, takeSnapshot, visibleRoute,
  type Snapshot,
} from './stack'

/**
 * The browser's history follows the stack of pages: entry 0 is the tab page, each further entry one page
 * or one open dialog. The code below compares what should stand there with what does and walks the difference,
 * so that any mixture of back, push and replace within one event ends in the right history.
 */

interface Mark {
  index: number
  chain: string[]
  snapshot: Snapshot
}

let base = ''
let chain: string[] = []
let position = -1
let walking = false
let arrived: (() => void) | undefined

/** True while the stack takes a step that the browser has shown already, as Safari does for a swipe from the edge. */
export const isShownByBrowser = ref(false)

const markOf = (state: unknown): Mark | undefined => (state as { arbena?: Mark } | null)?.arbena

function wantedChain(): string[] {
  return [
    `tab-${Math.max(0, rootTab.value)}`,
    ...openStack.map((page) => page.id),
    ...overlays.map((overlay) => overlay.id),
  ]
}

/** Address and state for the entry at `index`, when the whole wanted chain is `wanted`. */
function entryAt(index: number, wanted: string[]): [{ arbena: Mark }, string] {
  const now = takeSnapshot()
  const pages = now.pages.slice(0, index)
  const root = index === 0 ? Math.max(0, now.root) : now.root
  const page = index === 0 ? undefined : openStack[Math.min(index, openStack.length) - 1]
  const address = page ? visibleRoute(page) : `/${tabItems.value[Math.max(0, now.root)]!.path}`
  return [{ arbena: { index, chain: wanted.slice(0, index + 1), snapshot: { root, pages } } }, base + address]
}

/** Browsers with this interface tell our own entries from the steps that people made inside an outside page's frame. */
interface Entries {
  currentEntry: { index: number }
  entries(): { key: string; sameDocument: boolean }[]
  traverseTo(key: string): { committed: Promise<unknown>; finished: Promise<unknown> }
}

const { navigation } = window as { navigation?: Entries }

/**
 * How far back a walk of so many steps can go. Browsers keep only so many entries, and forget some in the middle too:
 * what then stands in their place belongs to an earlier visit, which a walk would open again.
 */
function reach(steps: number): number {
  if (!navigation) return steps
  const at = navigation.currentEntry.index
  while (steps < 0 && !navigation.entries()[at + steps]?.sameDocument) steps++
  return steps
}

function walk(steps: number): void {
  const entry = navigation?.entries()[navigation.currentEntry.index + steps]
  if (!navigation || !entry) return history.go(steps)
  const { committed, finished } = navigation.traverseTo(entry.key)
  // A walk that another one overtakes is no fault.
  void Promise.allSettled([committed, finished])
}

function go(steps: number): Promise<void> {
  return new Promise((resolve) => {
    const timer = setTimeout(end, 1000)
    function end() {
      clearTimeout(timer)
      arrived = undefined
      resolve()
    }
    arrived = end
    walk(steps)
  })
}

async function follow(): Promise<void> {
  if (walking) return
  walking = true
  // Changes of one event are taken together.
  await Promise.resolve()
  for (;;) {
    const wanted = wantedChain()
    let same = 0
    while (same < wanted.length && wanted[same] === chain[same]) same++
    if (same === wanted.length && position === same - 1) {
      // The page in front may have another query by now.
      const [state, address] = entryAt(position, wanted)
      if (location.pathname + location.search !== address) history.replaceState(state, '', address)
      break
    }
    const target = Math.min(same, wanted.length - 1)
    if (target < position) {
      const before = position
      const steps = reach(target - position)
      if (steps) {
        await go(steps)
        position = markOf(history.state)?.index ?? target
        chain = chain.slice(0, position + 1)
      }
      if (position < before) continue
      // What should stand there is gone: the present entry takes its place.
      const [state, address] = entryAt(target, wanted)
      history.replaceState(state, '', address)
      position = target
      chain = wanted.slice(0, target + 1)
      continue
    }
    const [state, address] = entryAt(same, wanted)
    if (same <= position || position < 0) {
      history.replaceState(state, '', address)
      position = same
    } else {
      history.pushState(state, '', address)
      position++
    }
    chain = wanted.slice(0, same + 1)
  }
  walking = false
}

function onPopState(event: PopStateEvent): void {
  if (arrived) return arrived()
  const mark = markOf(event.state)
  if (!mark) return
  const backwards = mark.index < position
  position = mark.index
  chain = mark.chain
  if (backwards && overlays.length) {
    overlays.at(-1)!.close()
  } else {
    isShownByBrowser.value = event.hasUAVisualTransition
    restoreSnapshot(mark.snapshot)
    void nextTick(() => (isShownByBrowser.value = false))
  }
  void follow()
}

/** `root` is the path below which the pages are served, such as "/m". */
export function startHistory(root: string): void {
  base = root
  history.scrollRestoration = 'manual'
  addEventListener('popstate', onPopState)
  addEventListener('keydown', (event) => {
    if (event.key === 'Escape' && !event.isComposing) overlays.at(-1)?.close()
  })
  const mark = markOf(history.state)
  if (mark) {
    position = mark.index
    chain = mark.chain
    restoreSnapshot(mark.snapshot)
  } else {
    const address = location.pathname + location.search
    openFirstPage(address.startsWith(`${base}/`) ? address.slice(base.length) : '/')
  }
  onStackChange(() => void follow())
  watch(() => overlays.length, () => void follow(), { flush: 'sync' })
  void follow()
}
