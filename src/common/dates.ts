/**
 * Writes Unix times in seconds as local dates and clock times, without leading zeros; below 1, or
 * for NaN, `at` gives undefined and the text is empty.
 */
const at = (seconds: number): Date | undefined => (seconds >= 1 ? new Date(seconds * 1000) : undefined)

/** "2019-3-5" for a Unix time; empty for none. */
export function dateText(seconds: number): string {
  const time = at(seconds)
  return time ? [time.getFullYear(), time.getMonth() + 1, time.getDate()].join('-') : ''
}

/** "2019-3-5 9:7:2" */
export function timeText(seconds: number): string {
  const time = at(seconds)
  return time ? `${dateText(seconds)} ${[time.getHours(), time.getMinutes(), time.getSeconds()].join(':')}` : ''
}
