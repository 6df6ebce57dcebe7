import { onScopeDispose } from 'vue'

/**
 * Only the latest request counts: `const reply = await latest(memberRequest(…)); if (!reply) return`.
 * An earlier one, or one whose page has closed, gives `undefined`.
 */
export function useLatest(): <Result>(request: Promise<Result>) => Promise<Result | undefined> {
  let last = 0
  onScopeDispose(() => void last++)
  return async (request) => {
    const mine = ++last
    try {
      const result = await request
      return mine === last ? result : undefined
    } catch (error) {
      if (mine === last) throw error
      return undefined
    }
  }
}
