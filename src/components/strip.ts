/** Scrolls a strip of tabs sideways, just as far as one of them needs to be in sight. */
export function showInStrip(strip: HTMLElement, tab: HTMLElement): void {
  const { scrollLeft, clientWidth } = strip
  const start = tab.offsetLeft
  const end = start + tab.offsetWidth
  if (start < scrollLeft || end - start > clientWidth) strip.scrollTo({ left: start, behavior: 'smooth' })
  else if (end > scrollLeft + clientWidth) strip.scrollTo({ left: end - clientWidth, behavior: 'smooth' })
}
