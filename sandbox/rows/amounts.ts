/** An amount as the API writes it: yuan with two places. */
export const yuan = (cents: number): string => (cents / 100).toFixed(2)

/** The share of an amount that remains, in whole cents. */
export const share = (cents: number, percent: number): number => Math.round((cents * percent) / 100)

/** An amount that the client has sent, in cents; nothing typed is 0. */
export const centsOf = (text = ''): number => Math.round(Number(text) * 100)
