import { readStorage, writeStorage } from '@/platform/storage'

/** The member whose link or code led here; "0" when there is none. */
export const inviter = (): string => String(readStorage('invite') || '0')

export function keepInviter(memberId: string | undefined): void {
  if (memberId) writeStorage('invite', memberId)
}
