import { guestRequest, unheard, type Reply } from '@/common/app'
import { client } from './client'
import { modal, toast } from '@/platform/dialogs'
import { replacePage } from '@/platform/pages'
import { readSignedIn, type SignedIn } from './complete'

/**
 * Registers, or recovers an account: either way a phone number gets a password and its owner is signed in. When no answer
 * says so, the new password tries to sign in. A refusal proves nothing: it may have other reasons than the password, or have
 * come before the lost request.
 */
export async function setPassword(
  action: 'sms_register' | 'find_password',
  fields: { phone: string; captcha: string; password: string; inviteid?: string },
): Promise<SignedIn | undefined> {
  const manner = { ...unheard, read: readSignedIn }
  const reply: Reply<SignedIn> = await guestRequest(`connect/${action}`, { ...fields, client }, manner)
  if (reply.ok) return reply.datas
  if (reply.outcome !== 'unknown') return void toast(reply.error)
  const login = await guestRequest('login', { username: fields.phone, password: fields.password, client }, manner)
  if (login.ok) return login.datas
  const text = '没有收到回复，可能已经成功。请再提交一次，或试用新密码登录。'
  if (await modal({ text, cancelText: '留在本页', confirmText: '去登录' })) replacePage('/pages/web/login')
}
