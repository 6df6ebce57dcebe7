import type { Component } from 'vue'
import { parseRoute } from './route'
import type { PageLoader } from './types'

/** Which pages there are, and how their files come. */
export interface PageFiles {
  /** Page path to the loader of its file. */
  pages: Record<string, PageLoader>
  /** Fetches the list of all other pages. */
  otherPages?: () => Promise<Record<string, PageLoader>>
}

let files: PageFiles = { pages: {} }
/** Page components whose files have arrived. */
const views = new Map<string, Component>()

export function configureFiles({ pages, otherPages }: PageFiles): void {
  files = { pages, otherPages }
  views.clear()
}

const isKnown = (path: string): boolean => Object.keys(files.pages).includes(path)
/** Until all pages are listed an address has the benefit of the doubt: a page that turns out not to exist closes again. */
export const isListed = (path: string): boolean => isKnown(path) || Boolean(files.otherPages)
/** True when the page's file can be asked for without the list of the others. */
export const isFirstPage = (to: string): boolean => ['', ...Object.keys(files.pages)].includes(parseRoute(to).path)

let listing: Promise<void> | undefined
/** Ends when every page is known. */
export function listPages(): Promise<void> {
  listing ??= (async () => {
    const others = await files.otherPages?.()
    files = { pages: { ...files.pages, ...others } }
  })().finally(() => (listing = undefined))
  return listing
}

/** The page's component, if its file is here already. */
export const viewOf = (path: string): Component | undefined => views.get(path)

export async function fetchView(path: string): Promise<Component> {
  if (!isKnown(path)) await listPages()
  if (!isKnown(path)) throw new Error(`No page stands at "${path}".`)
  const view = (await files.pages[path]!()).default
  views.set(path, view)
  return view
}

/** Fetches a page's file before the page is opened, such as while a finger is still on its link. */
export async function preparePage(to: string): Promise<void> {
  const { path } = parseRoute(to)
  // Opening the page tells if the file can't be had.
  if (isListed(path) && !viewOf(path)) await fetchView(path).catch(() => {})
}
