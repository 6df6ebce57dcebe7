import { inject, onBeforeMount, onBeforeUnmount, type InjectionKey } from 'vue'
import type { OpenPage } from './stack'
import type { Page, PageHooks, Query } from './types'

export const pageKey: InjectionKey<OpenPage> = Symbol('page')

function ownPage(): OpenPage {
  const page = inject(pageKey, null)
  if (!page) throw new Error('Page functions work only in components that stand on a page.')
  return page
}

/** The page on which this component stands. */
export const usePage = (): Page => ownPage()

/** Runs once with the page's query, before the page is drawn. */
export function onLoad(handler: (query: Query) => void): void {
  const page = ownPage()
  onBeforeMount(() => handler(page.query))
}

function hook<Name extends keyof PageHooks>(name: Name) {
  return (handler: PageHooks[Name]): void => {
    const page = ownPage()
    onBeforeUnmount(page.listen(name, handler))
  }
}

/** Runs when the page is drawn first and each time it comes to the front again. */
export const onShow = hook('show')
export const onHide = hook('hide')
/** The indicator stays until the returned promise has ended. */
export const onPullDown = hook('pullDown')
export const onReachBottom = hook('reachBottom')
export const onPageScroll = hook('scroll')
export const onTitleButton = hook('titleButton')
export const onSearchTap = hook('searchTap')
export const onSearchInput = hook('searchInput')
export const onSearchConfirm = hook('searchConfirm')

/**
 * Delayed steps that belong to the page: they do nothing once the page is closed or covered.
 * Returns a function that starts one; that function returns its cancel.
 */
export function useLater(): (milliseconds: number, step: () => void) => () => void {
  const page = ownPage()
  const running = new Set<ReturnType<typeof setTimeout>>()
  onBeforeUnmount(() => running.forEach(clearTimeout))
  return (milliseconds, step) => {
    const timer = setTimeout(() => {
      running.delete(timer)
      if (page.shown.value) step()
    }, milliseconds)
    running.add(timer)
    return () => {
      clearTimeout(timer)
      running.delete(timer)
    }
  }
}
