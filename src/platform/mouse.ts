/** Carousels and picture previews know only fingers: a mouse that drags one of them is told to it as a finger. */
const swiped = '.van-swipe'

/** A mouse that has moved less has clicked. */
const slip = 5

function asFinger(name: 'touchstart' | 'touchmove' | 'touchend', target: Element, mouse: MouseEvent): void {
  const touches = name === 'touchend' ? [] : [mouse]
  const event = new Event(name, { bubbles: true, cancelable: true })
  target.dispatchEvent(Object.assign(event, { touches, targetTouches: touches, changedTouches: [mouse] }))
}

function press(down: PointerEvent): void {
  const target = down.target as Element
  if (down.pointerType !== 'mouse' || down.button !== 0 || !target.closest(swiped)) return

  const drag = new AbortController()
  const { signal } = drag
  const keepStill = (event: Event) => event.preventDefault()
  let dragged = false

  asFinger('touchstart', target, down)
  addEventListener(
    'pointermove',
    (move) => {
      dragged ||= Math.hypot(move.clientX - down.clientX, move.clientY - down.clientY) > slip
      if (dragged) asFinger('touchmove', target, move)
    },
    { signal },
  )
  const release = (up: PointerEvent) => {
    drag.abort()
    asFinger('touchend', target, up)
    if (!dragged) return
    // The browser takes the end of a drag for a click on the link beneath.
    const swallow = (click: Event) => (click.preventDefault(), click.stopPropagation())
    addEventListener('click', swallow, { capture: true, once: true })
    setTimeout(() => removeEventListener('click', swallow, { capture: true }))
  }
  addEventListener('pointerup', release, { signal })
  addEventListener('pointercancel', release, { signal })
  // Else the browser carries the picture away, or marks text.
  addEventListener('dragstart', keepStill, { signal })
  addEventListener('selectstart', keepStill, { signal })
}

export const letMouseSwipe = (): void => addEventListener('pointerdown', press)
