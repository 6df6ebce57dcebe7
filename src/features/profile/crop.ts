/** Cutting a part out of a picture that stands still. All lengths are in CSS pixels. */
interface Size {
  width: number
  height: number
}

/** How far the box's edges are from those of the picture. */
export interface Margins {
  left: number
  top: number
  right: number
  bottom: number
}

export type Handle = 'top' | 'right' | 'bottom' | 'left' | 'corner'

/** A box smaller than this can't be held any more. */
const least = 20

const between = (low: number, value: number, high: number) => Math.min(Math.max(value, low), Math.max(low, high))

/** Fits a picture, by its width to height, into a square stage and frames its middle. */
export function fitPicture(ratio: number, stage: number): { area: Size & { left: number; top: number }; box: Margins } {
  const width = stage * Math.min(1, ratio)
  const height = stage / Math.max(1, ratio)
  const area = { width, height, left: Math.ceil((stage - width) / 2), top: Math.ceil((stage - height) / 2) }
  if (ratio >= 1) return { area, box: { left: area.top, right: area.top, top: 0, bottom: 0 } }
  // A very narrow picture has no room for margins.
  const side = width - 40 < least ? 0 : 20
  const above = Math.ceil((stage - (width - 2 * side)) / 2)
  return { area, box: { left: side, right: side, top: above, bottom: above } }
}

/** The whole box goes along with the finger, as far as the picture reaches. */
export function moveBox({ left, top, right, bottom }: Margins, x: number, y: number): Margins {
  const across = between(-left, x, right)
  const down = between(-top, y, bottom)
  return { left: left + across, right: right - across, top: top + down, bottom: bottom - down }
}

/** `box` as it was when the finger came down, and how far the finger has gone since. */
export function resizeBox(box: Margins, handle: Handle, x: number, y: number, { width, height }: Size): Margins {
  const { left, top, right, bottom } = box
  const leastAcross = Math.min(least, width)
  const leastDown = Math.min(least, height)
  if (handle === 'left') return { ...box, left: between(0, left + x, width - right - leastAcross) }
  if (handle === 'right') return { ...box, right: between(0, right - x, width - left - leastAcross) }
  if (handle === 'top') return { ...box, top: between(0, top + y, height - bottom - leastDown) }
  if (handle === 'bottom') return { ...box, bottom: between(0, bottom - y, height - top - leastDown) }

  // The corner follows the finger's way up and down; at the picture's edge the box becomes a square.
  const inwards = Math.min(-y, width - left - right - leastAcross, height - top - bottom - leastDown)
  if (right + inwards >= 1 && bottom + inwards >= 1) return { ...box, right: right + inwards, bottom: bottom + inwards }
  const side = Math.min(width - left, height - top)
  return { ...box, right: width - left - side, bottom: height - top - side }
}
