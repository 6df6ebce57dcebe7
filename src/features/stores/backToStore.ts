import { goBack, pageCount, replacePage, route } from '@/platform/pages'

/** From a store's own pages: where nothing lies beneath them, to the store. */
export function backToStore(storeId: string): void {
  if (pageCount() > 1) goBack()
  else replacePage(route('/pages/main/store', { storeid: storeId }))
}
