import { looseEqual } from '@/common/looseEqual'
import { readStorage, writeStorage } from '@/platform/storage'

export const markGuideSeen = (): void => writeStorage('launchFlag', true)

/** Whether the guide has been shown before; asking counts as showing it. */
export function wasGuideSeen(): boolean {
  const flag = readStorage<unknown>('launchFlag')
  if (!flag) markGuideSeen()
  return looseEqual(flag, 1)
}
