import type { Component, Ref } from 'vue'

/** Query values always arrive as text. */
export type Query = Record<string, string>

interface TitleButton {
  /** What a screen reader says, and what a test asks for. */
  label: string
  text?: string
  /** Glyph name of the icon font, without its prefix. */
  glyph?: string
  side?: 'left' | 'right'
  fontSize?: string
  width?: string
  color?: string
  background?: string
  /** Red dot at the button's corner. */
  dot?: boolean
}

interface TitleSearch {
  placeholder?: string
  placeholderColor?: string
  background?: string
  /** A tap tells the page; nothing can be typed. */
  disabled?: boolean
  autofocus?: boolean
}

/** How a page wants its window. What it leaves out takes the window defaults. */
export interface PageWindow {
  title?: string
  /** What browsers call the page, where its bar says something more general. */
  name?: string
  /** `none`: the page draws its own top. `transparent`: over the page's top, taking its colour as the page scrolls. */
  titleBar?: 'solid' | 'none' | 'transparent'
  titleBackground?: string
  titleColor?: string
  background?: string
  /** Distance in px from the end at which `onReachBottom` runs. */
  reachBottom?: number
  pullDown?: boolean | { color?: string; captions?: boolean }
  openFrom?: 'side' | 'bottom'
  buttons?: TitleButton[]
  search?: TitleSearch
}

export interface PageHooks {
  show: () => void
  hide: () => void
  pullDown: () => void | Promise<unknown>
  reachBottom: () => void
  scroll: (top: number) => void
  titleButton: (index: number) => void
  searchTap: () => void
  searchInput: (text: string) => void
  searchConfirm: (text: string) => void
}

/** One open page, as its own components see it through `usePage()`. */
export interface Page {
  readonly id: string
  readonly path: string
  readonly query: Query
  /** Changes what the page stands for: its address, and what it finds after a reload. */
  setQuery(values: Query): void
  /** Reactive: a page may change its title, a button's dot or the search placeholder while it is open. */
  readonly window: PageWindow
  /** True while the page is the one in front. */
  readonly shown: Ref<boolean>
  scrollTo(top: number, animated?: boolean): void
  /** True while the page is seen and its end is not further away than its reach-bottom distance. */
  isNearEnd(): boolean
}

export type PageLoader = () => Promise<{ default: Component }>

declare module 'vue' {
  interface ComponentCustomOptions {
    /** Window settings of a page, declared with `defineOptions({ window: … })`. */
    window?: PageWindow
  }
}
