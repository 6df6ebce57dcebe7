import type { Reply } from '@/common/app'
import { useMemberPage } from '@/common/app'
import { useSection, type Section } from '@/common/sections'
import { onPullDown } from '@/platform/pages'

/**
 * The gate of a page about money or points. Gives the balance that `ask` reads, and reads it again whenever the member
 * comes back. `load` fills the rest of the page for each member, `renew` brings it up to date on a return.
 */
export function useWalletPage<Balance>(ask: () => Promise<Reply<Balance>>, load?: () => unknown, renew?: () => unknown): Section<Balance> {
  const balance = useSection(ask)
  useMemberPage(
    () => {
      void balance.restart()
      load?.()
    },
    () => {
      void balance.load()
      renew?.()
    },
    'money',
  )
  onPullDown(balance.load)
  return balance
}
