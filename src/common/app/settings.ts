import { system } from '@/platform/device'
import { staticFile } from '@/platform/staticFile'

const {
  VITE_SITE_TITLE, VITE_SITE_EMAIL, VITE_SITE_PHONE, VITE_SITE_WECHAT, VITE_SITE_URL, VITE_SITE_HOSTS, VITE_LOGIN_CODE_HOST,
  VITE_RECHARGE_BY_WECHAT, VITE_RECHARGE_BY_ALIPAY, VITE_PROJECT_BY_WECHAT,
  VITE_WAVE_PICTURE, VITE_MAP_ADDRESS, VITE_COPYRIGHT, VITE_ANDROID_ENTRY, VITE_IOS_ENTRY,
  VITE_JOINING_BANNER, VITE_INVITATION_PAGE,
} = import.meta.env

export const siteTitle = VITE_SITE_TITLE || 'Arbena'
export const siteEmail = VITE_SITE_EMAIL || (__SANDBOX__ ? 'service@arbena.example' : '')
export const sitePhone = VITE_SITE_PHONE || (__SANDBOX__ ? '400-000-0000' : '')
/** Id of the operator's WeChat public account. */
export const siteWechat = VITE_SITE_WECHAT || (__SANDBOX__ ? 'arbena-garden' : '')
export const copyright = VITE_COPYRIGHT || `Copyright © ${siteTitle}`
/** Where the app stands in the phone's own store, to be rated; empty where it has no entry. */
export const storeEntry = { android: VITE_ANDROID_ENTRY || '', ios: VITE_IOS_ENTRY || '', other: '' }[system]

export const SiteUrl = (VITE_SITE_URL || location.origin).replace(/\/+$/, '')
export const ApiUrl = `${SiteUrl}/mo_bile`
/** Root of the mobile site: a shared link is this and a page route. */
export const WapSiteUrl = `${SiteUrl}/m`

const otherHosts = (VITE_SITE_HOSTS || '').split(/[\s,]+/).filter(Boolean)
/** Hosts whose links are the deployment's own, and may name an inviter or a goods. */
export const ownHosts: readonly string[] = [new URL(SiteUrl).host, location.host, ...otherHosts]

/** What a scanned code begins with when it stands for a sign-in elsewhere: an address of WeChat's QR codes. */
export const loginCodePrefix = `http://${VITE_LOGIN_CODE_HOST || 'weixin.qq.com'}/q/`

/** The back end's actions that begin these payments. Without one the client says that such a payment isn't available. */
export const payActions = {
  rechargeByWeChat: VITE_RECHARGE_BY_WECHAT || (__SANDBOX__ ? 'member_fund/wx_app_pd_pay' : ''),
  rechargeByAlipay: VITE_RECHARGE_BY_ALIPAY || (__SANDBOX__ ? 'member_fund/alipay_native_pd_pay' : ''),
  projectByWeChat: VITE_PROJECT_BY_WECHAT || (__SANDBOX__ ? 'publish_member_orderpayment/wx_app_pay_new' : ''),
}

/** The waves at the foot of coloured headers. */
export const wavePicture = VITE_WAVE_PICTURE || staticFile('wave.svg')

/** The web page of a map, with {latitude}, {longitude} (GCJ-02), {name} and {address} where the place's own go. */
export const mapAddress = VITE_MAP_ADDRESS || 'https://uri.amap.com/marker?position={longitude},{latitude}&name={name}&coordinate=gaode&callnative=1'

/** Stands above the application for a store until the back end names its own picture. */
export const joiningBanner = VITE_JOINING_BANNER || ''
/** The web page that invites people to open a store. */
export const invitationPage = VITE_INVITATION_PAGE || (__SANDBOX__ ? `${ApiUrl}/index.php?app=join&zeb=invitation` : '')
