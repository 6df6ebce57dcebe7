/** `20rpx` becomes 20 times the custom property `--rpx`, a 750th of the app's column. */
export const inColumn = (text: string): string => text.replace(/(-?\d*\.?\d+)rpx\b/g, 'calc($1 * var(--rpx))')

/** Lets bound style attributes use `rpx`, as the stylesheets do. The template compiler puts the call there. */
export function drawRpx(style: unknown): unknown {
  if (typeof style === 'string') return style.includes('rpx') ? inColumn(style) : style
  if (Array.isArray(style)) return style.map(drawRpx)
  if (style && typeof style === 'object') {
    return Object.fromEntries(Object.entries(style).map(([name, value]) => [name, typeof value === 'string' ? drawRpx(value) : value]))
  }
  return style
}

/** An `rpx` length in px on this screen, for code that measures. */
export const rpxToPx = (length: number): number => (length * Math.min(innerWidth, 480)) / 750
