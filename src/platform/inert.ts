/** Phones of 2021 don't know `inert`: there it only keeps taps away, which is what fingers need. */
export function knowInert(): void {
  if ('inert' in HTMLElement.prototype) return
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    get(this: HTMLElement) {
      return this.hasAttribute('inert')
    },
    set(this: HTMLElement, value: boolean) {
      this.toggleAttribute('inert', value)
    },
  })
  const style = document.createElement('style')
  style.textContent = '[inert], [inert] * { pointer-events: none !important }'
  document.head.append(style)
}
