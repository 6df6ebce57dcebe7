/*
 * Checks what becomes of a page pushed while the list of other pages is still awaited: it stays,
 * is taken out with a toast, or, if already left, ends silently.
 */
import { beforeEach, expect, test } from 'vitest'
import { shownToast } from '../dialogs/notes'
import { configurePages, goBack, pushPage, topPage } from './stack'
import { openOnly } from './testPage'

const file = () => Promise.resolve({ default: {} })
let listArrives: () => void

beforeEach(() => {
  const arrived = new Promise<void>((resolve) => (listArrives = resolve))
  configurePages({
    pages: { 'pages/index': file },
    // Stays pending until a test calls `listArrives`, so a page can be opened before the list is
    // known.
    otherPages: () => arrived.then(() => ({ 'pages/later': file })),
    tabs: [{ path: 'pages/index', text: '', icon: '', selectedIcon: '' }],
    privateQuery: {},
  })
  openOnly('/pages/index')
  shownToast.value = undefined
})

test.each([
  ['that exists', '/pages/later', 'pages/later', undefined],
  ['that does not', '/pages/constructor', 'pages/index', '该功能暂未开放'],
])('a page %s, opened before all pages are known', async (_, to, front, said) => {
  pushPage(to)
  const loaded = topPage.value!.load()
  listArrives()
  await loaded
  expect(topPage.value?.path).toBe(front)
  expect(shownToast.value?.text).toBe(said)
})

// `goBack` has already taken the page off the stack, so `takeOut` finds no index and returns
// before its toast.
test('a page without a file that was left before that is known says nothing', async () => {
  pushPage('/pages/constructor')
  const loaded = topPage.value!.load()
  goBack()
  listArrives()
  await loaded
  expect(topPage.value?.path).toBe('pages/index')
  expect(shownToast.value).toBeUndefined()
})
