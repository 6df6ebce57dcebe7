import { blanks, plainSigns } from '@/platform/tidy'

/** What a field asks for. */
export interface NumberKind {
  /** Without decimals: pieces, days. */
  whole?: boolean
  least?: number
  most?: number
  /** "金额" when left out. */
  asks?: string
}

/**
 * The number that was meant, in plain digits; nothing where that isn't certain. Plain input stays as it was typed.
 * "1,200" has thousands, "12,5" may be anything; "12." and ".5" are amounts on their way or as people write them.
 */
export function readTyped(typed: string, whole = false): string | undefined {
  const text = plainSigns(typed).replace(blanks, '').replace(/[。｡]/g, '.').replace(/^¥|元$/g, '').replace(/^\.(?=\d)/, '0.').replace(/^(\d+)\.$/, '$1')
  const number = /^[1-9]\d{0,2}(,\d{3})+(\.\d+)?$/.test(text) ? text.replaceAll(',', '') : text
  return (whole ? /^\d+$/ : /^\d+(\.\d{1,2})?$/).test(number) ? number : undefined
}

/** What keeps it from being sent, in words. A field may be empty: whether it has to be filled its form knows. */
export function faultIn(typed: string, { whole, least = 0, most = Infinity, asks = '金额' }: NumberKind): string | undefined {
  if (!typed) return undefined
  const number = readTyped(typed, whole)
  if (number === undefined) return whole ? '请输入整数' : `请输入${asks}，最多两位小数`
  if (Number(number) < least) return `不得小于${least}`
  return Number(number) > most ? `不得大于${most}` : undefined
}
