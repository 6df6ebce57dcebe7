import { onScopeDispose, reactive, watch } from 'vue'
import { tabStorage } from '@/platform/storage'
import { useSide } from './app'

const keptText = (place: string): string => tabStorage.read(place) ?? '{}'

function kept(place: string): object {
  try {
    return JSON.parse(keptText(place)) as object
  } catch {
    return {}
  }
}

const keep = (place: string, values: object): void => tabStorage.write(place, JSON.stringify(values))

/** What is being sent, by the place where it is kept: nobody is offered it as a draft meanwhile. */
const onItsWay = new Map<string, string>()
/** Forms that are open. */
const forms = new Set<(place: string, next: object, was?: string) => void>()

/**
 * What a member types into a form, kept until it is sent: phones drop pages while the camera is open, and who doesn't
 * sign in again at once leaves the form. `open` belongs into the page's load: it brings back what this member had typed.
 * What a guest has typed goes along with him when he signs in. A deed takes the whole as its `draft`.
 */
export function useDraft<Values extends object>(name: string, blank: () => Values, member = useSide().userName) {
  const values = reactive(blank()) as Values
  let place: string | undefined
  const isBlank = () => JSON.stringify(values) === JSON.stringify(blank())

  function open(owner = member()): void {
    const guests = `draft undefined ${name}`
    const typed = kept(guests)
    place = `draft ${owner} ${name}`
    const isSending = onItsWay.get(place) === keptText(place)
    Object.assign(values, blank(), !isSending && kept(place), typed)
    if (place === guests || !Object.keys(typed).length) return
    keep(place, values)
    tabStorage.remove(guests)
  }
  function forget(): void {
    // What is on its way may come back.
    if (place && !onItsWay.has(place)) tabStorage.remove(place)
    place = undefined
  }
  watch(values, () => {
    if (!place) return
    if (!isBlank()) keep(place, values)
    // An untouched form is nobody's draft.
    else if (!onItsWay.has(place)) tabStorage.remove(place)
  })

  /** Where the form still stands as it `was`, by itself blank, it goes along with what has become of a sent one. */
  function follow(from: string, next: object, was = JSON.stringify(blank())): void {
    if (from === place && JSON.stringify(values) === was) Object.assign(values, blank(), next)
  }
  forms.add(follow)
  onScopeDispose(() => forms.delete(follow))

  /**
   * Takes the text out of the drafts while it is sent. What comes back drops it, or offers it again. What was typed since stays,
   * `joined` with what was refused where the form can hold both.
   */
  function hold(joined?: (sent: Values, since: Values) => Values): (isDone: boolean) => void {
    const from = place
    if (!from) return () => {}
    const sent = JSON.stringify(values)
    if (!isBlank()) keep(from, values)
    onItsWay.set(from, sent)
    return (isDone) => {
      onItsWay.delete(from)
      const since = keptText(from)
      if (isDone) {
        if (since === sent) tabStorage.remove(from)
        for (const form of forms) if (form !== follow) form(from, {}, sent)
        return
      }
      const isNewer = since !== sent
      if (isNewer && joined) keep(from, joined(JSON.parse(sent) as Values, kept(from) as Values))
      for (const form of forms) form(from, kept(from), isNewer ? since : undefined)
    }
  }

  return { values, open, forget, hold, isBlank }
}

/** What is still typed on this phone goes along with whoever signs out. */
export const forgetDrafts = (): void => tabStorage.list('draft ').forEach(tabStorage.remove)
