import type { Reply } from './reply'
import { showError } from './reply'
import { checkLogin, checksellerLogin } from './session'

/** After a bad reply to a member's request: opens the login page where nobody is signed in, else says why. */
export function showMemberError(reply: Reply): void {
  if (!reply.ok && checkLogin(reply.login)) showError(reply)
}

/** The same for a seller's request, with the sellers' own login page. */
export function showSellerError(reply: Reply): void {
  if (!reply.ok && checksellerLogin(reply.login)) showError(reply)
}
