export { default as PageLink } from './PageLink.vue'
export { default as PageStack } from './PageStack.vue'
export * from './hooks'
export { isFirstPage, isListed, listPages, preparePage } from './files'
export { startHistory } from './history'
export { hasOverlay, openOverlay, useOverlay } from './overlays'
export { decodeOnce, parseRoute, route } from './route'
export {
  configurePages, firstPageDrawn, goBack, isClosedToLinks, onStackChange, pageBefore, pageBeneath, pageCount, pushPage, renewPages,
  replacePage, sameTurn, setTabBadge, showAgain, switchTab, topPage,
} from './stack'
export type { Page, Query } from './types'
