import type { World } from '../world'
import { refuse } from './controller'

/** The phone "receives" the code on the sandbox's page. */
export function sendSms(world: World, phone = '', purpose: string): void {
  if (!/^1\d{10}$/.test(phone)) refuse('手机号码格式不正确')
  const code = String(Math.floor(Math.random() * 1e6)).padStart(6, '0')
  world.smsCodes.push({ phone, code, purpose })
}

/** Only the latest code for a purpose is good. */
export function checkSms(world: World, phone: string | undefined, code: string | undefined, purpose: string): void {
  const latest = world.smsCodes.findLast((sms) => sms.phone === phone && sms.purpose === purpose)
  if (!latest || latest.code !== code) refuse('短信验证码错误')
}

/** A wrong answer spends the captcha. */
export function checkCaptcha(world: World, key = '', text = ''): void {
  if (world.captchas.get(key)?.toLowerCase() === text.toLowerCase()) return
  world.captchas.delete(key)
  refuse('图形验证码错误')
}
