import { shallowReactive } from 'vue'
import { toast } from '@/platform/dialogs'
import { oneTabAtATime } from '@/platform/storage'
import { asFailure, buyerSession, foundDone, foundOther, foundUndone, sameMember, type Reply, type Session } from './app'
import { recordChanged } from './changes'
import { deedRecord, type DeedRecord } from './deedRecord'
import { soon } from './soon'

/**
 * Something that is to happen once: an order, a refund, a comment. After a lost reply the back end is asked for that very
 * record before anybody reads how it ended; nothing else proves that it is there.
 *
 *   const reply = await deed({ name: `refund of order ${id}`, send: () => …, isThere: () => … })
 *
 * Only 'unknown' means that it may have happened. Pages with a form or a button take `useDeed`. When somebody else signs in
 * nothing more is sent, and nobody hears of it: what may have happened is found out when its member comes back.
 */
export interface Deed<Data = unknown, Mark = unknown> {
  /**
   * What it does, and what for: "refund of order 12, line 3". Whatever makes a second one another deed belongs into it,
   * such as the text of a comment. Two of the same name never run at once, whatever the page or the tab.
   * Without a name it may be sent twice without harm, as "this is a favourite" may.
   */
  name?: string
  /** What is said, where its name doesn't tell: the same with another text isn't taken for it. */
  text?: string
  /** Sends it `unheard`: how it ended is told here. */
  send: () => Promise<Reply<Data>>
  /** Whether the back end shows that very record; nothing while that can't be told. Not asked when there should be a mark and is none. */
  isThere?: (mark: Mark) => Promise<boolean | undefined>
  /** Asked before it is sent, where there may be others like it: what tells it from those. It is sent without one, too. */
  mark?: () => Promise<Reply<Mark>>
  /** Asked last of all: why it isn't sent after all, such as terms that have changed since they were shown. No answer is no objection. */
  objection?: () => Promise<string | undefined>
  /** The records that it changes, for the pages that show them. */
  changes?: string | string[]
  /** The form's text: takes it out of the drafts, and gives back what puts it there again, or drops it. */
  hold?: () => (isDone: boolean) => void
  /** On whose side it is done: the buyer's when left out. */
  session?: Pick<Session, 'user' | 'turn'>
}

/** What tells deeds apart. */
export type DeedName = Pick<Deed, 'name' | 'session'>

export interface DeedEnd<Data = unknown> {
  /** Without `datas` when it was found to be done. */
  reply: Reply<Data | undefined>
  /** False when nothing was sent now: the end is that of an earlier attempt. */
  isNew: boolean
}

interface Attempt {
  /** The page that asks. */
  page?: string
  /** What has been done by that moment is known to the member: he wants it again. */
  since?: number
  /** He has been told that an earlier one may have happened, or has, and wants another. */
  isAsked?: boolean
}

/** So long a request may still be travelling: that its record isn't there yet says nothing. Browsers without locks don't know of other tabs' requests. */
export const travels = () => ('locks' in navigator ? 20_000 : 60_000)
const betweenQuestions = 3000

type Phase = 'sending' | 'confirming'
const phases = shallowReactive(new Map<string, Phase>())
const running = new Map<string, Promise<DeedEnd>>()

/** Names hold what people have typed, which is not to lie about on the phone: their hash does (FNV-1a, twice over). */
function hashOf(name: string): string {
  let [one, two] = [0x811c9dc5, 0x01000193]
  for (const character of name) {
    one = Math.imul(one ^ character.codePointAt(0)!, 0x01000193)
    two = Math.imul(two ^ character.codePointAt(0)!, 0x85ebca6b)
  }
  return [one, two].map((half) => (half >>> 0).toString(36)).join('')
}

const keptFor = ({ name = '', session = buyerSession }: DeedName) => deedRecord(hashOf(`${session.user() ?? ''}: ${name}`))

/** The storage key of its record. */
export const placeOf = (deed: DeedName): string => keptFor(deed).place
/** What this tab is doing about it right now. */
export const phaseOf = (deed: DeedName): Phase | undefined => phases.get(keptFor(deed).place)
/** What has become of it since then; nothing when it hasn't been begun, or was refused. For buttons that are drawn as things were before. */
export function endOf(deed: DeedName, since: number): Phase | 'done' | undefined {
  return phaseOf(deed) ?? ((recordOf(deed)?.doneAt ?? 0) > since ? 'done' : undefined)
}
/** Whether it may still be travelling, sent by any tab or before a reload. For taps: nothing tells a button when that ends. */
export function mayTravel(deed: DeedName): boolean {
  const record = recordOf(deed)
  return Boolean(record && !record.doneAt && Date.now() - record.at < travels())
}
/** What is remembered of it. */
export const recordOf = (deed: DeedName): DeedRecord | undefined => keptFor(deed).read()

/** One go at a deed. */
interface Run {
  record: ReturnType<typeof keptFor>
  enter: (phase: Phase) => void
  /** Ends it when somebody else has signed in. */
  check: () => void
}

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/** Asks until the record is there, or can't come any more. Only whose it is can tell: another member sees his own. */
async function lookUp<Mark>(plan: Deed<unknown, Mark>, { record, check }: Run, { at, mark }: DeedRecord): Promise<boolean | undefined> {
  if (!plan.isThere || (plan.mark && mark === undefined)) return undefined
  const isOurs = () => placeOf(plan) === record.place
  for (;;) {
    const left = at + travels() - Date.now()
    const found = isOurs() ? await soon(plan.isThere(mark as Mark), Math.max(left, travels() / 4)) : undefined
    const answer = isOurs() ? found : undefined
    if (answer || left <= 0) return answer
    await pause(Math.min(left, betweenQuestions))
    check()
  }
}

const uncertain = (reply: Reply) => asFailure(reply, 'unknown', '没有收到回复，可能已经成功，请稍后查看')

/** Begins unless this tab is at the deed already: then its end is that of the one that runs. */
function alone<Data>(plan: DeedName, go: (run: Run) => Promise<DeedEnd<Data>>) {
  const check = sameMember(plan.session)
  const record = keptFor(plan)
  const { place } = record
  const same = running.get(place)
  if (same) return same as Promise<DeedEnd<Data>>
  const enter = (phase: Phase) => void phases.set(place, phase)
  enter('sending')
  // Another tab that is at it holds the lock until it knows the end; a tab that was closed lets go of it.
  const end = oneTabAtATime(place, async () => {
    check()
    return go({ record, enter, check })
  }).finally(() => {
    running.delete(place)
    phases.delete(place)
  })
  running.set(place, end)
  return end
}

function tellChanges({ changes = [] }: Pick<Deed, 'changes'>): void {
  for (const kind of [changes].flat()) recordChanged(kind)
}

/** How an earlier attempt ended: nothing when there is none that still matters. */
async function settle<Data, Mark>(plan: Deed<Data, Mark>, run: Run, since: number): Promise<DeedEnd<Data> | undefined> {
  const { record, enter } = run
  const earlier = record.read()
  if (!earlier) return undefined
  const done = { reply: plan.text !== undefined && hashOf(plan.text) !== earlier.textHash ? foundOther : foundDone, isNew: false }
  if (earlier.doneAt) return earlier.doneAt <= since ? undefined : done
  enter('confirming')
  const isDone = await lookUp(plan, run, earlier)
  if (isDone === undefined) return { reply: uncertain(foundUndone), isNew: false }
  if (!isDone) return void record.remove()
  record.write({ ...earlier, doneAt: Date.now() })
  tellChanges(plan)
  return done
}

async function send<Data, Mark>(plan: Deed<Data, Mark>, run: Run, by: string): Promise<Reply<Data | undefined>> {
  const { record, enter, check } = run
  enter('sending')
  const [mark, objection] = await Promise.all([plan.mark && soon(plan.mark()), plan.objection && soon(plan.objection())])
  check()
  if (mark?.outcome === 'signedOut') return mark
  if (objection) return asFailure(foundUndone, 'refused', objection)
  const entry: DeedRecord = { at: Date.now(), by, mark: mark?.ok ? mark.datas : undefined, textHash: plan.text && hashOf(plan.text) }
  record.write(entry)
  let reply: Reply<Data | undefined> = await plan.send()
  if (reply.outcome === 'unknown') {
    if (plan.isThere) toast('没有收到回复，正在确认…')
    enter('confirming')
    const isDone = await lookUp(plan, run, entry)
    reply = isDone ? foundDone : isDone === false ? foundUndone : uncertain(reply)
  }
  if (reply.ok) record.write({ ...entry, doneAt: Date.now() })
  else if (reply.outcome !== 'unknown') record.remove()
  // What nobody knows may have changed them, too.
  if (reply.ok || reply.outcome === 'unknown') tellChanges(plan)
  return reply
}

async function sendHarmless<Data, Mark>(plan: Deed<Data, Mark>): Promise<Reply<Data | undefined>> {
  const reply = await plan.send()
  const isDone = reply.ok || (reply.outcome === 'unknown' && plan.isThere && (await soon(plan.isThere(undefined as Mark), travels() / 2)))
  if (isDone) tellChanges(plan)
  return reply.ok ? reply : isDone ? foundDone : asFailure(reply, reply.outcome, reply.error)
}

/** Does it, unless it is under way or done already. */
export async function attempt<Data, Mark>(plan: Deed<Data, Mark>, { page = '', since = Date.now(), isAsked }: Attempt = {}): Promise<DeedEnd<Data>> {
  const release = plan.hold?.()
  let isDone = false
  try {
    const end = plan.name
      ? await alone<Data>(plan, async (run) => {
          const earlier = isAsked ? undefined : await settle(plan, run, since)
          return earlier ?? { reply: await send(plan, run, page), isNew: true }
        })
      : { reply: await sendHarmless(plan), isNew: true }
    isDone = end.reply.ok
    return end
  } finally {
    release?.(isDone)
  }
}

/** The end of what is under way, here, in another tab or since before a reload. Sends nothing. */
export const follow = <Data, Mark>(plan: Deed<Data, Mark>, since = Date.now()): Promise<DeedEnd<Data>> =>
  alone(plan, async (run) => (await settle(plan, run, since)) ?? { reply: foundUndone, isNew: false })

/** Does it, for who has no form or button to look after. */
export const deed = async <Data, Mark>(plan: Deed<Data, Mark>): Promise<Reply<Data | undefined>> => (await attempt(plan)).reply
