import { reactive, watch } from 'vue'
import { buyerName } from './app'

function kept(place: string): object {
  try {
    return JSON.parse(sessionStorage.getItem(place) ?? '{}') as object
  } catch {
    return {}
  }
}

function keep(place: string, values: object): void {
  try {
    sessionStorage.setItem(place, JSON.stringify(values))
  } catch {
    // Without room the text lasts as long as its page.
  }
}

/**
 * What a member types into a form, kept until it is sent: phones drop pages while the camera is open, and who doesn't
 * sign in again at once leaves the form. `open` belongs into the page's load: it brings back what this member had typed.
 * What a guest has typed goes along with him when he signs in.
 */
export function useDraft<Values extends object>(name: string, blank: () => Values) {
  const values = reactive(blank()) as Values
  let place: string | undefined

  function open(owner = buyerName()): void {
    const guests = `draft undefined ${name}`
    const typed = kept(guests)
    place = `draft ${owner} ${name}`
    Object.assign(values, blank(), kept(place), typed)
    if (place === guests || !Object.keys(typed).length) return
    keep(place, values)
    sessionStorage.removeItem(guests)
  }
  function forget(): void {
    if (place) sessionStorage.removeItem(place)
    place = undefined
  }
  watch(values, () => {
    if (!place) return
    // An untouched form is nobody's draft.
    if (JSON.stringify(values) === JSON.stringify(blank())) sessionStorage.removeItem(place)
    else keep(place, values)
  })

  return { values, open, forget }
}

/** What is still typed on this phone goes along with whoever signs out. */
export function forgetDrafts(): void {
  try {
    for (const place of Object.keys(sessionStorage)) if (place.startsWith('draft ')) sessionStorage.removeItem(place)
  } catch {
    // Nothing was kept.
  }
}
