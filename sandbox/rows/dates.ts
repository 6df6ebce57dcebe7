/** "2026-03-12" */
export const dateText = (time: number): string => new Date(time * 1000).toISOString().slice(0, 10)
