const focusable = 'a[href], button:enabled, input:enabled, textarea:enabled, select:enabled, [tabindex="0"]'

/** Keeps the Tab key inside a frame that lies in front of the page. The frame itself can have the focus too. */
export function turnInside(frame: HTMLElement, event: KeyboardEvent): void {
  const stops = [...frame.querySelectorAll<HTMLElement>(focusable)].filter((stop) => stop.offsetParent)
  const [edge, other] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]]
  const at = document.activeElement
  if (edge && at !== edge && at !== frame) return
  event.preventDefault()
  other?.focus()
}
