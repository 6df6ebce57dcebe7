import { onChangedRecords } from '@/common/changes'
import { buyerName } from '@/common/app'
import { onShow } from '@/platform/pages'

/**
 * For pages whose record says whether the member follows the store. Returns `load`, which also runs when another page
 * has changed that, or when somebody else has signed in.
 */
export function useFollowedStore(load: () => Promise<void>): () => Promise<void> {
  /** Who asked, once anybody has; nobody for a guest. */
  let asked: { member?: string } | undefined
  function loadForMember() {
    asked = { member: buyerName() }
    return load()
  }
  onChangedRecords('favourite stores', loadForMember)
  onShow(() => {
    if (asked && asked.member !== buyerName()) void loadForMember()
  })
  return loadForMember
}
