import { usePage } from '@/platform/pages'
import { showMemberError, showSellerError } from './errors'
import { useMemberPage, useSellerPage } from './gate'
import { memberRequest, sellerRequest } from './request'
import { buyerSession, isSellerPage, sellerSession } from './session'
import { memberUpload, sellerUpload } from './upload'

export type SideName = 'buyer' | 'seller'

/** What shared parts need of whoever uses them. Buyers and sellers differ in the session behind it. */
export interface Side {
  name: SideName
  session: Pick<typeof buyerSession, 'key' | 'user' | 'turn' | 'openLogin' | 'sentToLogin' | 'loginPage'>
  request: typeof memberRequest
  upload: typeof memberUpload
  /** Says why a request failed, and opens this side's own login page where nobody is signed in. */
  showError: typeof showMemberError
  /** The gate of a page that needs this session. */
  useGate: typeof useMemberPage
}

export const sides: Record<SideName, Side> = {
  buyer: {
    name: 'buyer',
    session: buyerSession,
    request: memberRequest,
    upload: memberUpload,
    showError: showMemberError,
    useGate: useMemberPage,
  },
  seller: {
    name: 'seller',
    session: sellerSession,
    request: sellerRequest,
    upload: sellerUpload,
    showError: showSellerError,
    useGate: useSellerPage,
  },
}

/** The side to which the present page belongs. */
export const useSide = (): Side => sides[isSellerPage(usePage().path) ? 'seller' : 'buyer']
