import { createApp, type App } from 'vue'
import { pageKey } from './hooks'
import { configurePages, openStack, openTabs, pageIsReady, restoreSnapshot, tabItems, type OpenPage } from './stack'

/** For unit tests: closes every page, tab pages included, and opens this one. */
export function openOnly(to: string): void {
  openTabs.clear()
  const root = tabItems.value.findIndex(({ path }) => to === `/${path}`)
  restoreSnapshot({ root, pages: root < 0 ? [{ id: crypto.randomUUID(), route: to }] : [] })
}

/** For unit tests: runs `setup` on a real open page that has no frame around it. */
export function onTestPage<Result>(setup: () => Result, to = '/pages/test'): { page: OpenPage; app: App; result: Result } {
  const nothing = () => Promise.resolve({ default: {} })
  configurePages({
    pages: { 'pages/test': nothing, 'pages/other': nothing, 'pages/web/login': nothing, 'pages/index': nothing },
    tabs: [{ path: 'pages/index', text: '', icon: '', selectedIcon: '' }],
    privateQuery: {},
  })
  openOnly(to)
  const page = openStack.at(-1)!
  let result!: Result
  const app = createApp({
    setup() {
      result = setup()
      return () => null
    },
  })
  app.provide(pageKey, page)
  app.mount(document.createElement('div'))
  pageIsReady(page)
  return { page, app, result }
}

/** Ends when all has happened that waits for no timer. */
export const settled = () => new Promise<void>((resolve) => setTimeout(resolve))
