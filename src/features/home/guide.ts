import { looseEqual } from '@/common/looseEqual'
import { readStorage, writeStorage } from '@/platform/storage'

/** A browser that keeps nothing shows the guide each time. */
export function markGuideSeen(): void {
  try {
    writeStorage('launchFlag', true)
  } catch {
    // The guide goes on without it.
  }
}

/** Whether the guide has been shown before; asking counts as showing it. */
export function wasGuideSeen(): boolean {
  let flag: unknown
  try {
    flag = readStorage<unknown>('launchFlag')
  } catch {
    return false
  }
  if (!flag) markGuideSeen()
  return looseEqual(flag, 1)
}
