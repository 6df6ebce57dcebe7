import { actionPath } from './action'
import { showError, type Reply } from './reply'
import { zebopt, type FormFields, type RequestOptions } from './request'
import { buyerSession, checkLogin } from './session'

/** A request of the member who is signed in: the key goes along. */
export const memberRequest = (action: string, fields: FormFields = {}, options: Pick<RequestOptions, 'indicator'> = {}): Promise<Reply> =>
  zebopt({ url: actionPath(action), method: 'POST', data: { key: buyerSession.key(), ...fields }, ...options })

/** After a bad reply to it: opens the login page where nobody is signed in, else says why. */
export function showMemberError(reply: Reply): void {
  if (!reply.ok && checkLogin(reply.login)) showError(reply)
}
