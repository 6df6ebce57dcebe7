/// <reference types="vite/client" />

/** True in development and in builds for tests: the sandbox's stand-ins are there. */
declare const __SANDBOX__: boolean

interface ImportMetaEnv {
  readonly VITE_SITE_URL?: string
  readonly VITE_SITE_TITLE?: string
  readonly VITE_SITE_EMAIL?: string
  readonly VITE_SITE_PHONE?: string
  readonly VITE_SITE_WECHAT?: string
  readonly VITE_SITE_HOSTS?: string
  readonly VITE_LOGIN_CODE_HOST?: string
  readonly VITE_RECHARGE_BY_WECHAT?: string
  readonly VITE_RECHARGE_BY_ALIPAY?: string
  readonly VITE_PROJECT_BY_WECHAT?: string
  readonly VITE_WAVE_PICTURE?: string
  /** Read by the build alone. */
  readonly VITE_SELLER_PASSWORD?: string
  readonly VITE_MAP_ADDRESS?: string
  readonly VITE_COPYRIGHT?: string
  readonly VITE_ANDROID_ENTRY?: string
  readonly VITE_IOS_ENTRY?: string
  readonly VITE_JOINING_BANNER?: string
  readonly VITE_INVITATION_PAGE?: string
}

/** The version that package.json names. */
declare const __APP_VERSION__: string
