import { buyerName } from '@/common/memberPage'
import { onShow, replacePage, route, usePage } from '@/platform/pages'

/** Address, phone and invoice of a checkout are those of the buyer who opened it: for another one it begins anew. */
export function useOneBuyer(): void {
  const { path, query } = usePage()
  let opener = buyerName()
  onShow(() => {
    const now = buyerName()
    opener ??= now
    // The stack is still changing while a page is told that it shows.
    if (now !== undefined && now !== opener) queueMicrotask(() => replacePage(route(`/${path}`, query)))
  })
}
