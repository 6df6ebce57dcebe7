export { default as PageLink } from './PageLink.vue'
export { default as PageStack } from './PageStack.vue'
export * from './hooks'
export { startHistory } from './history'
export { openOverlay, useOverlay } from './overlays'
export { decodeOnce, parseRoute, route } from './route'
export {
  configurePages, firstPageDrawn, goBack, isFirstPage, listPages, onStackChange, pageBefore, pageCount,
  preparePage, pushPage, relaunchPage, replacePage, setTabBadge, showAgain, switchTab, topPage,
} from './stack'
export type { Page, PageWindow, Query, TitleButton } from './types'
