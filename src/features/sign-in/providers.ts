import { fieldsOf } from '@/common/fields'
import { looseEqual } from '@/common/looseEqual'
import type { AccountInfo } from '@/platform/accounts'
import type { Identity } from './identity'

/** What goes along with every sign-in through a provider. */
export interface Origin {
  client: string
  /** Where push messages reach this phone. */
  apn: string
  cid: string
  /** The member who invited this person, or "0". */
  inviteid: string
}

/** How the back end takes the accounts of one provider: its actions of the controller `connect`, and their fields. */
export interface Provider {
  /** The field that names the person at this provider. */
  field: 'openid' | 'unionid' | 'id'
  isBound: string
  signIn: string
  landingSignIn: string
  bind: string
  landingBind: string
  signInFields: (person: AccountInfo, origin: Origin) => Fields
  /** Describes a person who has no account with us yet. */
  identity: (person: AccountInfo, origin: Origin) => Fields
}

type Fields = Record<string, string | undefined>

const qq: Provider = {
  field: 'openid',
  isBound: 'is_qqbind',
  signIn: 'get_qq_vendalo',
  landingSignIn: 'get_qqinfo_jump',
  bind: 'is_bind_qq_phone',
  landingBind: 'is_h5bind_qq_phone',
  signInFields: ({ openid, nickname, headimgurl }, origin) => ({ openid, nickname, headimgurl, ...origin }),
  identity: ({ openid, unionid, nickname, figureurl_qq_1 }, { client }) => ({
    openid,
    client,
    unionid,
    nickname,
    figureurl_qq_1,
    other: 'qq',
  }),
}

const weixin: Provider = {
  field: 'unionid',
  isBound: 'is_wxbind',
  signIn: 'get_wx_vendalo',
  landingSignIn: 'get_weixininfo_jump',
  bind: 'is_bind_wx_phone',
  landingBind: 'is_bind_h5wx_phone',
  signInFields: ({ openid, nickname, headimgurl, unionid }, origin) => ({ openid, nickname, headimgurl, unionid, ...origin }),
  identity: ({ openid, unionid, nickname, headimgurl }, { client, apn, cid }) => ({
    openid,
    client,
    unionid,
    nickname,
    headimgurl,
    other: 'weixin',
    apn,
    cid,
  }),
}

const weiboPerson = ({ openid, nickname, headimgurl }: AccountInfo) => ({
  id: openid,
  screen_name: nickname,
  avatar_large: headimgurl,
})

const weibo: Provider = {
  field: 'id',
  isBound: 'is_weibobind',
  signIn: 'get_sina_vendalo',
  landingSignIn: 'get_sinainfo_jump',
  bind: 'is_bind_weibo_phone',
  landingBind: 'is_h5bind_weibo_phone',
  signInFields: (person, origin) => ({ ...weiboPerson(person), ...origin }),
  identity: (person, { client, apn, cid, inviteid }) => ({
    ...weiboPerson(person),
    client,
    apn,
    cid,
    inviteid,
    other: 'weibo',
  }),
}

/** The back end takes every name that it doesn't know for Weibo. */
export const providerOf = (name: Identity[string] | undefined): Provider =>
  name === 'qq' ? qq : name === 'weixin' ? weixin : weibo

const byPhoneId = new Map<string, Provider>([['qq', qq], ['weixin', weixin], ['sinaweibo', weibo]])

/** The provider behind an id of the phone; none for those whose accounts the back end doesn't take. */
export const providerOnPhone = (id: string): Provider | undefined => byPhoneId.get(id)

/** Whether an identity belongs to a member who has bound it. Undefined where the answer says neither. */
export function readIsBound(datas: unknown): boolean | undefined {
  const { user, is_bind } = fieldsOf(datas)
  if (looseEqual(user, 1) && looseEqual(is_bind, 1)) return true
  return looseEqual(user, 0) || looseEqual(is_bind, 0) ? false : undefined
}

interface ProviderEntry {
  id: string
  name: string
  icon: string
}

const entries = new Map<string, Omit<ProviderEntry, 'id'>>([
  ['weixin', { name: '微信登录', icon: 'weixinicon' }],
  ['qq', { name: 'QQ登录', icon: 'QQ' }],
  ['sinaweibo', { name: '微博登录', icon: 'xinlangweibo' }],
  ['xiaomi', { name: '小米登录', icon: 'xinlangweibo' }],
  ['baidu', { name: '百度登录', icon: 'xinlangweibo' }],
  ['alipay', { name: '支付宝登录', icon: 'xinlangweibo' }],
])

export const providerEntry = (id: string): ProviderEntry => ({ id, ...(entries.get(id) ?? { name: '', icon: '' }) })
