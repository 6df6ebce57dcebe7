import { kinds, type Kind } from './pictures/kinds.ts'

export { kinds, type Kind }

/**
 * A drawn picture that stands for a photo, as SVG text; the same seed gives the same picture.
 * The back end serves it as `/mo_bile/picture/<kind>/<seed>.svg`.
 */
export function picture(kind: string, seed: number, width = 750, height = 750): string {
  const hue = (Object.keys(kinds).indexOf(kind) * 47 + seed * 13) % 360
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 400 400" preserveAspectRatio="xMidYMid slice"><path fill="#f1f5ef" d="M0 0h400v400H0z"/><path fill="#8a6547" d="M190 200h20v150h-20z"/><circle cx="200" cy="160" r="100" fill="hsl(${hue} 45% 50%)"/></svg>`
}
