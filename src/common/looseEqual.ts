const isPlain = (value: unknown): boolean => ['string', 'number', 'boolean'].includes(typeof value)

/** The back end sends 200 or "200", -2 or "-2": a number equals a text that reads as it. What is absent equals nothing. */
export const looseEqual = (a: unknown, b: unknown): boolean =>
  isPlain(a) && isPlain(b) && (typeof a === typeof b ? a === b : Number(a) === Number(b))
