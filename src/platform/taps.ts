/** Nobody has seen a thing before it has been there for so many milliseconds. */
const unseen = 350
/** Taps that are not further apart, in px, are meant for the same place. */
const near = 30
/** A finger that comes back later comes for what it sees. */
const patience = 10_000

const controls = 'a, button, input, textarea, select, label, [role], [tabindex]'

interface Tap {
  x: number
  y: number
  time: number
  /** What stands under the finger, as far as people have seen. */
  control?: Element | null
}
let last: Tap | undefined
let frame = 0
let covered: ReturnType<typeof setTimeout> | undefined

/** Lies for a moment over what has just come under the finger. */
const shield = document.createElement('div')
shield.style.cssText = `position:fixed;z-index:9999;width:${2 * near}px;height:${2 * near}px;margin:${-near}px;border-radius:50%`
// The field that is being typed in keeps the keyboard.
shield.addEventListener('mousedown', (event) => event.preventDefault())

const controlAt = ({ x, y }: Tap) => document.elementFromPoint(x, y)?.closest(controls)

function uncover(): void {
  clearTimeout(covered)
  covered = undefined
  shield.remove()
}

function cover(tap: Tap): void {
  Object.assign(shield.style, { left: `${tap.x}px`, top: `${tap.y}px` })
  document.body.append(shield)
  covered = setTimeout(() => {
    uncover()
    tap.control = controlAt(tap)
  }, unseen)
}

function look(): void {
  frame = 0
  if (last && !covered && controlAt(last) !== last.control) cover(last)
}

const changes = new MutationObserver(() => {
  if (last && performance.now() - last.time < patience) frame ||= requestAnimationFrame(look)
  else changes.disconnect()
})

function tapped(event: MouseEvent): void {
  // Keys and programs tap nowhere.
  if (!event.detail || event.target === shield) return
  const { clientX: x, clientY: y, timeStamp: time } = event
  const isRepeated = last && Math.hypot(x - last.x, y - last.y) < near
  // The page may have changed so recently that it has not been drawn since.
  if (isRepeated && (frame || time - last!.time < unseen) && controlAt(last!) !== last!.control) {
    event.preventDefault()
    event.stopImmediatePropagation()
    if (!covered) cover(last!)
    return
  }
  uncover()
  last = { x, y, time }
  last.control = controlAt(last)
  changes.observe(document.body, { subtree: true, childList: true, attributeFilter: ['class', 'style', 'inert'] })
}

/**
 * A tap is meant for what was seen under the finger: the second one of a double tap, or of somebody who is impatient,
 * doesn't reach the page, the sheet, the question or the row that has come into the place of what the first one hit.
 * Quick taps on a thing that stays get through.
 */
export function guardTaps(): void {
  addEventListener('click', tapped, { capture: true })
  // Who scrolls looks at what comes.
  const forget = () => {
    uncover()
    last = undefined
  }
  for (const name of ['pointercancel', 'wheel']) addEventListener(name, forget, { passive: true })
}
