/** "2026-03-12" */
export const dateText = (time: number): string => new Date(time * 1000).toISOString().slice(0, 10)

/** "2026-03-12 09:30:00" */
export const timeText = (time: number | undefined): string =>
  time ? new Date((time + 8 * 3600) * 1000).toISOString().slice(0, 19).replace('T', ' ') : ''
