/** The drawing board of one picture: its dice, its gradients and its reusable shapes. */
export class Sketch {
  /**
   * Markup gathered for the defs element. It only grows, and svg writes out what is there, so svg
   * has to come after the last define, gradient or glow.
   */
  private definitions = ''
  /**
   * One counter numbers shapes, gradients and glows alike, so no two ids within a picture clash.
   */
  private count = 0
  private dice: number

  constructor(
    readonly seed: number,
    kind = '',
    readonly look?: string,
  ) {
    // The unsigned shift folds the sum into 32 bits: seed 1 with kind 'a' gives 7936 * 31 + 97 =
    // 246113.
    this.dice = [...kind].reduce((sum, letter) => sum * 31 + letter.charCodeAt(0), seed * 7919 + 17) >>> 0
  }

  /**
   * Yields a number from 0 up to but not including 1 and moves the dice on, so an added or dropped
   * call shifts the later draws of the same picture.
   */
  random(): number {
    this.dice = (this.dice + 0x6d2b79f5) >>> 0
    let mixed = Math.imul(this.dice ^ (this.dice >>> 15), 1 | this.dice)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }

  between(low: number, high: number): number {
    return low + (high - low) * this.random()
  }

  /** Neighbouring seeds get different entries. */
  vary<const T extends readonly unknown[]>(choices: T, step = 1): T[number] {
    // Reads the seed and leaves the dice alone: seed 7 with three choices gives entry 1, and with
    // step 2 entry 0. An empty list gives undefined.
    return choices[Math.floor(Math.abs(this.seed) / step) % choices.length]
  }

  /** The main colour: the one that was asked for, or one of these. */
  colour<const T extends readonly string[]>(choices: T): string {
    // Only '#' and six lower-case hex digits pass, a form that mix can cut up; any other look
    // falls back to the choices.
    return this.look && /^#[\da-f]{6}$/.test(this.look) ? this.look : (this.vary(choices) ?? '')
  }

  /** Keeps a shape for `use` and returns its id. */
  define(shape: string): string {
    const id = `s${this.count++}`
    this.definitions += `<g id="${id}">${shape}</g>`
    return id
  }

  /** A gradient from top to bottom, or from left to right. */
  gradient(colours: readonly string[], sideways = false): string {
    const id = `s${this.count++}`
    // Needs at least two colours, as the offsets divide by their count less one; four colours land
    // at 0, 0.33, 0.67 and 1.
    const stops = colours.map(
      (colour, i) => `<stop offset="${round(i / (colours.length - 1), 2)}" stop-color="${colour}"/>`,
    )
    this.definitions += `<linearGradient id="${id}"${sideways ? '' : ' x2="0" y2="1"'}>${stops.join('')}</linearGradient>`
    return `url(#${id})`
  }

  /** A round glow that fades out. */
  glow(colour: string, strength = 1): string {
    const id = `s${this.count++}`
    this.definitions += `<radialGradient id="${id}"><stop stop-color="${colour}" stop-opacity="${strength}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>`
    return `url(#${id})`
  }

  svg(body: string, size: { width: number; height: number }, view: { width: number; height: number }): string {
    return `<svg xmlns="http://www.w3.org/2000/svg" width="${size.width}" height="${size.height}" viewBox="0 0 ${round(view.width)} ${round(view.height)}" preserveAspectRatio="xMidYMid slice"><defs>${this.definitions}</defs>${body}</svg>`
  }
}

export const round = (value: number, digits = 1): number => Math.round(value * 10 ** digits) / 10 ** digits

/** Joins numbers as a path wants them. */
export const at = (...values: number[]): string => values.map((value) => round(value)).join(' ')

export function mix(from: string, to: string, share: number): string {
  const part = (colour: string, i: number) => parseInt(colour.slice(1 + i * 2, 3 + i * 2), 16)
  // Share 0 gives from and 1 gives to. Padding keeps two digits for channels below 16; black to
  // white at 0.5 gives 128 each, so '#808080'.
  return `#${[0, 1, 2]
    .map((i) =>
      Math.round(part(from, i) + (part(to, i) - part(from, i)) * share)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`
}

export const lighter = (colour: string, share = 0.25): string => mix(colour, '#fffbe8', share)
export const darker = (colour: string, share = 0.25): string => mix(colour, '#12253a', share)

export const shape = (fill: string, d: string, more = ''): string =>
  `<path fill="${fill}" d="${d}"${more && ` ${more}`}/>`
export const line = (colour: string, width: number, d: string, more = ''): string =>
  `<path fill="none" stroke="${colour}" stroke-width="${round(width)}" stroke-linecap="round" stroke-linejoin="round" d="${d}"${more && ` ${more}`}/>`
export const oval = (fill: string, x: number, y: number, rx: number, ry: number, more = ''): string =>
  `<ellipse fill="${fill}" cx="${round(x)}" cy="${round(y)}" rx="${round(rx)}" ry="${round(ry)}"${more && ` ${more}`}/>`
/**
 * The transform list works from right to left: the shape is scaled, then turned, then shifted. A
 * negative scaleX therefore mirrors it before the turn.
 */
export const placed = (id: string, x: number, y: number, scaleX = 1, scaleY = scaleX, turn = 0): string =>
  `<use href="#${id}" transform="translate(${at(x, y)})${turn ? `rotate(${round(turn, 0)})` : ''}scale(${round(scaleX, 2)} ${round(scaleY, 2)})"/>`
export const moved = (body: string, x: number, y: number, scale = 1): string =>
  `<g transform="translate(${at(x, y)})scale(${round(scale, 2)})">${body}</g>`
export const polygon = (fill: string, points: readonly (readonly [number, number])[]): string =>
  shape(fill, `M${points.map(([x, y]) => at(x, y)).join('L')}z`)
