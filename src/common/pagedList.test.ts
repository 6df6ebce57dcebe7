/*
 * Drives `usePagedList` on a test page with replies that are resolved by hand, so a test chooses
 * which request is answered, when, and with what. Requests land in `asked` in the order of asking,
 * whatever the order of the answers. A test answers or refuses one, awaits that, and then looks at
 * the rows and flags of the list. User actions reach the list as events of the page or its pane,
 * or as direct calls of its methods.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { onTestPage, settled } from '@/platform/pages/testPage'
import type { Reply } from './app'
import { usePagedList } from './pagedList'

interface Row {
  id: number
}
interface Ask {
  page: number
  filter: string
  answer: (ids: number[], hasmore?: boolean) => Promise<void>
  refuse: () => Promise<void>
}

const envelope = { page_total: 0, body: {} }

/** A list whose replies the test gives by hand, in any order. */
function listByHand(options: { screen?: number; key?: boolean; pane?: HTMLElement } = {}) {
  const asked: Ask[] = []
  const { page, app, result: list } = onTestPage(() =>
    usePagedList(
      (number, filter: string) =>
        new Promise<Reply<{ rows: Row[] }>>((resolve) => {
          asked.push({
            page: number,
            filter,
            answer(ids, hasmore = true) {
              resolve({ ...envelope, ok: true, outcome: 'done', error: '', lost: false, hasmore, datas: { rows: ids.map((id) => ({ id })) } })
              return settled()
            },
            refuse() {
              resolve({ ...envelope, ok: false, outcome: 'refused', error: '系统繁忙', lost: false, hasmore: false, datas: {} })
              return settled()
            },
          })
        }),
      { rows: (datas) => datas.rows, key: options.key ? (row) => row.id : undefined, filter: 'all', pane: options.pane && (() => options.pane) },
    ),
  )
  // With no `screen` this compares with 0 and is never true, so the page itself brings no further
  // rows. With `screen: 5` a list of 4 rows still counts as near its end.
  page.isNearEnd = () => list.items.length < (options.screen ?? 0)
  return { asked, list, page, app, ids: () => list.items.map((row) => row.id) }
}

afterEach(() => vi.restoreAllMocks())

test('pages follow each other, one at a time, until the back end has no more', async () => {
  const { asked, list, page, ids } = listByHand()
  // The footer goes 3, 1, 0, 2 in this test: nothing asked yet, a request under way, more to come,
  // and the end.
  expect([asked.length, list.footer, list.empty]).toEqual([0, 3, false])
  void list.restart()
  expect(list.footer).toBe(1)
  await asked[0]!.answer([1, 2])
  expect([list.footer, ids()]).toEqual([0, [1, 2]])

  page.tell('reachBottom')
  page.tell('reachBottom')
  expect(asked.map((ask) => ask.page)).toEqual([1, 2])
  await asked[1]!.answer([3], false)
  expect([list.footer, ids()]).toEqual([2, [1, 2, 3]])
  page.tell('reachBottom')
  expect(asked).toHaveLength(2)
})

test('after quick changes of the filter only the last one counts', async () => {
  const { asked, list, ids } = listByHand()
  void list.restart('paid')
  void list.restart('sent')
  await asked[1]!.answer([7])
  // The reply for 'paid' arrives last but belongs to an overtaken request, so its rows may not
  // touch the list.
  await asked[0]!.answer([1, 2])
  expect([ids(), list.filter, list.loading]).toEqual([[7], 'sent', false])

  void list.next()
  void list.restart('done')
  expect(ids()).toEqual([])
  // This answers the `next` that `restart` has overtaken. Loading stays true and empty stays
  // false, since the request for 'done' is still open.
  await asked[2]!.answer([8])
  expect([ids(), list.loading, list.empty]).toEqual([[], true, false])
  await asked[3]!.answer([], false)
  expect([ids(), list.empty]).toEqual([[], true])
})

test('a failed page leaves the rows and is asked for again when the user scrolls', async () => {
  const { asked, list, page, ids } = listByHand()
  void list.restart()
  await asked[0]!.answer([1, 2])
  page.tell('reachBottom')
  await asked[1]!.refuse()
  expect([list.footer, list.failed, ids()]).toEqual([0, true, [1, 2]])
  // Reaching the bottom again without scrolling asks nothing, or a refusing back end would be
  // asked over and over. A scroll in between allows another try, for the same page 2.
  page.tell('reachBottom')
  expect(asked).toHaveLength(2)
  page.tell('scroll', 40)
  page.tell('reachBottom')
  expect(asked[2]!.page).toBe(2)
  await asked[2]!.answer([3], false)
  expect([ids(), list.failed]).toEqual([[1, 2, 3], false])
})

test('a failed first page is neither empty nor lost; a failed refresh keeps what was there', async () => {
  const { asked, list, page, ids } = listByHand()
  void list.restart()
  await asked[0]!.refuse()
  expect([list.empty, list.failed]).toEqual([false, true])
  void list.next()
  await asked[1]!.answer([1], false)

  const pulled = Promise.all(page.tell('pullDown'))
  expect(ids()).toEqual([1])
  await asked[2]!.refuse()
  await pulled
  expect([ids(), list.failed, list.footer]).toEqual([[1], false, 3])
  // The list had ended before the refresh, and a failed refresh leaves that so: nothing more is
  // asked.
  void list.next()
  expect(asked).toHaveLength(3)
})

test('rows of the old filter stay until those of the new one come, and go when they fail to', async () => {
  const { asked, list, ids } = listByHand()
  void list.restart()
  await asked[0]!.answer([1, 2])
  void list.refresh('cheap')
  expect([ids(), list.outdated]).toEqual([[1, 2], true])
  await asked[1]!.answer([3])
  expect([ids(), list.outdated]).toEqual([[3], false])

  void list.refresh('dear')
  await asked[2]!.refuse()
  // Row 3 belongs to 'cheap' and would be wrong under 'dear', so it goes, and the next try starts
  // at page 1 with the new filter.
  expect([ids(), list.failed, list.outdated]).toEqual([[], true, false])
  void list.next()
  expect([asked[3]!.page, asked[3]!.filter]).toEqual([1, 'dear'])
})

test('a filter that was overtaken by another leaves the list where it is', async () => {
  const { asked, list, page, ids } = listByHand()
  void list.restart()
  await asked[0]!.answer([1, 2])
  void list.refresh('cheap')
  void list.refresh('dear')
  await asked[2]!.answer([9])
  // Set up after the winning reply, so that only a scroll caused by the overtaken one would be
  // counted.
  const scrolls = vi.spyOn(page, 'scrollTo')
  await asked[1]!.answer([3])
  expect([ids(), scrolls.mock.calls]).toEqual([[9], []])
})

test('a first page that does not fill the screen brings the next', async () => {
  const { asked, list, ids } = listByHand({ screen: 5 })
  void list.restart()
  await asked[0]!.answer([1, 2])
  await asked[1]!.answer([3, 4])
  await asked[2]!.answer([5, 6])
  expect([asked.length, ids()]).toEqual([3, [1, 2, 3, 4, 5, 6]])
})

test('a list in a pane of its own fills that pane and follows it, not the page', async () => {
  const pane = document.createElement('div')
  let scrollHeight = 0
  Object.defineProperties(pane, { clientHeight: { value: 500 }, scrollHeight: { get: () => scrollHeight } })
  const { asked, list, page } = listByHand({ pane })
  void list.restart()
  // 400 is less than the pane's 500, so the second page is asked for at once; at 900 the pane is
  // full.
  scrollHeight = 400
  await asked[0]!.answer([1])
  scrollHeight = 900
  await asked[1]!.answer([2])
  page.tell('reachBottom')
  pane.dispatchEvent(new Event('scroll'))
  expect(asked).toHaveLength(2)
  // At scrollTop 0 there were 900 - 0 - 500 = 400 pixels left below; now there are 900 - 380 - 500
  // = 20, which is near enough for page 3.
  pane.scrollTop = 380
  pane.dispatchEvent(new Event('scroll'))
  expect(asked.map((ask) => ask.page)).toEqual([1, 2, 3])
})

test('a page without rows ends the list even when more is promised', async () => {
  const { asked, list } = listByHand({ screen: 5 })
  void list.restart()
  await asked[0]!.answer([])
  expect([asked.length, list.empty]).toEqual([1, true])
})

// The back end counts pages of three over what is left. Without row 2 its page 2 is 5, 6, 7, so
// that page is read again and 5 and 6 must not appear twice; without rows 1 to 4 its page 1 is 5,
// 6, 7.
test.each([
  { removes: [2], asks: 2, answer: [5, 6, 7] },
  { removes: [1, 2, 3, 4], asks: 1, answer: [5, 6, 7] },
])('removing $removes neither skips nor repeats a row', async ({ removes, asks, answer }) => {
  const { asked, list, ids } = listByHand()
  void list.restart()
  await asked[0]!.answer([1, 2, 3])
  void list.next()
  await asked[1]!.answer([4, 5, 6])
  for (const id of removes) list.remove(list.items.find((row) => row.id === id)!)
  void list.next()
  expect(asked[2]!.page).toBe(asks)
  await asked[2]!.answer(answer)
  expect(ids()).toEqual([1, 2, 3, 4, 5, 6, 7].filter((id) => !removes.includes(id)))
})

test('a reply from before a removal is asked for again', async () => {
  const { asked, list, ids } = listByHand()
  void list.restart()
  await asked[0]!.answer([1, 2, 3])
  void list.next()
  // With row 1 gone the two rows left fill no page, and row 4 moves up to page 1. Taking the old
  // page 2 could leave rows out of step with the page borders, so page 1 is read again.
  list.remove(list.items[0]!)
  await asked[1]!.answer([4, 5, 6])
  expect(asked[2]!.page).toBe(1)
  await asked[2]!.answer([2, 3, 4])
  expect(ids()).toEqual([2, 3, 4])
})

test('rows that were pushed down by new ones are not shown twice', async () => {
  const { asked, list, ids } = listByHand({ key: true })
  void list.restart()
  await asked[0]!.answer([3, 2])
  void list.next()
  // Row 2 comes again at the head of page 2, as it would after a new row was put on top; its key
  // keeps it from showing twice.
  await asked[1]!.answer([2, 1], false)
  expect(ids()).toEqual([3, 2, 1])
})

test('nothing happens once the page has closed', async () => {
  const { asked, list, app, ids } = listByHand()
  void list.restart()
  app.unmount()
  await asked[0]!.answer([1])
  expect(ids()).toEqual([])
})

test('a renewed list keeps its pages, and its rows until all the new ones are there', async () => {
  const { asked, list, ids } = listByHand()
  void list.restart()
  await asked[0]!.answer([1, 2])
  void list.next()
  await asked[1]!.answer([3, 4])
  void list.renew()
  // Both at once; the second answers first.
  await asked[3]!.answer([2, 3])
  expect(ids()).toEqual([1, 2, 3, 4])
  await asked[2]!.answer([5, 1])
  // The replies are joined by page number, not by arrival: 5, 1 and then 2, 3.
  expect([ids(), list.loading]).toEqual([[5, 1, 2, 3], false])
  void list.next()
  expect(asked[4]!.page).toBe(3)
  await asked[4]!.answer([4], false)

  void list.renew()
  await asked[5]!.answer([5, 1])
  await asked[6]!.refuse()
  await asked[7]!.answer([4], false)
  expect([ids(), list.failed, list.loading]).toEqual([[5, 1, 2, 3, 4], false, false])

  // What came of pages beyond a new end counts no more.
  void list.renew()
  // Page 3 is refused, but page 2 then turns out to be the last, so the refusal doesn't undo the
  // renewal.
  await asked[10]!.refuse()
  await asked[9]!.answer([2], false)
  await asked[8]!.answer([5, 1])
  expect([ids(), list.footer]).toEqual([[5, 1, 2], 2])
})

test('no rows for one filter say nothing about the next one, whose page fails', async () => {
  const { asked, list } = listByHand()
  void list.restart()
  await asked[0]!.answer([], false)
  expect(list.empty).toBe(true)
  // The empty answer was for 'all'; under 'other' nothing is known until a page arrives.
  void list.refresh('other')
  await asked[1]!.refuse()
  expect([list.empty, list.failed, list.refusal]).toEqual([false, true, '系统繁忙'])
})
