/*
 * Checks that a named request isn't sent twice by mistake: when it is tapped again, wanted in a
 * second tab, left without a reply or cut off by a reload. A test builds a plan with `refund`,
 * hands it to `deed`, `attempt` or `follow`, and looks at the reply and at whether `send` was
 * called. The clock is fake, so whatever waits for a timer moves only when the test advances it;
 * that is why a deed and the advance are often awaited together. `held` and localStorage outlive a
 * module reload, as they are what tabs share.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { buyerSession, foundDone, type Reply } from './app'
import { attempt, deed, phaseOf, placeOf, recordOf, type Deed } from './deed'

const lost = { ok: false, outcome: 'unknown', datas: undefined, error: '', lost: true, hasmore: false, page_total: 0, body: undefined } as Reply
const refused = { ...lost, outcome: 'refused', error: '库存不足', lost: false } as Reply

/** Tabs of one browser take turns by its locks. */
const held = new Map<string, Promise<unknown>>()
/**
 * A job begins when the one before it under the same name has settled. The stored promise swallows
 * a failure, so that a rejected job doesn't block the next, while the caller still gets the
 * rejection from `turn`.
 */
const locks = {
  request(name: string, job: () => Promise<unknown>) {
    const turn = (held.get(name) ?? Promise.resolve()).then(job)
    held.set(name, turn.catch(() => {}))
    return turn
  },
}

/** A new run of the client: what it had in mind is gone, what it stored isn't. */
async function anotherTab(): Promise<typeof import('./deed')> {
  vi.resetModules()
  return import('./deed')
}

let order = 0
/**
 * Two calls within one test give plans of the same name but with separate `send` mocks, which
 * shows whose request went out.
 */
const refund = (more: Partial<Deed> = {}) => ({
  name: `refund of order ${order}, line 3`,
  send: vi.fn(async (): Promise<Reply> => foundDone),
  ...more,
})

beforeEach(() => {
  localStorage.clear()
  held.clear()
  // The imported module isn't loaded anew between tests, so a new name keeps a deed that an
  // earlier test left unfinished from meeting this one.
  order++
  vi.stubGlobal('navigator', { locks, userAgent: '', maxTouchPoints: 0 })
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('who taps again while it is under way hears the end of the very same request', async () => {
  let answer!: (reply: Reply) => void
  const plan = refund({ send: vi.fn(() => new Promise<Reply>((resolve) => (answer = resolve))) })
  const first = deed(plan)
  // Its own `send` would succeed at once; getting `refused` as well proves that it joined the
  // first request.
  const second = deed(refund())
  await vi.advanceTimersByTimeAsync(0)
  expect(phaseOf(plan)).toBe('sending')
  answer(refused)
  expect([await first, await second]).toEqual([refused, refused])
  await vi.advanceTimersByTimeAsync(1000)
  // A refusal is a known end, so neither a phase nor a record stays behind.
  expect([phaseOf(plan), recordOf(plan)]).toEqual([undefined, undefined])
})

test('what is wanted again in the very moment of its end is done again', async () => {
  const first = refund()
  const second = refund()
  // The second deed begins in the callback of the first one's end, before any timer can run, and
  // still must not be taken for a tap during the first.
  await Promise.all([deed(first).then(() => deed(second)), vi.advanceTimersByTimeAsync(1000)])
  expect(second.send).toHaveBeenCalledOnce()
})

test('a second tab waits for the first, and sends nothing when that was done', async () => {
  let answer!: (reply: Reply) => void
  const first = deed(refund({ send: () => new Promise<Reply>((resolve) => (answer = resolve)) }))
  await vi.advanceTimersByTimeAsync(0)
  const other = await anotherTab()
  const plan = refund()
  const second = other.attempt(plan)
  await vi.advanceTimersByTimeAsync(5000)
  answer(foundDone)
  await vi.advanceTimersByTimeAsync(1000)
  expect((await first).ok).toBe(true)
  // `isNew: false` tells that the success is that of the other tab's request, not of one sent
  // here.
  expect(await second).toMatchObject({ reply: { ok: true }, isNew: false })
  expect(plan.send).not.toHaveBeenCalled()

  // Whoever begins after that wants it again.
  const again = other.attempt(plan)
  await vi.advanceTimersByTimeAsync(1000)
  expect(await again).toMatchObject({ isNew: true })
})

// Columns: what the look-ups answer in turn, the outcome, and the milliseconds before which
// nothing may be decided. True ends the search early, here at the second look; false counts as a
// refusal only after 20 seconds, and undefined leaves the outcome unknown.
test.each([
  ['is there', [false, true], 'done', 3000],
  ['never arrives', [false, false, false, false, false, false, false, false, false], 'refused', 20_000],
  ["can't be looked up", Array<undefined>(9).fill(undefined), 'unknown', 20_000],
])('after a lost reply, when the record %s', async (_, answers, outcome, after) => {
  const isThere = vi.fn(async () => answers.shift())
  const ending = vi.fn()
  void deed(refund({ send: async () => lost, isThere })).then(({ outcome }) => ending(outcome))
  await vi.advanceTimersByTimeAsync(after - 1)
  // A request may still be travelling: its absence says nothing yet.
  expect(ending).not.toHaveBeenCalled()
  // Together with the step before, this reaches `after` + 1000 ms: for the first row the end must
  // fall after 2999 ms and by 4000 ms.
  await vi.advanceTimersByTimeAsync(1001)
  expect(ending).toHaveBeenCalledWith(outcome)
})

test('after a reload the end is found out by what was noted before the sending', async () => {
  void deed(refund({ mark: async () => ({ ...foundDone, datas: ['old'] }), send: () => new Promise<Reply>(() => {}) }))
  await vi.advanceTimersByTimeAsync(0)
  // A reload releases the locks of the page. Without this the new run would queue for good behind
  // a `send` that never settles.
  held.clear()
  const reloaded = await anotherTab()
  // Gets the `datas` of the reply to `mark`, which the new run can know only from what was stored
  // before the sending.
  const isThere = vi.fn(async (mark: unknown) => (mark as string[]).includes('old'))
  const plan = refund({ isThere })
  const found = reloaded.follow(plan)
  await vi.advanceTimersByTimeAsync(1000)
  expect(await found).toMatchObject({ reply: { ok: true }, isNew: false })
  expect(plan.send).not.toHaveBeenCalled()
})

test('what can never be looked up is sent again only by who has been asked', async () => {
  const first = deed(refund({ send: async () => lost }))
  await vi.advanceTimersByTimeAsync(1000)
  expect((await first).outcome).toBe('unknown')
  const plan = refund()
  const second = attempt(plan)
  await vi.advanceTimersByTimeAsync(1000)
  // Without `isThere` there is nothing to ask, so the unknown end is handed back and nothing is
  // sent until `isAsked` is given.
  expect(await second).toMatchObject({ reply: { outcome: 'unknown' }, isNew: false })
  expect(plan.send).not.toHaveBeenCalled()
  const third = attempt(plan, { isAsked: true })
  await vi.advanceTimersByTimeAsync(1000)
  expect(await third).toMatchObject({ reply: { ok: true }, isNew: true })
})

test("another member's deed of the same name is another one", async () => {
  await Promise.all([deed(refund({ send: async () => lost })), vi.advanceTimersByTimeAsync(1000)])
  const plan = refund({ session: { ...buyerSession, user: () => 'wang' } })
  const [reply] = await Promise.all([deed(plan), vi.advanceTimersByTimeAsync(1000)])
  expect(reply.ok).toBe(true)
})

test.each<[string, () => Promise<Reply>]>([
  ['refused', async () => refused],
  ['lost', async () => lost],
  ['never answered', () => new Promise(() => {})],
])('it is sent all the same when the question before it is %s; lost as well, nobody guesses how it ended', async (_, mark) => {
  const isThere = vi.fn(async () => false)
  const plan = refund({ mark, isThere, send: vi.fn(async () => lost) })
  // Three seconds are enough even for the row in which `mark` never settles: the wait for it is
  // limited.
  const [reply] = await Promise.all([deed(plan), vi.advanceTimersByTimeAsync(3000)])
  expect(plan.send).toHaveBeenCalledOnce()
  expect(reply.outcome).toBe('unknown')
  // Without a mark from before the sending, a record found now could be an older one, so it isn't
  // looked up.
  expect(isThere).not.toHaveBeenCalled()
  const [again] = await Promise.all([attempt(plan), vi.advanceTimersByTimeAsync(1000)])
  expect(again).toMatchObject({ reply: { outcome: 'unknown' }, isNew: false })
  expect(plan.send).toHaveBeenCalledOnce()
})

test('only an ended session keeps it from being sent', async () => {
  const plan = refund({ mark: async () => ({ ...refused, outcome: 'signedOut' }) as Reply })
  const [reply] = await Promise.all([deed(plan), vi.advanceTimersByTimeAsync(1000)])
  expect(reply.outcome).toBe('signedOut')
  expect(plan.send).not.toHaveBeenCalled()
})

test.each([
  ['another tab is at the same', 0],
  ['it is asked what is there already', 1],
])('who signs in while %s has nothing sent in her name', async (_, marks) => {
  buyerSession.start({ key: 'his', username: 'Li' })
  const signsIn = () => void buyerSession.start({ key: 'her', username: 'Wang' })
  let free = () => {}
  // Holds the lock under the deed's own place, so that the deed has to wait until `free` is
  // called. In the other row `free` does nothing.
  if (!marks) void locks.request(placeOf(refund()), () => new Promise<void>((resolve) => (free = resolve)))
  const plan = refund({ mark: marks ? async () => (signsIn(), foundDone) : undefined })
  // The deed has to reject here: a reply, even a refused one, would not turn into 'over'.
  const end = deed(plan).catch(() => 'over')
  await vi.advanceTimersByTimeAsync(0)
  if (!marks) signsIn()
  free()
  await vi.advanceTimersByTimeAsync(1000)
  expect(await end).toBe('over')
  expect(plan.send).not.toHaveBeenCalled()
  expect(recordOf(plan)).toBeUndefined()
})

test("what another member's back end doesn't show is not missing", async () => {
  let name = 'wang'
  const session = { ...buyerSession, user: () => name }
  const isThere = async () => name === 'wang'
  // The member changes while the request is under way, and its reply is lost. From then on
  // `isThere` answers false, but for zhao and not for wang, who sent it.
  const plan = refund({ session, isThere, send: async () => ((name = 'zhao'), lost) })
  // Well past the 20 seconds after which an absent record otherwise means refused; here it has to
  // stay unknown.
  const [reply] = await Promise.all([deed(plan), vi.advanceTimersByTimeAsync(30_000)])
  expect(reply.outcome).toBe('unknown')
  name = 'wang'
  const again = refund({ session, isThere })
  const [end] = await Promise.all([attempt(again), vi.advanceTimersByTimeAsync(1000)])
  // With wang back the look-up counts again: it finds the record, and the deed is done without a
  // second sending.
  expect(end).toMatchObject({ reply: { ok: true }, isNew: false })
  expect(again.send).not.toHaveBeenCalled()
})
