/** "2026-03-12 09:30:00", in Chinese time wherever the sandbox runs; empty for none. */
export const timeText = (time: number | undefined): string =>
  time ? new Date((time + 8 * 3600) * 1000).toISOString().slice(0, 19).replace('T', ' ') : ''

/** "2026-03-12" */
export const dateText = (time: number | undefined): string => timeText(time).slice(0, 10)
