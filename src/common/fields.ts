/** Readers of the back end's records. It sends numbers as texts, flags as 1 or "1", and empty maps as empty lists. */

export type Fields = Readonly<Record<string, unknown>>

/** The members of a record; none of anything else. */
export const fieldsOf = (value: unknown): Fields => (typeof value === 'object' && value !== null ? (value as Fields) : {})

/** The record that an answer is about. An answer without it counts as none at all. */
export function neededFields(value: unknown): Fields {
  const fields = fieldsOf(value)
  if (!Object.keys(fields).length) throw new Error('The reply lacks what was asked for.')
  return fields
}

export const textOf = (value: unknown): string => (typeof value === 'string' || typeof value === 'number' ? String(value) : '')

/** What is no number counts as 0. */
export const numberOf = (value: unknown): number => Number(textOf(value)) || 0

export const flagOf = (value: unknown): boolean => value === true || numberOf(value) === 1

/** Present, as the back end means it: null, false, 0, "0" and "" are not. */
export const isGiven = (value: unknown): boolean => Boolean(value) && value !== '0'

/** The rows of a list; a map counts as the list of its values. */
export const rowsOf = (value: unknown): Fields[] => Object.values(fieldsOf(value)).map(fieldsOf)

/** Reads the list that an answer holds under this name. */
export const listOf =
  <Row>(name: string, read: (row: Fields) => Row) =>
  (datas: unknown): Row[] =>
    rowsOf(fieldsOf(datas)[name]).map((row) => read(row))

/** The entries of a map from ids, in the order of the ids. */
export const idEntriesOf = (value: unknown): [id: number, value: unknown][] =>
  Object.entries(fieldsOf(value)).map(([id, entry]): [number, unknown] => [Number(id), entry]).sort(([a], [b]) => a - b)

/** Pictures come as a list, or as one text with commas. */
export const picturesOf = (value: unknown): string[] =>
  (typeof value === 'string' ? value.split(',') : Object.values(fieldsOf(value)).map(textOf)).map((url) => url.trim()).filter(Boolean)
