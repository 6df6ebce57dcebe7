import { useToastThenBack } from '@/common/leave'
import { onLoad, usePage } from '@/platform/pages'
import { readStorage, writeStorage } from '@/platform/storage'

const ownerOf = (text: unknown): string => (/^[1-9]\d{0,14}$/.test(String(text)) ? String(text) : '')

interface Options {
  /** False knows the shop by the page's query alone, and leaves no trace of it. */
  remembers?: boolean
  /** False lets the page stay without a shop. */
  isNeeded?: boolean
}

/**
 * The micro-shop that the page belongs to, by its owner's member id: the one that the query names, else the last one that
 * was visited. Empty when there is none; the page then says so and leaves.
 */
export function useShop({ remembers = true, isNeeded = true }: Options = {}): string {
  const page = usePage()
  const leave = useToastThenBack()
  const asked = ownerOf(page.query.msid)
  const owner = asked || (remembers ? ownerOf(readStorage('msid')) : '')
  onLoad(() => {
    if (!owner) return void (isNeeded && leave('参数错误'))
    // Another tab may visit another shop: the address keeps this one, for a reload and for whoever gets the link.
    if (!asked) page.setQuery({ msid: owner })
    else if (remembers) writeStorage('msid', owner)
  })
  return owner
}
