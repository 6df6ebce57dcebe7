import { guestRequest, unheard, type Reply } from '@/common/app'
import { client } from './client'
import { modal, toast } from '@/platform/dialogs'
import { replacePage } from '@/platform/pages'
import { readSignedIn, type SignedIn } from './complete'

/**
 * Registers, or recovers an account: either way a phone number gets a password and its owner is signed in. When no answer
 * says so, the password tells whether it has happened. `failed` is said when it has not.
 */
export async function setPassword(
  action: 'sms_register' | 'find_password',
  fields: { phone: string; captcha: string; password: string; inviteid?: string },
  failed: string,
): Promise<SignedIn | undefined> {
  const manner = { ...unheard, read: readSignedIn }
  const reply: Reply<SignedIn> = await guestRequest(`connect/${action}`, { ...fields, client }, manner)
  if (reply.ok) return reply.datas
  if (reply.outcome !== 'unknown') return void toast(reply.error)
  const login = await guestRequest('login', { username: fields.phone, password: fields.password, client }, manner)
  if (login.ok) return login.datas
  if (login.outcome !== 'unknown') return void toast(failed)
  await modal({ text: '没有收到回复，请尝试用新密码登录', confirmText: '我知道了', cancel: false })
  replacePage('/pages/web/login')
}
