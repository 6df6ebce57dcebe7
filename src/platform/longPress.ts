const holdTime = 500
/** A finger never lies quite still, in px. */
const tremble = 10

/** Listeners for what answers a long press, or a right click, and then no tap: `<div v-on="longPress(() => …)">`. */
export function longPress(pressed: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let isHeld = false
  let start = { x: 0, y: 0 }
  const cancel = () => clearTimeout(timer)
  function hold() {
    cancel()
    if (isHeld) return
    isHeld = true
    pressed()
  }
  return {
    pointerdown({ clientX: x, clientY: y }: PointerEvent) {
      cancel()
      isHeld = false
      start = { x, y }
      timer = setTimeout(hold, holdTime)
    },
    pointermove({ clientX, clientY }: PointerEvent) {
      if (Math.hypot(clientX - start.x, clientY - start.y) > tremble) cancel()
    },
    pointerup: cancel,
    pointercancel: cancel,
    contextmenu(event: Event) {
      event.preventDefault()
      hold()
    },
    // Else the lifted finger taps what has come up in the meantime.
    touchend: (event: TouchEvent) => void (isHeld && event.cancelable && event.preventDefault()),
    clickCapture(event: MouseEvent) {
      // A key has no pointer that could have been held.
      if (!isHeld || !event.detail) return
      isHeld = false
      event.preventDefault()
      event.stopPropagation()
    },
  }
}
