/**
 * Amounts are whole cents: sums and whole quantities of them are exact with plain + and *.
 * The back end sends yuan, as text or as a number: "12.50", 12.5, "1,280.00".
 */

/** An absent amount is 0; a text that is no amount is NaN, so that no total looks right with it. */
export function toCents(yuan: string | number | null | undefined): number {
  const text = String(yuan ?? '').replaceAll(',', '').trim()
  // Moving the decimal point in the text keeps 1.005 and 19.9 exact, which multiplying does not.
  return text ? Math.round(Number(`${text}e2`)) : 0
}

/** "12.50" */
export const formatCents = (cents: number): string => (Number.isFinite(cents) ? (cents / 100).toFixed(2) : '--')

/** The back end's amount as every screen shows it: "12.50". One that is absent stays so, and words stay words. */
export const priceText = (yuan: string): string => (yuan && Number.isFinite(toCents(yuan)) ? formatCents(toCents(yuan)) : yuan)
