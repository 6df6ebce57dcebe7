import { onScopeDispose, reactive, watch } from 'vue'
import { tabStorage } from '@/platform/storage'
import { useSide } from './app'

function kept(place: string): object {
  try {
    return JSON.parse(tabStorage.read(place) ?? '{}') as object
  } catch {
    return {}
  }
}

const keep = (place: string, values: object): void => tabStorage.write(place, JSON.stringify(values))

/** What is being sent, by the place where it was kept: nobody is offered it as a draft meanwhile. */
const onItsWay = new Map<string, string>()
/** Where that is kept: it may be lost with the page. */
const sentFrom = (place: string) => `${place}, sent`
/** Forms that are open. */
const forms = new Set<(place: string, next: object, was?: string) => void>()

/**
 * What a member types into a form, kept until it is sent: phones drop pages while the camera is open, and who doesn't
 * sign in again at once leaves the form. `open` belongs into the page's load: it brings back what this member had typed.
 * What a guest has typed goes along with him when he signs in. A deed takes the whole as its `draft`.
 * Choices that would decide something on a page opened anew, as those of a checkout would, have their page's id in the `name`.
 * What is typed while another is on its way stays; where that fails, the form that can hold both has them `joined`.
 */
export function useDraft<Values extends object>(
  name: string,
  blank: () => Values,
  member = useSide().session.user,
  joined = (sent: Values, since: Values | undefined): Values => since ?? sent,
) {
  const values = reactive(blank()) as Values
  let place: string | undefined
  const isBlank = () => JSON.stringify(values) === JSON.stringify(blank())

  /** What was on its way from there is a draft again. */
  function bringBack(from: string): Values | undefined {
    const text = tabStorage.read(sentFrom(from))
    if (!text) return undefined
    const sent = JSON.parse(text) as Values
    const since = tabStorage.read(from)
    keep(from, joined(sent, since && since !== text ? (JSON.parse(since) as Values) : undefined))
    tabStorage.remove(sentFrom(from))
    return sent
  }

  /** Returns what was on its way when the page was loaded again. */
  function open(owner = member()): Values | undefined {
    const guests = `draft undefined ${name}`
    const typed = kept(guests)
    place = `draft ${owner} ${name}`
    const lost = onItsWay.has(place) ? undefined : bringBack(place)
    Object.assign(values, blank(), kept(place), typed)
    if (place !== guests && Object.keys(typed).length) {
      keep(place, values)
      tabStorage.remove(guests)
    }
    return lost
  }
  function forget(): void {
    if (place) tabStorage.remove(place)
    place = undefined
  }
  watch(values, () => {
    if (!place) return
    // An untouched form is nobody's draft.
    if (isBlank() || JSON.stringify(values) === onItsWay.get(place)) tabStorage.remove(place)
    else keep(place, values)
  })

  /** Where the form still stands as it `was`, by itself blank, it goes along with what has become of a sent one. */
  function follow(from: string, next: object, was = JSON.stringify(blank())): void {
    if (from === place && JSON.stringify(values) === was) Object.assign(values, blank(), next)
  }
  forms.add(follow)
  onScopeDispose(() => forms.delete(follow))

  /** Takes the text out of the drafts while it is sent. What comes back drops it, or offers it again. */
  function hold(): (isDone: boolean) => void {
    const from = place
    if (!from) return () => {}
    const sent = JSON.stringify(values)
    if (!isBlank()) tabStorage.write(sentFrom(from), sent)
    tabStorage.remove(from)
    onItsWay.set(from, sent)
    return (isDone) => {
      onItsWay.delete(from)
      if (isDone) {
        tabStorage.remove(sentFrom(from))
        for (const form of forms) if (form !== follow) form(from, {}, sent)
        return
      }
      const since = tabStorage.read(from)
      bringBack(from)
      for (const form of forms) form(from, kept(from), since)
    }
  }

  return { values, open, forget, hold, isBlank }
}

/** Whoever signs out takes along what he and guests have typed on this phone. A store's forms stay, where its buyer does so. */
export const forgetDrafts = (member: string | undefined): void =>
  [member, undefined].flatMap((owner) => tabStorage.list(`draft ${owner} `)).forEach(tabStorage.remove)
