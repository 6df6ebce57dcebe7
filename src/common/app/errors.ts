import { showError, type Reply } from './reply'
import { buyerSession, sellerSession } from './session'

/** After a bad reply to a member's request: opens the login page where nobody is signed in, else says why. */
export function showMemberError(reply: Reply): void {
  if (!reply.ok && !buyerSession.sentToLogin(reply)) showError(reply)
}

/** The same for a seller's request, with the sellers' own login page. */
export function showSellerError(reply: Reply): void {
  if (!reply.ok && !sellerSession.sentToLogin(reply)) showError(reply)
}
