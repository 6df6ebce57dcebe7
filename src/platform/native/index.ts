/**
 * What a phone's own apps can do for the client. A native wrapper sets `window.arbenaNative` before the page's
 * scripts run; each part may be absent. A plain browser has none of it.
 */
interface NativeApp {
  /** By way of payment; the parameters are what the back end answered for it, untouched. */
  payments?: Partial<Record<PayWay, (parameters: unknown) => Promise<PayResult>>>
  /** By provider: "weixin", "qq", "sinaweibo" …, in the order in which they are offered. */
  accounts?: Record<string, () => Promise<SignInResult>>
  shares?: Partial<Record<ShareTarget, (content: ShareContent) => Promise<ShareResult>>>
  /** Where push messages reach this phone. */
  push?: { clientId: string; token: string }
  /** Puts a picture, given as a data URL, into the phone's album; says whether it is there. */
  savePicture?: (dataUrl: string) => Promise<boolean>
  /** Opens the customer service of the phone app; `source` says what the question is about, as "groupid=2". */
  customerService?: (source: string) => void
  /** Fetches and installs a new version of the app, or opens its page in the store. */
  installUpdate?: (address: string) => void
}

interface Failure {
  /** Text for the user. */
  failed: string
}

export type PayWay = 'alipay' | 'wxpay'
export type PayResult = 'paid' | 'cancelled' | Failure

/** A person as the provider names them. */
export interface AccountInfo {
  openid: string
  unionid?: string
  access_token?: string
  /** WeChat's login code, for actions that ask for one. */
  code?: string
  nickname?: string
  headimgurl?: string
  figureurl_qq_1?: string
}
export type SignInResult = AccountInfo | 'cancelled' | Failure

export type ShareTarget = 'weixin' | 'timeline' | 'sinaweibo' | 'qq'
export type ShareContent =
  | { kind: 'link'; title: string; summary: string; image: string; link: string }
  /** The address of a picture, which may be a data URL. */
  | { kind: 'picture'; image: string }
  | { kind: 'text'; text: string }
export type ShareResult = 'shared' | 'cancelled' | Failure

declare global {
  interface Window {
    arbenaNative?: NativeApp
  }
}

export const nativeApp = (): NativeApp => window.arbenaNative ?? {}

export const failureOf = (error: unknown): Failure => ({ failed: error instanceof Error ? error.message : String(error) })
