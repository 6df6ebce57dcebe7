import { failureOf, nativeApp, type SignInResult } from './native'

export type { AccountInfo, SignInResult } from './native'

/** Ids of the providers that this phone offers, in its order: "weixin", "qq", "sinaweibo" … */
export const accountProviders = (): string[] => Object.keys(nativeApp().accounts ?? {})

export async function signIn(provider: string): Promise<SignInResult> {
  const start = nativeApp().accounts?.[provider]
  return start ? start().catch(failureOf) : { failed: '当前浏览器不支持此登录方式' }
}
