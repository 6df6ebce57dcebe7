/*
 * Fills `window.arbenaNative` with payments, accounts and shares whose outcome is picked from an
 * action sheet. Each pick becomes the kind of result the native interface promises: a success
 * value, 'cancelled' or an object with a `failed` text. Only a successful payment also posts to
 * the server, and it resolves after that request.
 */
import { actionSheet } from '../dialogs'
import { staticFile } from '../staticFile'
import type { AccountInfo, PayResult, PayWay, ShareResult, SignInResult } from '.'

/** Plays the phone's own apps: the tester chooses how each step ends. */

const names = { alipay: '支付宝', wxpay: '微信支付', weixin: '微信', timeline: '朋友圈', sinaweibo: '微博', qq: 'QQ' }

async function pay(way: PayWay, parameters: unknown): Promise<PayResult> {
  const choice = await actionSheet({ title: `沙盒支付 · ${names[way]}`, items: ['支付成功', '支付失败'] })
  // Choices follow the order of `items` from 0; a negative one counts as cancelling.
  if (choice < 0) return 'cancelled'
  if (choice === 1) return { failed: '沙盒：支付失败' }
  // The payment company tells the back end.
  await fetch('/mo_bile/sandbox/payments', { method: 'POST', body: JSON.stringify({ way, parameters }) })
  return 'paid'
}

/**
 * The ids depend only on the arguments, so the same choice gives the same account each time:
 * "sandbox-weixin-bound" for the bound WeChat one.
 */
const person = (provider: string, name: string, nickname: string): AccountInfo => ({
  openid: `sandbox-${provider}-${name}`,
  unionid: `sandbox-union-${provider}-${name}`,
  code: `sandbox-code-${name}`,
  nickname,
  headimgurl: location.origin + staticFile('logo.png'),
})

async function signIn(provider: 'weixin' | 'qq' | 'sinaweibo'): Promise<SignInResult> {
  const items = ['已绑定的账号', '未绑定的账号', '登录失败']
  const choice = await actionSheet({ title: `沙盒登录 · ${names[provider]}`, items })
  if (choice < 0) return 'cancelled'
  if (choice === 2) return { failed: '沙盒：登录失败' }
  return choice === 0 ? person(provider, 'bound', '园艺小张') : person(provider, 'new', '新来的园丁')
}

async function share(target: 'weixin' | 'timeline' | 'sinaweibo' | 'qq'): Promise<ShareResult> {
  const choice = await actionSheet({ title: `沙盒分享 · ${names[target]}`, items: ['分享成功', '分享失败'] })
  return choice < 0 ? 'cancelled' : choice === 0 ? 'shared' : { failed: '沙盒：分享失败' }
}

export function playNativeApp(): void {
  // An object that is already there stays as it is, and parts it lacks are not added.
  window.arbenaNative ??= {
    payments: { alipay: (parameters) => pay('alipay', parameters), wxpay: (parameters) => pay('wxpay', parameters) },
    accounts: { weixin: () => signIn('weixin'), qq: () => signIn('qq'), sinaweibo: () => signIn('sinaweibo') },
    shares: {
      weixin: () => share('weixin'),
      timeline: () => share('timeline'),
      sinaweibo: () => share('sinaweibo'),
      qq: () => share('qq'),
    },
  }
}
