import { showMemberError, type Reply } from '@/common/app'
import { onChangedRecords } from '@/common/changes'
import { useMemberPage } from '@/common/memberPage'
import { useSection, type Section } from '@/common/sections'
import { onPullDown } from '@/platform/pages'

/**
 * The gate of a page about money or points. Gives the balance that `ask` reads, which is true whenever the page is
 * looked at. `load` fills the rest of the page for each member, `refresh` brings it up to date when something has moved.
 */
export function useWalletPage<Balance>(ask: () => Promise<Reply<Balance>>, load: () => unknown = () => {}, refresh = load): Section<Balance> {
  const balance = useSection(async () => {
    const reply = await ask()
    showMemberError(reply)
    return reply
  })
  useMemberPage(() => {
    balance.data = undefined
    void balance.load()
    load()
  })
  onChangedRecords('wallet', () => {
    void balance.load()
    refresh()
  })
  onPullDown(balance.load)
  return balance
}
