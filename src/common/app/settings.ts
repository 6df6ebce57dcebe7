const { VITE_SITE_TITLE, VITE_SITE_EMAIL, VITE_SITE_PHONE, VITE_SITE_WECHAT, VITE_SITE_URL } = import.meta.env

export const siteTitle = VITE_SITE_TITLE || 'Arbena'
export const siteEmail = VITE_SITE_EMAIL || ''
export const sitePhone = VITE_SITE_PHONE || ''
/** Id of the operator's WeChat public account. */
export const siteWechat = VITE_SITE_WECHAT || ''

export const SiteUrl = (VITE_SITE_URL || location.origin).replace(/\/+$/, '')
export const ApiUrl = `${SiteUrl}/mo_bile`
/** Root of the mobile site: a shared link is this and a page route. */
export const WapSiteUrl = `${SiteUrl}/m`
