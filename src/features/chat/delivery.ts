import type { Ref } from 'vue'
import { learn, quiet, sameMember } from '@/common/app'
import { looseEqual } from '@/common/looseEqual'
import { soon } from '@/common/soon'
import { toast } from '@/platform/dialogs'
import type { chatOf } from './calls'
import type { Entry } from './messages'
import type { Letter, Outbox } from './outbox'
import type { ChatMessage } from './records'

/** How many of the member's last messages to this partner are these words. */
export function timesSaid(partnerId: string, all: ChatMessage[], text: string): number {
  const others = all.filter(({ fromId }) => !looseEqual(fromId, partnerId)).reverse()
  const other = others.findIndex((message) => message.text !== text)
  return other < 0 ? others.length : other
}

/** What the delivery needs of the conversation's screen. */
interface Screen {
  chat: ReturnType<typeof chatOf>
  shown: Readonly<Ref<Entry[]>>
  /** Ends when what waited for the member has come. */
  listen: () => Promise<unknown>
  /** Hands a stored message on to the partner's screen. */
  relay: (record: unknown) => void
}

/** Brings what a member has written to the back end: each message once, in its order. */
export function deliveryTo(partnerId: string, { chat, shown, listen, relay }: Screen) {
  const timesInHistory = (text: string) => learn(chat.history(partnerId, quiet), (history) => timesSaid(partnerId, history, text))

  /** It tells the next message from those before it. Where nothing shown does, the history is asked, which holds nobody up. */
  function timesBefore(text: string): number | undefined | Promise<number | undefined> {
    const count = timesSaid(partnerId, shown.value, text)
    const isKnown = shown.value.some((entry) => entry.isOwn && entry.text !== text)
    return isKnown ? count : soon(timesInHistory(text))
  }

  function arrived(box: Outbox, record: unknown): void {
    if (box.screens.size) box.screens.forEach((show) => show(record))
    else box.unseen.push(record)
  }

  /** No reply came: only the history knows whether it is there, and not always. */
  async function lookFor(box: Outbox, { text, before }: Letter): Promise<boolean | undefined> {
    const now = await timesInHistory(text)
    if (now === undefined || (now && before === undefined)) return undefined
    if (now <= (before ?? 0)) return false
    arrived(box, { t_msg: text })
    return true
  }

  /** The same, told to its writer. What isn't there for certain he may send again. */
  async function isThere(box: Outbox, letter: Letter): Promise<boolean> {
    const answer = await lookFor(box, letter)
    if (answer) return true
    letter.isOut = false
    box.doubt = { ...letter }
    toast(answer === false ? '消息没有发出，请重试' : '没有收到回复，请在“历史”里看看是否已发出')
    return false
  }

  /** Sends what is in the box, one after the other. What can't be sent stays in it, and so does what came after it. */
  async function deliver(box: Outbox, partnerName: string): Promise<void> {
    if (box.isBusy) return
    // Somebody else may sign in here at any time.
    const check = sameMember(chat.session)
    box.isBusy = true
    try {
      for (let letter; (letter = box.letters[0]); box.letters.shift()) {
        const { doubt } = box
        if (doubt && letter.text.startsWith(doubt.text) && (await lookFor(box, doubt))) {
          // Words that were added to it meanwhile are a message of their own.
          const added = letter.text.slice(doubt.text.length)
          if (!added || added.startsWith(' ')) letter.text = added.trim()
        }
        box.doubt = undefined
        if (!letter.text) continue
        const [before] = await Promise.all([timesBefore(letter.text), listen()])
        check()
        Object.assign(letter, { before, isOut: true })
        const reply = await chat.send(partnerId, partnerName, letter.text, letter.goodsId)
        if (reply.ok) {
          relay(reply.datas)
          arrived(box, reply.datas)
        } else if (reply.outcome !== 'unknown') {
          letter.isOut = false
          return chat.showError(reply)
        } else if (!(await isThere(box, letter))) return
      }
    } finally {
      box.isBusy = false
    }
  }

  /** What is left in the box while nobody is at it wasn't sent: it stands before what has been typed since. */
  async function takeBack(box: Outbox, draft: { text: string }): Promise<void> {
    const [first] = box.letters
    box.isBusy = true
    try {
      // The page was loaded again while it was on its way.
      if (first?.isOut && (await isThere(box, first))) box.letters.shift()
    } finally {
      box.isBusy = false
    }
    draft.text = [...box.letters.splice(0).map(({ text }) => text), draft.text].filter(Boolean).join(' ')
  }

  return { deliver, takeBack }
}
